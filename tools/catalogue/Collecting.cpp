#include <algorithm>

#include "Rules.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "rewards/RewardType.h"

namespace {

// A card has three rows of four. Its columns' prizes are found from the table's beginning, its rows' from the end.
void CheckCollections(const Catalogue& catalogue, Findings& findings) {
  if (const std::size_t prizes = catalogue.Balancing("CollectionBingo").Ids().size(); prizes != 8)
    findings.Add("CollectionBingo", "table", "has {0} rows, and two lines would share a prize: it takes 8", prizes);
  std::map<bool, std::string> announced;  // for whichever column, and for whichever row
  Sheet lines = catalogue.Balancing("CollectionBingo");
  lines.ForEachRow([&] {
    const int id = lines.Number("CollectionBingoId");
    const std::string prize = lines["Value"] + " " + lines["RewardType"];
    if (id < 8 && announced.try_emplace(id > 4, prize).first->second != prize)
      findings.Add("CollectionBingo", lines.Id(), "pays {0} where {1} are announced", prize, announced[id > 4]);
  });
  std::map<std::string, int> contents;
  Sheet sheet = catalogue.Balancing("CollectionContent");
  sheet.ForEachRow([&] { ++contents[sheet["CollectionId"]]; });
  const auto ids = catalogue.Balancing("Collection").Ids();
  for (const std::string& id : ids)
    if (contents[id] != 12) findings.Add("Collection", id, "has {0} things where the card has 12 places", contents[id]);
  for (std::size_t id = 1; id <= ids.size(); ++id)
    if (!ids.contains(ToText(id))) findings.Add("Collection", id, "is missing, and the arrows lead no further");
}

// ---- the sample book
void CheckAlbums(const Catalogue& catalogue, Findings& findings) {
  constexpr int Stickers = 6;
  const CsvFile garments(catalogue.Content / "tables/garments.csv");
  std::set<std::string> cloths, own;  // of garments, and for the book alone
  for (const CsvRow& row : garments.Rows()) cloths.insert(row.Cells.front().value_or(""));
  std::map<std::string, int> stickers, prizes;
  Sheet sheet = catalogue.Balancing("Sticker"), rewards = catalogue.Balancing("StickerAlbumReward");
  sheet.ForEachRow([&] {
    ++stickers[sheet["StickerAlbumId"]];
    const std::string cloth = sheet["Fabric"] + sheet["Pattern"] + sheet["MainColour"] + sheet["SecondColour"];
    if (sheet["ProductId"].empty() ? cloth.empty() || !own.insert(cloth).second : cloths.erase(sheet["ProductId"]) == 0)
      findings.Add("Sticker", sheet.Id(), "is a sample of {0}, which has no cloth, or is in the book already", sheet["ProductId"] + cloth);
  });
  rewards.ForEachRow([&] { ++prizes[rewards["StickerAlbumId"]]; });
  for (const std::string& id : catalogue.Balancing("StickerAlbum").Ids()) {
    if (stickers[id] != Stickers) findings.Add("StickerAlbum", id, "has {0} stickers instead of {1}", stickers[id], Stickers);
    if (prizes[id] == 0) findings.Add("StickerAlbum", id, "brings nothing to whoever completes it");
  }
}

// A spare sticker is worth a point: a pack that held as many as it costs points would pay for itself for ever.
void CheckStickerExchange(const Catalogue& catalogue, Findings& findings) {
  Sheet sheet = catalogue.Balancing("StickerExchange");
  sheet.ForEachRow([&] {
    const bool isForPoints = RewardType(sheet.Number("SourceRewardTypeId")) == RewardType::StickerPoint;
    const bool givesStickers = RewardType(sheet.Number("TargetRewardTypeId")) == RewardType::Sticker;
    if (isForPoints && givesStickers && sheet.Number("TargetRewardAmount") >= sheet.Number("SourceRewardAmount"))
      findings.Add("StickerExchange", sheet.Id(), "gives as many stickers as it costs points");
  });
}

// ---- gifts for coming back
class Visits {
 public:
  Visits(const Catalogue& catalogue, Findings& findings)
      : json_(ReadWholeFile(catalogue.Content / File).value_or("")), calendar_(json_.Root()["daily_login"]), findings_(findings) {
    const JsonView sets = calendar_["dailyLoginRewardSet"];
    for (std::size_t i = 0; i < sets.Size(); ++i) {
      int id = 0;
      sets.At(i)["id"].Read(id), sets.At(i)["type"].Read(sets_[id]);
    }
  }

  void Check() {
    for (int day = 1; day <= 6; ++day) CheckDay(Format("day{0}SetId", day), 1);
    CheckDay("day7SetId", 2);
    for (const int day : {8, 15, 22, 30}) CheckMilestone(Format("totalDay{0}SetId", day));
  }

 private:
  std::vector<int> SetsOf(const std::string& day) {
    std::vector<int> ids(1);
    if (calendar_[day].Read(ids[0])) return ids;
    ids.clear(), calendar_[day].Read(ids);
    return ids;
  }
  void CheckDay(const std::string& day, std::size_t count) {
    const auto ids = SetsOf(day);
    if (ids.size() != count) findings_.Add(File, day, "needs {0} sets and names {1}", count, ids.size());
    for (const int id : ids)
      if (!sets_.contains(id)) findings_.Add(File, day, "names set {0}, which isn't there", id);
  }
  void CheckMilestone(const std::string& day) {
    constexpr RewardType told[] = {RewardType::Coin, RewardType::Gem, RewardType::Ticket, RewardType::Product};
    const auto ids = SetsOf(day);
    if (ids.empty()) findings_.Add(File, day, "has nothing in it");
    for (const int id : ids)
      if (const auto set = sets_.find(id); set == sets_.end() || !std::ranges::count(told, set->second))
        findings_.Add(File, day, "holds set {0}, which is neither money nor a piece", id);
  }

  static constexpr const char* File = "daily_login.json";
  const JsonText json_;
  const JsonView calendar_;
  std::map<int, RewardType> sets_;
  Findings& findings_;
};

}  // namespace

void CheckCollecting(const Catalogue& catalogue, Findings& findings) {
  CheckCollections(catalogue, findings);
  CheckAlbums(catalogue, findings);
  CheckStickerExchange(catalogue, findings);
  Visits(catalogue, findings).Check();
}
