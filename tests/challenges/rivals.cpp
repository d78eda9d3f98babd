#include <gtest/gtest.h>

#include "base/Contains.h"
#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "challenges/BattleScore.h"
#include "data/db/AvatarCustomer.h"
#include "data/db/Battle.h"
#include "data/db/BattleRequirement.h"
#include "data/db/Category.h"
#include "data/db/MetaCategory.h"
#include "engine/files/Content.h"
#include "messages/Battles.h"
#include "rewards/CurrencyTool.h"
#include "tests/NewRegistry.h"
#include "tools/catalogue/Stylist.h"

using namespace Tovani::KIV::DB;

namespace {

using enum RequirementType;
using enum CurrencyType;

// The opponents whom the server has, and looks that the shop's stylist finds for the same battles.
struct Rivals : testing::Test, NewRegistry {
  struct Style {
    const char* name;
    RequirementType lastRead;
    int lowestPrice;  // in coins
    CurrencyType money;
    float chance;  // of winning
    bool IsFine() const { return lowestPrice > 0; }
  };

  const Catalogue catalogue{ContentFile("tables").parent_path(), ContentFile("../downloads/appdb/1")};
  const Catalogue::Rows<BattleRequirement> brief = catalogue.All<BattleRequirement>();
  Stylist stylist{catalogue};
  std::vector<BattleLook> rivals;

  Rivals() {
    constexpr int Ponytail = 321;  // of her first evening
    stylist.Own(Ponytail);
    Service<AppDataService>() = catalogue.Game;
    JsonText(ReadWholeFile(ContentFile("../downloads/battles.json")).value()).Root().Read(rivals);
  }

  BattleScore::Bonuses BonusesOf(int battle) const {
    BattleScore::Bonuses bonuses = brief;
    std::erase_if(bonuses, [&](const auto& row) { return row->BattleId != battle || row->RequirementType != int(Bonus); });
    return bonuses;
  }
  BattleScore::Look LookOf(const BattleLook& rival) const {
    return catalogue.Game->GetProductsByProductId(rival.EquipmentMeta.EquippedProducts);
  }
  // None where the shop has nothing of this style.
  std::optional<int> ScoreOf(const Style& style, int battle) const {
    auto read = brief;
    std::erase_if(read, [&](const auto& row) { return row->RequirementType > int(style.lastRead); });
    auto wishes = WishesOf<&BattleRequirement::BattleId>(battle, read);
    const auto isTooPlain = [&](const ::Product& one) {
      const bool isCheap = CurrencyTool::InCoins(one.CurrencyType(), one.Amount) < style.lowestPrice;
      return one.MetaCategoryId != MetaCategory::BeautyId && (isCheap || one.CurrencyType() != style.money);
    };
    const auto isAccessory = [](const ::Product& one) { return one.MetaCategoryId == MetaCategory::AccessoriesId; };
    if (style.IsFine()) wishes.push_back({isTooPlain, -1}), wishes.push_back({isAccessory, 1});
    const auto found = stylist.Find(wishes);
    if (!found) return {};
    std::vector<int> ids;
    for (const auto* product : found->Products) ids.push_back(product->ProductId);
    return BattleScore(catalogue.Game->GetProductsByProductId(ids)).GetCalculatedTotalScore(BonusesOf(battle));
  }
};

}  // namespace

TEST_F(Rivals, WearShoesAndNotAllTheSameClothes) {
  std::map<int, std::size_t> wearers;
  std::map<std::pair<int, int>, int> inOneDuel;
  for (const BattleLook& rival : rivals) {
    const auto look = LookOf(rival);
    EXPECT_TRUE(std::ranges::count(look, Category::ShoesId, &::Product::CategoryId)) << rival.RecordId;
    for (const auto& one : look)
      if (one->MetaCategoryId == MetaCategory::FashionId && one->CategoryId != Category::ShoesId)
        ++wearers[one->ProductId], ++inOneDuel[{rival.BattleId, one->ProductId}];
  }
  for (const auto& [garment, count] : wearers) EXPECT_LT(count, rivals.size() / 8) << garment;
  for (const auto& [garment, count] : inOneDuel) EXPECT_LE(count, 3) << garment.second << " in duel " << garment.first;
}

TEST_F(Rivals, NeverTakeOffAHeadscarfOrWearAMiniWithIt) {
  constexpr int Mini = 39;
  int headscarves = 0;
  for (const auto& client : catalogue.All<AvatarCustomer>())
    for (const auto& hers : client->PresetProductList()) {
      if (!stylist.IsHeadscarf(*hers)) continue;
      ++headscarves;
      for (const BattleLook& rival : rivals) {
        const bool isSheHere = rival.UserName == client->Name;
        EXPECT_EQ(isSheHere, Contains(rival.EquipmentMeta.EquippedProducts, hers->ProductId)) << rival.RecordId;
        for (const auto& one : LookOf(rival)) EXPECT_FALSE(isSheHere && one->HasFeature(Mini)) << one->ProductId;
      }
    }
  EXPECT_GT(headscarves, 0);
}

// Half of those who come are beaten for certain, if there is one who can be, and the others are anybody.
TEST_F(Rivals, LoseToCareAndFineClothesAndLeaveBeginnersAChance) {
  const Style styles[] = {{"a beginner", Requirement, 0, CURRENCY_COIN, 0.45f}, {"a careful beginner", Restriction, 0, CURRENCY_COIN, 0.6f},
                          {"careful and fine", Restriction, 350, CURRENCY_COIN, 0.8f}, {"couture", Restriction, 900, CURRENCY_GEM, 0.9f}};
  for (const Style& style : styles) {
    SCOPED_TRACE(style.name);
    float chances = 0;
    int battles = 0;
    for (const auto& battle : catalogue.All<Battle>()) {
      const auto score = ScoreOf(style, battle->BattleId);
      if (!score) continue;
      const auto bonuses = BonusesOf(battle->BattleId);
      int all = 0, beaten = 0;
      for (const BattleLook& rival : rivals) {
        if (rival.BattleId != battle->BattleId) continue;
        ++all, beaten += rival.Score <= *score;
        const bool isCareless = RequirementMatcher::CountMet(bonuses, LookOf(rival)) < std::ssize(bonuses);
        EXPECT_TRUE(!isCareless || !style.IsFine() || *score >= rival.Score) << battle->BattleId;
      }
      chances += beaten > 0 ? 0.5f + 0.5f * float(beaten) / float(all) : 0;
      ++battles;
    }
    ASSERT_GT(battles, 6);
    EXPECT_GE(chances / float(battles), style.chance);
  }
}
