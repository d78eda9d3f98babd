#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/io/WholeFile.h"
#include "data/LocalizationService.h"
#include "engine/files/Content.h"
#include "engine/files/Folders.h"
#include "tests/TemporaryFolder.h"
#include "tools/catalogue/Rules.h"
#include "tools/database/DatabaseManager.h"

namespace {

// The game's own catalogue, to be spoilt.
class CatalogueRules : public testing::Test {
 protected:
  void SetUp() override {
    std::filesystem::create_directory(content_);
    for (const char* part : {"tables", "layouts", "daily_login.json", "icons.json", "remote_config.json"})
      std::filesystem::copy(ContentFile(part), content_ / part);
    WriteWholeFile(folder_ / "src/Screen.cpp", "texts->Read(\"Oops\")");
  }
  void TearDown() override { Folders::Instance().ProjectData.clear(); }

  void Replace(const std::string& file, std::string_view from, std::string_view to) {
    std::string text = ReadWholeFile(content_ / file).value();
    const std::size_t at = text.find(from);
    ASSERT_NE(at, text.npos) << file << " has no " << from;
    WriteWholeFile(content_ / file, text.replace(at, from.size(), to));
  }

  std::vector<std::string> Check() {
    Folders::Instance().ProjectData = content_ / "tables";
    DatabaseManager databases;
    databases.CreateAppDb(folder_ / "app.db");
    databases.CreateLocalizationDb(folder_ / "en/language.db", LocalizationService::SupportLanguages().front());
    return CheckCatalogue(content_, folder_);
  }

  const TemporaryFolder folder_;
  const std::filesystem::path content_ = folder_ / "content";
};

TEST_F(CatalogueRules, NameWhatIsBroken) {
  const struct { std::string File, From, To, Finding; } faults[] = {
      // ids
      {"KIV Balancing - Career.csv", "Y,5,70,", "Y,5,7070,", "Career 5: gives 7070, and there is no such Product"},
      {"KIV Balancing - AvatarCustomer.csv", "393", "39333",
       "AvatarCustomer 1: PresetProduct is 39333, and there is no such Product"},
      {"KIV Balancing - BookOfTreasureContent.csv", "4,502,", "4,9999,",
       "BookOfTreasureContent 4: gives 9999, and there is no such Product"},
      {"KIV Balancing - Item.csv", "Y,100,", "N,100,", "Product 100: ItemId is 100, and there is no such Item"},
      // texts
      {"KIV Localization - Battle.csv", "紅毯很短", "", "Battle 101: Title is missing in zh-TW"},
      {"KIV Localization - GlobalNaming.csv", "Dia {0}", "Dia",
       "GlobalNaming 246: Text in BRPT shows other values than in English: Dia"},
      {"KIV Localization - Contest.csv", "the May issue\\\\", "the May issue",
       "Contest 135: ShowDescription in en has bold words without an end"},
      {"KIV Localization - Brand.csv", "Y,3,", "N,3,", "Brand 3: has no texts"},
      {"KIV Localization - StickerAlbum.csv", "Y,3,", "N,3,", "StickerAlbum 3: has no texts"},
      {"KIV Localization - Career.csv", "Fifty Years in One Room", "Fifty Years in One Room and a Day in the One Behind It",
       "Career 50: Title-en is too long for CareerElementView"},
      // names and settings
      {"KIV Balancing - GeneralConfig.csv", "XPperGemSpent", "XPperGem",
       "GeneralConfig XPperGemSpent: is missing, and the game asks for it by this name"},
      {"sounds.csv", "Tick,", "Tack,", "sounds.csv Tick: is missing, and the game asks for it by this name"},
      {"../layouts/SupportLetterView.json", "EmailUs", "EmailThem",
       "GlobalNaming EmailThem: is missing, and the game asks for it by this name"},
      {"../../src/Screen.cpp", "Oops", "Ooops", "GlobalNaming Ooops: is missing, and the game asks for it by this name"},
      {"../remote_config.json", "\"contest_reward_gems_multiple\": 1", "\"contest_reward_gems_multiple\": 0",
       "remote_config.json contest_reward_gems_multiple: pays nothing"},
      // products
      {"KIV Balancing - Product.csv", "20%,224", "20%,0", "Product 11: costs 280 and after a film 0, which isn't 20% less"},
      {"KIV Balancing - GeneralConfig.csv", "\"\"511\"\"", "\"\"509\"\"",
       "GeneralConfig DefaultItems: needs one pose and one expression"},
      {"garments.csv", "486,Tiger in the Lobby,blouse", "486,Tiger in the Lobby,vest",
       "Product 486: shares a template with products of another shape"},
      {"poses.csv", "408,Waiting for a Tram", "408,Waiting for a Bus",
       "Product 408: nobody has said what \"Waiting for a Tram\" looks like"},
      {"KIV Balancing - Category.csv", "Beauty,1,2", "Beauty,1,1",
       "Category 14: isn't in the tab to which a tapped requirement leads"},
      // challenges
      {"KIV Balancing - Level.csv", "Y,40,33540", "Y,40,33541",
       "Level 40: begins at 33541 points, which isn't where the level before it ends"},
      {"KIV Balancing - CareerRequirement.csv", "Y,22,2,2,", "Y,22,2,7,", "Career 2: needs a requirement with the index 2"},
      {"KIV Balancing - CareerCondition.csv", "Y,502,50,0,25,0,4", "Y,502,50,0,0,0,4", "CareerCondition 502: rewards whatever she wears"},
      {"KIV Balancing - BattleRequirement.csv", "Y,11,101,1,1,0,1", "Y,11,101,1,1,0,0",
       "BattleRequirement 11: can't be met by any look: its quantity is 0"},
      {"KIV Balancing - Battle.csv", "Y,101,", "Y,12,0,0,0,60,0\nY,101,", "Request 12: stands in the place of the battle with that number"},
      {"KIV Balancing - Contest.csv", "Window,Makeup,3", "Window,Makeup,2", "Contest 137: promises 2 requirements and has 3"},
      {"KIV Balancing - ContestLook.csv", "Y,13501,135,", "Y,13501,150,", "ContestLook 13501: doesn't have what contest 150 asks for"},
      {"KIV Balancing - ContestLook.csv", "", "", "Contest 135: has 9 looks instead of 10"},  // without the one above
      {"KIV Balancing - RequestStar.csv", "250,349", "251,349",
       "RequestStar 4: begins at 251, so some scores before it win nothing"},
      {"KIV Balancing - RequestReward.csv", "Y,12,1,1,50", "Y,12,1,1,9",
       "RequestReward 61: its wheel 9 is a value of another row too"},
      // offers
      {"KIV Balancing - Deal.csv", "deal_302", "offer_302", "Deal 302: isn't counted as a deal: its sku has no \"deal\" in it"},
      {"KIV Balancing - DealContent.csv", "Y,3022,302,482\n", "", "Deal 302: promises 2 items and holds 1"},
      {"KIV Balancing - DealTheme.csv", "2027-01-16 00:00:00", "",
       "DealTheme 9: needs a start and an end day: money alone would show itself on any evening"},
      {"KIV Balancing - EndlessTreasureContent.csv", "treasure_drawerc_0.99,2", "treasure_drawer3_0.99,2",
       "EndlessTreasureContent 3: costs 3 by its sku treasure_drawer3_0.99"},
      {"KIV Balancing - IAPPack.csv", "all_9.99", "all_99.99", "IAPPack 2: costs 99.99 as a whole, and 11.97 layer by layer"},
      {"KIV Balancing - CollectionBingo.csv", "Y,8,0,0,Coin,1,1000\n", "", "CollectionBingo table: has 7 rows"},
      {"KIV Balancing - CollectionBingo.csv", "Y,6,2,0,Gem,2,25", "Y,6,2,0,Gem,2,9", "CollectionBingo 6: pays 9 Gem where 25 Gem are announced"},
      {"KIV Balancing - CollectionContent.csv", "Y,4,1,4,489\n", "", "Collection 1: has 11 things"},
      {"KIV Balancing - EndlessVideoContent.csv", "Y,4,916", "Y,4,915", "Product 915: can be had twice: in EndlessVideoContent"},
      {"KIV Balancing - StylishStash.csv", "stash_sewing_box_0.99,0.99", "stash_sewing_box_9.99,9.99",
       "Bundle stash_sewing_box_9.99: costs 999 cents, and the same in the shop"},
      // events
      {"KIV Balancing - EndlessTreasure.csv", "2027-02-08", "2027-01-10", "EndlessTreasure 3: doesn't begin after the one before it ends"},
      {"KIV Balancing - EndlessVideoContent.csv", "Y,1,1,1,1,", "Y,1,1,21,1,", "EndlessVideo 1: has no level 1"},
      {"KIV Balancing - SpinWheelTierContent.csv", "Y,11,1,Coin,1,0,60", "Y,11,1,Product,4,1,1", "SpinWheelTierContent 11: is a piece"},
      {"KIV Balancing - GrowthFundReward.csv", "Y,302,3,2,", "Y,302,3,3,", "GrowthFundReward track 3: doesn't have the same rising levels"},
      {"scenes.csv", "149,treasure,1,", "149,treasure,99,", "EndlessTreasure 1: has no picture"},
      // collecting
      {"KIV Balancing - Sticker.csv", "Sofa,2,486", "Sofa,2,487", "Sticker 2: is a sample of 487, which has no cloth"},
      {"KIV Balancing - StickerExchange.csv", "9,0,6,8,0,3", "9,0,6,8,0,6",
       "StickerExchange 11: gives as many stickers as it costs points"},
      {"../daily_login.json", "\"day3SetId\": 23", "\"day3SetId\": 99", "daily_login.json day3SetId: names set 99"},
      // what a new player can do
      {"KIV Balancing - CareerRequirement.csv", "Y,91,9,1,1,", "Y,91,9,1,20,",
       "Career 9: can't be met with what a new player can own"},
      {"KIV Balancing - CareerRequirement.csv", "Y,41,4,1,1,,,,,,1,8,", "Y,41,4,1,1,,,,,,1,2,",
       "Career 4: asks for nothing below the waist, and for no dress"},
      {"KIV Balancing - CareerRequirement.csv", "Y,343,34,3,1,,,,,,19,,,,,,9,3,", "Y,343,34,3,1,,,,,,19,,,,,,,,",
       "Career 34: asks for something that she has on from the start"},
      {"KIV Balancing - Contest.csv", "Y,135,The First Page,Fashion,2,3,1", "Y,135,The First Page,Fashion,2,3,30",
       "Contest 135: costs more than a new player has"},
  };
  std::vector<testing::Matcher<std::string>> expected;
  for (const auto& fault : faults) {
    Replace("tables/" + fault.File, fault.From, fault.To);
    expected.push_back(testing::StartsWith(fault.Finding));
  }
  // What follows from some of them.
  for (const char* more : {"Product 1: is for sale, and given in SpinWheelTierContent 11", "Product 70: can't be had anywhere",
                           "Product 482: can't", "Product 489: can't", "Product 502: can't", "Product 916: can't",
                           "Battle 12: has no texts", "Battle 12: asks for nothing",
                           "EndlessTreasure 1: opens level 3 in two ways", "EndlessVideo 1: has no level 16",
                           "Bundle treasure_drawer3_0.99: costs 99 cents", "Bundle treasure_drawerc_0.99: costs 99 cents"})
    expected.push_back(testing::StartsWith(more));
  EXPECT_THAT(Check(), testing::UnorderedElementsAreArray(expected));
}

}  // namespace
