#include <algorithm>

#include "Rules.h"
#include "data/db/AllRows.h"
#include "data/db/Product.h"
#include "data/localization/AllRows.h"

namespace DB = Tovani::KIV::DB;
namespace Language = Tovani::KIV::Localization;

namespace {

// The game shows an empty line for a row without texts; texts without a row belong to one that was left out by mistake.
template <class Row, class Texts>
void CheckPairs(const Catalogue& catalogue, Findings& findings) {
  const auto rows = catalogue.Ids<Row>(), texts = Catalogue::IdsOf(catalogue.AllTexts<Texts>());
  for (const int id : rows)
    if (!texts.contains(id)) findings.Add(NameOfType<Row>(), id, "has no texts");
  for (const int id : texts)
    if (!rows.contains(id)) findings.Add(NameOfType<Row>(), id, "has texts, but isn't in the game");
}

void CheckAllPairs(const Catalogue& catalogue, Findings& findings) {
  CheckPairs<DB::Product, Language::Product>(catalogue, findings);
  CheckPairs<DB::Brand, Language::Brand>(catalogue, findings);
  CheckPairs<DB::Category, Language::Category>(catalogue, findings);
  CheckPairs<DB::MetaCategory, Language::MetaCategory>(catalogue, findings);
  CheckPairs<DB::ColorTag, Language::ColorTag>(catalogue, findings);
  CheckPairs<DB::FeatureTag, Language::FeatureTag>(catalogue, findings);
  CheckPairs<DB::Career, Language::Career>(catalogue, findings);
  CheckPairs<DB::CareerHint, Language::CareerHint>(catalogue, findings);
  CheckPairs<DB::CareerRequirement, Language::CareerRequirement>(catalogue, findings);
  CheckPairs<DB::Request, Language::Request>(catalogue, findings);
  CheckPairs<DB::RequestRequirement, Language::RequestRequirement>(catalogue, findings);
  CheckPairs<DB::RequestStar, Language::RequestStar>(catalogue, findings);
  CheckPairs<DB::Battle, Language::Battle>(catalogue, findings);
  CheckPairs<DB::BattleRequirement, Language::BattleRequirement>(catalogue, findings);
  CheckPairs<DB::ContestGoal, Language::ContestGoal>(catalogue, findings);
  CheckPairs<DB::Level, Language::Level>(catalogue, findings);
  CheckPairs<DB::DealTheme, Language::DealTheme>(catalogue, findings);
  CheckPairs<DB::Deal, Language::Deal>(catalogue, findings);
  CheckPairs<DB::IAPPack, Language::IAPPack>(catalogue, findings);
  CheckPairs<DB::Popup, Language::Popup>(catalogue, findings);
  CheckPairs<DB::InboxMsg, Language::InboxMsg>(catalogue, findings);
}

// The same for events, whose rows and texts are files.
void CheckFilePairs(const Catalogue& catalogue, Findings& findings) {
  constexpr const char* tables[] = {"BookOfTreasure", "Collection",   "EndlessTreasure", "EndlessVideo",
                                    "Sticker",        "StickerAlbum", "StickerSeason"};
  for (const char* table : tables) {
    const auto rows = catalogue.Balancing(table).Ids(), texts = Sheet(Format("KIV Localization - {0}.csv", table)).Ids();
    for (const std::string& id : rows)
      if (!texts.contains(id)) findings.Add(table, id, "has no texts");
  }
}

// The places for values: "{0}{1}" for "{0} of {1}", in the order of their numbers.
std::string Places(std::string_view text) {
  std::string places;
  for (const char number : std::string_view("0123"))
    if (const std::string place{'{', number, '}'}; text.find(place) != text.npos) places += place;
  return places;
}

// Some texts have bold words, "/like these\", and those of contests end them with two backslashes. Elsewhere all signs are plain.
std::string_view EndOfBold(std::string_view table, std::string_view text) {
  if (table == "Battle" && text == "Description") return R"(\)";
  if (table == "Contest" && (text == "ShowDescription" || text == "VoteDescription")) return R"(\\)";
  return {};
}

bool IsBoldClosed(std::string_view text, std::string_view end) {
  std::ptrdiff_t ends = 0;
  for (std::size_t at = text.find(end); at != text.npos; at = text.find(end, at + end.size())) ++ends;
  return std::ranges::count(text, '/') == ends;
}

// One table of texts. A text has a column for each language; that of Portuguese isn't everywhere.
class TextTable {
 public:
  TextTable(const std::string& file, Findings& findings)
      : sheet_(file), table_(std::filesystem::path(file.substr(file.find("- ") + 2)).stem()), findings_(findings) {}

  void Check() {
    for (const std::string& header : sheet_.Headers()) {
      if (!header.ends_with("-en")) continue;
      const std::string text = header.substr(0, header.size() - 3);
      sheet_.ForEachRow([&] { CheckRow(text); });
    }
  }

 private:
  void CheckRow(const std::string& text) {
    const std::string english = sheet_[text + "-en"];
    for (const char* language : {"en", "zh-TW", "CN", "BRPT"}) {
      const auto column = ColumnOf(text, language);
      if (!column && language == std::string_view("BRPT")) continue;
      const std::string translated = column ? sheet_[*column] : "";
      if (translated.empty()) findings_.Add(table_, sheet_.Id(), "{0} is missing in {1}", text, language);
      else if (Places(translated) != Places(english))
        findings_.Add(table_, sheet_.Id(), "{0} in {1} shows other values than in English: {2}", text, language, translated);
      else if (const auto end = EndOfBold(table_, text); !end.empty() && !IsBoldClosed(translated, end))
        findings_.Add(table_, sheet_.Id(), "{0} in {1} has bold words without an end", text, language);
    }
  }

  // One table has a hyphen too many: "ButtonText--zh-TW".
  std::optional<std::string> ColumnOf(const std::string& text, const std::string& language) const {
    for (const char* hyphen : {"-", "--"})
      if (const std::string header = text + hyphen + language; std::ranges::count(sheet_.Headers(), header)) return header;
    return std::nullopt;
  }

  Sheet sheet_;
  const std::string table_;
  Findings& findings_;
};

}  // namespace

void CheckTexts(const Catalogue& catalogue, Findings& findings) {
  CheckAllPairs(catalogue, findings);
  CheckFilePairs(catalogue, findings);
  for (const auto& file : catalogue.Tables("Localization")) TextTable(file, findings).Check();
}
