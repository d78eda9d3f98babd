#pragma once
#include "core/preferences/PreferencesDef.h"
#include "engine/files/KeyValueStore.h"

namespace Tovani::IO {

// The same settings in the engine's own small file, for tools that have no database. Belongs to the main thread.
class PreferencesEngine : public PreferencesDef {
 public:
  explicit PreferencesEngine(KeyValueStore& store = KeyValueStore::Instance()) : store_(store) {}

  void SetString(std::string_view key, std::string_view value) override { store_.Set(std::string(key), std::string(value)); }
  bool HasKey(std::string_view key) override { return store_.Has(std::string(key)); }
  void DeleteKey(std::string_view key) { store_.Delete(std::string(key)); }
  void Save() { store_.Save(); }  // nothing is stored before

 protected:
  std::optional<std::string> Find(std::string_view key) override {
    return HasKey(key) ? std::optional(store_.Get(std::string(key))) : std::nullopt;
  }

 private:
  KeyValueStore& store_;
};

}  // namespace Tovani::IO
