#include "platform/FileRemoteConfig.h"

#include "base/Fields.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"

namespace {

constexpr std::string_view SeasonsKey = "seasons";

struct Seasons {
  DateTime first;  // the 1st of a month
  int months = 0;  // that each of them lasts
  std::vector<std::string> versions;
  struct Fields : FieldList<&Seasons::first, &Seasons::months, &Seasons::versions> {};

  int Before(DateTime now) const {
    return now < first || months < 1 ? 0 : ((now.Year() - first.Year()) * 12 + now.Month() - first.Month()) / months;
  }
};

}  // namespace

RemoteConfig::Fetched FileRemoteConfig::Read(const std::filesystem::path& file, DateTime now) {
  const auto text = ReadWholeFile(file);
  if (!text) return {.error = file.string() + " can't be read"};
  const JsonText json(*text);
  if (json.Root().Kind() != JsonKind::Object) return {.error = file.string() + " holds no JSON object"};
  RemoteConfig::Fetched fetched;
  for (const auto& [key, value] : json.Root().Members()) {
    if (key == SeasonsKey) continue;
    std::string plain = value.ToText();
    value.Read(plain);  // a text without its quotes
    fetched.values.Set(std::string(key), std::move(plain));
  }
  Seasons seasons;
  json.Root()[SeasonsKey].Read(seasons);
  for (const std::string& key : seasons.versions)
    if (std::string* version = fetched.values.Find(key)) *version = ToText(ParseInt(*version).value_or(0) + seasons.Before(now));
  return fetched;
}

void FileRemoteConfig::Fetch(std::function<void(Fetched)> onFetched) {
  TaskPool::Shared().Run([file = file_, onFetched = std::move(onFetched)]() mutable {
    MainThread::Post([fetched = Read(file), onFetched = std::move(onFetched)] { onFetched(fetched); });
  });
}
