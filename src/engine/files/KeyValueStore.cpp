#include "engine/files/KeyValueStore.h"

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/files/Folders.h"

namespace {

struct Entry {
  std::string key, value;
  struct Fields : FieldList<&Entry::key, &Entry::value> {};
};

}  // namespace

KeyValueStore& KeyValueStore::Instance() {
  static KeyValueStore store(Folders::Instance().PersistentData / "values.json");
  return store;
}

KeyValueStore::KeyValueStore(std::filesystem::path file) : file_(std::move(file)) { Load(); }

void KeyValueStore::Load() {
  const auto content = ReadWholeFile(file_);
  if (!content) return;
  const JsonText text(*content);
  std::vector<Entry> entries;
  if (text.Root().Read(entries)) {
    for (Entry& entry : entries) values_.Set(std::move(entry.key), std::move(entry.value));
    return;
  }
  PutAside(file_);
}

std::string KeyValueStore::Get(const std::string& key) const {
  const std::string* value = values_.Find(key);
  return value ? *value : std::string();
}

void KeyValueStore::Save() const {
  std::string json;
  for (const auto& [key, value] : values_)
    json += (json.empty() ? "[" : ",") + ("\n  {\"key\": " + JsonQuoted(key) + ", \"value\": " + JsonQuoted(value) + "}");
  WriteWholeFile(file_, json.empty() ? "[]\n" : json + "\n]\n");
}
