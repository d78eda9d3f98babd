#pragma once
#include <filesystem>
#include <string>

#include "base/OrderedMap.h"

// A few texts that outlive the program, such as the device's identifier. Apart from the game's own preferences.
// Belongs to the main thread.
class KeyValueStore {
 public:
  static KeyValueStore& Instance();  // the one in the persistent data

  // A damaged file is put aside, and the store begins empty.
  explicit KeyValueStore(std::filesystem::path file);

  bool Has(const std::string& key) const { return values_.Contains(key); }
  std::string Get(const std::string& key) const;  // empty when there is none
  void Set(const std::string& key, std::string value) { values_.Set(key, std::move(value)); }
  void Delete(const std::string& key) { values_.Remove(key); }
  void Save() const;  // throws when it can't be written

 private:
  void Load();

  const std::filesystem::path file_;
  OrderedMap<std::string, std::string> values_;
};
