#include <cstdio>

#include "RowImporters.h"
#include "base/Log.h"
#include "engine/files/Folders.h"
#include "events/book/BookOfTreasureTables.h"
#include "events/collections/CollectionTables.h"
#include "events/stash/StylishStashTables.h"
#include "events/treasure/EndlessTreasureTables.h"

namespace {

// Makes the files of an event, in the folder of the version that the game's settings ask for.
class Publisher {
 public:
  Publisher(const std::filesystem::path& content, std::filesystem::path downloads)
      : content_(content), settings_(ReadWholeFile(content / "remote_config.json").value_or("")), downloads_(std::move(downloads)) {}

  template <class Tables>
  void Publish(const std::string& feature, std::string_view versionKey, int laterYears = 0) const {
    EventPublisher(FolderOf(feature, versionKey), feature, laterYears).Publish<Tables>();
  }
  // One that is written as the game reads it.
  void Copy(const std::string& file, const std::string& feature, std::string_view versionKey) const {
    WriteWholeFile(FolderOf(feature, versionKey) / (feature + ".json"), ReadWholeFile(content_ / file).value());
  }

 private:
  std::filesystem::path FolderOf(const std::string& feature, std::string_view versionKey) const {
    int version = 0;
    if (!settings_.Root()[versionKey].Read(version)) throw std::runtime_error(Format("{0} has no {1}", "remote_config.json", versionKey));
    return downloads_ / feature / ToText(version);
  }

  const std::filesystem::path content_;
  const JsonText settings_;
  const std::filesystem::path downloads_;
};

void PublishAll(const Publisher& publisher) {
  publisher.Copy("daily_login.json", "DailyLogin", "daily_login_version");
  publisher.Publish<Pellida::CollectionsEvent::CollectionTables>("Collections", "Collections_VERSION");
  publisher.Publish<StickerTables>("Sticker", "Sticker_VERSION");
  publisher.Publish<SpinWheelTables>("SpinWheel", "SPIN_WHEEL_VERSION");
  publisher.Publish<StylishStashTables>("GemStash", "gem_stash_version");
  publisher.Publish<GrowthFundTables>("GrowthFund", "growth_fund_version");
  publisher.Publish<Pellida::BookOfTreasureEvent::BookOfTreasureTables>("BookOfTreasure", "BookOfTreasure_VERSION");

  constexpr int LaterYears = 10;
  publisher.Publish<Pellida::EndlessTreasureEvent::EndlessTreasureTables>("EndlessTreasure", "EndlessTreasure_VERSION", LaterYears);
  publisher.Publish<Pellida::EndlessVideoEvent::EndlessVideoTables>("EndlessVideo", "EndlessVideo_VERSION", LaterYears);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) return std::fputs("publish_events CONTENT DOWNLOADS\n", stderr), 2;
  SetLogVolume(LogVolume::Warnings);
  const std::filesystem::path content = arguments[1];
  Folders::Instance().ProjectData = content / "tables";
  try {
    PublishAll(Publisher(content, arguments[2]));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
