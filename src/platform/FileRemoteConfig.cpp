#include "platform/FileRemoteConfig.h"

#include <algorithm>

#include "base/Fields.h"
#include "base/Format.h"
#include "base/Json.h"
#include "base/Parse.h"
#include "base/io/WholeFile.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"

namespace {

constexpr std::string_view SeasonsKey = "seasons", DaysKey = "days";

// Versions that rise every few months, or on some days of each month.
struct Seasons {
  DateTime first;  // the 1st of a month
  int months = 1;
  std::vector<int> days = {1};
  std::vector<std::string> versions;
  struct Fields : FieldList<&Seasons::first, &Seasons::months, &Seasons::days, &Seasons::versions> {};

  int Before(DateTime now) const {
    if (now < first || months < 1) return 0;
    const int whole = ((now.Year() - first.Year()) * 12 + now.Month() - first.Month()) / months;
    return whole * int(days.size()) + int(std::ranges::count_if(days, [now](int day) { return day <= now.Day(); })) - 1;
  }
};

void Take(const JsonView& settings, RemoteConfig::Values& values) {
  for (const auto& [key, value] : settings.Members()) {
    if (key == SeasonsKey || key == DaysKey) continue;
    std::string plain = value.ToText();
    value.Read(plain);  // a text without its quotes
    values.Set(std::string(key), std::move(plain));
  }
}

}  // namespace

RemoteConfig::Fetched FileRemoteConfig::Read(const std::filesystem::path& file, DateTime now) {
  const auto text = ReadWholeFile(file);
  if (!text) return {.error = file.string() + " can't be read"};
  const JsonText json(*text);
  if (json.Root().Kind() != JsonKind::Object) return {.error = file.string() + " holds no JSON object"};
  RemoteConfig::Fetched fetched;
  Take(json.Root(), fetched.values);
  Take(json.Root()[DaysKey][ToText(now.Day())], fetched.values);
  std::vector<Seasons> all;
  json.Root()[SeasonsKey].Read(all);
  for (const Seasons& seasons : all)
    for (const std::string& key : seasons.versions)
      if (std::string* version = fetched.values.Find(key)) *version = ToText(ParseInt(*version).value_or(0) + seasons.Before(now));
  return fetched;
}

void FileRemoteConfig::Fetch(std::function<void(Fetched)> onFetched) {
  TaskPool::Shared().Run([file = file_, onFetched = std::move(onFetched)]() mutable {
    MainThread::Post([fetched = Read(file), onFetched = std::move(onFetched)] { onFetched(fetched); });
  });
}
