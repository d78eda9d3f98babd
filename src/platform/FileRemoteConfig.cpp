#include "platform/FileRemoteConfig.h"

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"

RemoteConfig::Fetched FileRemoteConfig::Read(const std::filesystem::path& file) {
  const auto text = ReadWholeFile(file);
  if (!text) return {.error = file.string() + " can't be read"};
  const JsonText json(*text);
  if (json.Root().Kind() != JsonKind::Object) return {.error = file.string() + " holds no JSON object"};
  RemoteConfig::Fetched fetched;
  for (const auto& [key, value] : json.Root().Members()) {
    std::string plain = value.ToText();
    value.Read(plain);  // a text without its quotes
    fetched.values.Set(std::string(key), std::move(plain));
  }
  return fetched;
}

void FileRemoteConfig::Fetch(std::function<void(Fetched)> onFetched) {
  TaskPool::Shared().Run([file = file_, onFetched = std::move(onFetched)]() mutable {
    MainThread::Post([fetched = Read(file), onFetched = std::move(onFetched)] { onFetched(fetched); });
  });
}
