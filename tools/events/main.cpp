#include <cstdio>

#include "RowImporters.h"
#include "base/Log.h"
#include "engine/files/Folders.h"
#include "events/book/BookOfTreasureTables.h"
#include "events/collections/CollectionTables.h"
#include "events/stash/StylishStashTables.h"
#include "events/treasure/EndlessTreasureTables.h"
#include "platform/FileRemoteConfig.h"

namespace {

// Makes the files of an event, in the folder of the version that the game's settings ask for.
class Publisher {
 public:
  Publisher(const std::filesystem::path& content, std::filesystem::path downloads)
      : content_(content), downloads_(std::move(downloads)) {}

  template <class Tables>
  void Publish(const std::string& feature, const std::string& versionKey, int laterYears = 0) const {
    EventPublisher(FolderOf(feature, versionKey, {}), feature, laterYears).Publish<Tables>();
  }
  // On most days no wheel is for sale.
  void PublishUsualWheels() const {
    Publish<SpinWheelTables>("SpinWheel", "SPIN_WHEEL_VERSION");
    const auto file = FolderOf("SpinWheel", "SPIN_WHEEL_VERSION", {}) / "SpinWheelTier.json";
    std::vector<Tovani::KIV::DB::SpinWheelTier> tiers;
    JsonText(ReadWholeFile(file).value()).Root().Read(tiers);
    std::erase_if(tiers, [](const auto& tier) { return !tier.SKU.empty(); });
    WriteWholeFile(file, ToJson(tiers));
  }
  // What is new in each season, as the versions that the game asks for then.
  void PublishSeasons() const {
    TableImporter<Tovani::KIV::DB::StickerSeason> seasons("KIV Balancing - StickerSeason.csv");
    seasons.Import();
    for (const auto& row : seasons.Imported) {
      PublishBook(*row);
      const Season season(row->StickerSeasonId);
      const DateTime from = row->SeasonalStartDateTime;
      EventPublisher(FolderOf("Collections", "Collections_VERSION", from), "Collections", 0, &season)
          .Publish<Pellida::CollectionsEvent::CollectionTables>();
      DailyLoginFile calendar;
      JsonText(ReadWholeFile(content_ / "daily_login.json").value()).Root().Read(calendar);
      season.Pick(calendar.daily_login);
      WriteWholeFile(FolderOf("DailyLogin", "daily_login_version", from) / "DailyLogin.json", ToJson(calendar));
    }
  }

 private:
  void PublishBook(const Tovani::KIV::DB::StickerSeason& row) const {
    constexpr int ThirdsOfAMonth = 3, DaysOfAThird = 10;
    int third = 0;
    for (const std::size_t albums : Season::AlbumsIn) {
      const Season season(row.StickerSeasonId, albums);
      const DateTime from = row.SeasonalStartDateTime.AddMonths(third / ThirdsOfAMonth).AddDays(third % ThirdsOfAMonth * DaysOfAThird);
      EventPublisher(FolderOf("Sticker", "Sticker_VERSION", from), "Sticker", 0, &season).Publish<StickerTables>();
      ++third;
    }
  }

  std::filesystem::path FolderOf(const std::string& feature, const std::string& versionKey, DateTime day) const {
    const auto settings = FileRemoteConfig::Read(content_ / "remote_config.json", day).values;
    const std::string* version = settings.Find(versionKey);
    if (!version) throw std::runtime_error(Format("{0} has no {1}", "remote_config.json", versionKey));
    return downloads_ / feature / *version;
  }

  const std::filesystem::path content_;
  const std::filesystem::path downloads_;
};

void PublishAll(const Publisher& publisher) {
  publisher.PublishSeasons();
  publisher.Publish<SpinWheelTables>("SpinWheel", "SPIN_WHEEL_DEBUG_VERSION");
  publisher.PublishUsualWheels();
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
