#include <array>

#include "Rules.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "data/GeneralConfigTag.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/db/AllRows.h"
#include "data/localization/GlobalNaming.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/SoundTag.h"
#include "ui/MainUIAtlas.h"

using namespace Tovani::KIV::DB;

namespace {

template <auto Name, class Row>
std::set<std::string> NamesIn(const Catalogue::Rows<Row>& rows) {
  std::set<std::string> names;
  for (const auto& row : rows) names.insert(((*row).*Name).value_or(""));
  return names;
}

std::set<std::string> MembersOf(const std::filesystem::path& file, std::string_view object) {
  std::set<std::string> names;
  const JsonText json(ReadWholeFile(file).value_or(""));
  for (const auto& [name, value] : json.Root()[object].Members()) names.emplace(name);
  return names;
}

// Of the texts that a file names: "tag:OpeningNight" from the servers, "NamedText": { "Tag": "Collect" } in a layout, Read("Oops") in code.
std::set<std::string> TagsIn(const std::filesystem::path& file) {
  std::string text = ReadWholeFile(file).value_or("");
  std::erase_if(text, [](char c) { return c == ' ' || c == '\n'; });
  std::set<std::string> tags;
  for (const std::string_view mark : {"\"tag:", "\"NamedText\":{\"Tag\":\"", "Read(\"", "Words(\""})
    for (std::size_t at = text.find(mark); at != text.npos; at = text.find(mark, at)) {
      at += mark.size();
      tags.insert(text.substr(at, text.find('"', at) - at));
    }
  tags.erase("");
  return tags;
}

std::set<std::string> SoundsIn(const CsvFile& table) {
  std::set<std::string> names;
  for (const CsvRow& sound : table.Rows()) names.insert(sound.Cells.front().value_or(""));
  return names;
}

std::set<std::string> KeysOf(const RemoteConfig::Values& settings) {
  std::set<std::string> keys;
  for (const auto& [key, value] : settings) keys.insert(key);
  return keys;
}

// Settings without which a screen fails or the player's progress stands still.
using Tag = GeneralConfigTag;
constexpr std::string_view NeededSettings[] = {
    Tag::DefaultItems, Tag::PresetItems, Tag::XPperCashSpent, Tag::XPperGemSpent, Tag::VoteRoundForReward,
    Tag::ChallengeToUnlockVote, Tag::WatchVideoGemAmount, Tag::WatchVideoCashAmount, Tag::WatchVideoTicketAmount};

constexpr std::string_view FurtherSprites[] = {
    "FAQ", "account_icons_create_account", "account_icons_delete_account", "account_icons_existing_account",
    "account_icons_log_out", "account_icons_more", "stash_hud_icon_new", "sticker_hud_icon", "collection_random_card",
    "collection_card_design1", "collection_card_design2", "collection_card_design3", "collection_card_design4", "collection_card_design5"};

}  // namespace

void CheckNames(const Catalogue& catalogue, Findings& findings) {
  const auto need = [&](std::string_view table, const std::set<std::string>& known, const auto& names) {
    for (const std::string_view name : names)
      if (!known.contains(std::string(name))) findings.Add(table, name, "is missing, and the game asks for it by this name");
  };
  using Tovani::KIV::Localization::GlobalNaming;
  const auto texts = NamesIn<&GlobalNaming::Tag>(catalogue.AllTexts<GlobalNaming>());
  need("GlobalNaming", texts, GlobalNamingText::AllTags);
  for (const char* file : {"messages.json", "polls.json"}) need("GlobalNaming", texts, TagsIn(catalogue.Content / file));
  for (const char* folder : {"layouts", "../src"})
    for (const auto& file : std::filesystem::recursive_directory_iterator(catalogue.Content / folder))
      need("GlobalNaming", texts, TagsIn(file));
  need("Popup", NamesIn<&Popup::Tag>(catalogue.All<Popup>()), PopupTag::All);
  need("InboxMsg", NamesIn<&InboxMsg::Tag>(catalogue.All<InboxMsg>()), std::array{"InboxMsg_Welcome"});
  need("GeneralConfig", NamesIn<&GeneralConfig::Key>(catalogue.All<GeneralConfig>()), NeededSettings);
  need("sounds.csv", SoundsIn(CsvFile(catalogue.Content / "tables/sounds.csv")), SoundTag::All);
  need("remote_config.json", KeysOf(catalogue.Settings), FirebaseRemoteConfigService::Keys());

  const auto sprites = MembersOf(catalogue.Content / "icons.json", "sprites");
  need("icons.json", sprites, MainUIAtlas::All);
  need("icons.json", sprites, FurtherSprites);
  for (const auto& pack : catalogue.Balancing("CollectionPacks").Ids())
    need("icons.json", sprites, std::array{"voucher_" + pack});
}
