/*
 * Checks what contests, goals, letters, deals and other offers work out from their rows: prizes,
 * dates, prices and product lists. Many results also depend on remote multipliers, which a test
 * sets before it asks, or on the player's data, where some objects are kept and found again. The
 * rounding rules differ between the kinds of offer, so each has its own test with numbers that
 * tell them apart.
 */
#include <gmock/gmock.h>

#include "base/Format.h"
#include "base/Json.h"
#include "messages/ContestEntityInfo.h"
#include "data/db/AllRows.h"
#include "data/db/ContestGoalInfo.h"
#include "platform/Platform.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shop/IAPObject.h"
#include "tests/data/CatalogueFixture.h"

using namespace Tovani::KIV::DB;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Settings : RemoteConfig {
  Values values;
  // Answers before it returns, so a test has nothing to wait for.
  void Fetch(std::function<void(Fetched)> onFetched) override { onFetched({values, ""}); }
};

// Prizes, prices and purchases, with remote settings that a test chooses.
struct Offers : CatalogueFixture {
  // Taken when the fixture is built, before a test can replace the platform's settings, and put
  // back by the destructor.
  std::shared_ptr<RemoteConfig> others = Platform::Instance().RemoteConfig;
  ~Offers() { Platform::Instance().RemoteConfig = others; }

  void Set(std::initializer_list<std::pair<const char*, const char*>> values) {
    // Each call starts with a new object that holds just the given values. It must be in place
    // before Init, which makes the service fetch from it.
    const auto settings = std::make_shared<Settings>();
    for (const auto& [key, value] : values) settings->values.Set(key, value);
    Platform::Instance().RemoteConfig = settings;
    Service<FirebaseRemoteConfigService>()->Init([](auto) {});
  }
};

}  // namespace

TEST_F(Offers, ContestPrizesAreRoundedHalfToEven) {
  Set({{"contest_reward_gems_multiple", "1.5"}, {"premium_contest_reward_gems_multiple", "2"},
       {"contest_reward_coins_multiple", "1e30"}, {"contest_reward_tickets_multiple", "many"}});
  // Gems are multiplied by 1.5: 5 gives 7.5 and rounds to 8, 3 gives 4.5 and rounds to 4, and -3
  // gives -4. The ticket factor is no number, so 7 stays 7, and a currency without a factor keeps
  // its prize too. The huge coin factor stops at the largest int.
  const std::tuple<int, const char*, int> cases[] = {
      {5, "Gem", 8}, {3, "Gem", 4}, {-3, "gems", -4}, {7, "Ticket", 7}, {3, "card", 3}, {3, "", 3}, {3, "Coin", 2147483647}};
  Contest contest;
  for (const auto& [prize, currency, paid] : cases) {
    contest.GoodPrize = contest.ParticipantPrize = prize;
    contest.GoodCurrency = contest.ParticipantCurrency = currency;
    EXPECT_EQ(contest.GoodPrizeFinal(), paid) << currency;
    EXPECT_EQ(contest.ParticipantPrizeFinal(), paid) << currency;
  }
  contest.Premium = true;
  // An amount of 0 is paid as if it were one, since 0 times a factor would stay 0.
  contest.RewardProductTypeString = "Gem";
  EXPECT_EQ(contest.RewardProducrPrizeFinal(), 2);  // for an amount of 0
  // Without a type, the product id alone makes the reward a product.
  contest.RewardProductTypeString = std::nullopt;
  contest.RewardProductID = 5;
  EXPECT_EQ(contest.RewardProductType(), RewardType::Product);
}

TEST_F(Offers, GoalRewardsAreExactAndCutTowardZero) {
  Set({{"contestgoal_coins_multiplier", "1.15"}, {"contestgoal_gems_multiplier", "1.5"}, {"contestgoal_tickets_multiplier", ""}});
  ContestGoal goal;
  goal.RewardCoin = 100;
  goal.RewardGem = 3;
  goal.RewardCollectionCardId = 9;
  // 100 times 1.15 must be exactly 115. In binary floating point it comes out just below and would
  // be cut to 114. The 4.5 gems are cut to 4. The card is absent because its amount is still 0,
  // although it has an id.
  EXPECT_THAT(goal.RewardDataList(), ElementsAre(RewardData{RewardType::Coin, 115, 0}, RewardData{RewardType::Gem, 4, 0}));
  goal.RewardTicket = goal.RewardCollectionCardAmount = 2;
  goal.RewardProduct = 77;
  // A card carries its amount and then its id, while a product has its id in the place of the
  // amount.
  EXPECT_THAT(goal.RewardDataList(), testing::Contains(RewardData{RewardType::CollectionCard, 2, 9}));
  EXPECT_THAT(goal.RewardDataList(), testing::Contains(RewardData{RewardType::Product, 77, 0}));
  EXPECT_EQ(goal.FinalRewardTicket(), 2);
}

TEST_F(Offers, TheInboxPaysNothingWithoutARate) {
  InboxMsg letter;
  letter.Coin = -3;
  letter.Gem = 7;
  // No rate has been set yet. Unlike a contest prize, which is paid unchanged when its factor is
  // no number, a letter throws.
  EXPECT_THROW(letter.FinalRewardCoin(), std::invalid_argument);
  Set({{"inbox_msg_coins_multiplier", "0.5"}, {"inbox_msg_gems_multiplier", "1e9"}, {"inbox_msg_tickets_multiplier", "x"}});
  // -3 times 0.5 is -1.5, cut toward zero to -1.
  EXPECT_EQ(letter.FinalRewardCoin(), -1);
  EXPECT_THROW(letter.FinalRewardTicket(), std::invalid_argument);
  Set({{"inbox_msg_gems_multiplier", "999999999"}});
  // 7 times 999999999 is 6999999993, beyond an int. Here that throws, where a contest prize would
  // stop at the limit.
  EXPECT_THROW(letter.FinalRewardGem(), std::overflow_error);
}

TEST_F(Offers, AGoalIsCurrentUntilItsRewardIsCollected) {
  ContestGoal goal;
  goal.ContestGoalId = 1;
  goal.ChallengeToComplete = 2;
  goal.UnlockLevel = 40;
  // Goal 1 opens by challenges joined, and both kinds count together: one daily and one makeup
  // challenge reach the required 2, with UnlockLevel still unmet.
  player.SetJoinedDailyChallengeCount(1);
  EXPECT_FALSE(goal.IsUnlocked());
  player.SetJoinedMakeupChallengeCount(1);
  EXPECT_TRUE(goal.IsCurrentGoal());
  // The first request creates the info and files it in the user data under the goal's id, so the
  // changes made below through this pointer are seen by the goal.
  const auto info = goal.ContestGoalInfo();
  EXPECT_EQ(info, userData->ContestGoalInfoDic[1]);
  EXPECT_TRUE(info->IsNewInfo);
  info->ContestCount = 2;
  // Fulfilled is not finished: with 2 of 2 challenges the goal stays current until IsRewarded is
  // set.
  EXPECT_TRUE(goal.IsFulfilled() && goal.IsCurrentGoal());
  info->IsRewarded = true;
  EXPECT_FALSE(goal.IsCurrentGoal());
  // For goal 2 the same challenges no longer suffice, and the player's level has to reach 40.
  goal.ContestGoalId = 2;
  EXPECT_FALSE(goal.IsUnlocked());
  player.SetUserLevel(40);
  EXPECT_TRUE(goal.IsUnlocked());
}

TEST_F(Offers, AContestThatRepeatsAnotherShowsItsPictures) {
  Contest contest;
  contest.ContestId = 135;
  // Only a rerun id that is a number other than 0 leads to the other contest's picture. With "0"
  // or "x" the contest uses its own id, 135.
  for (const auto& [rerun, id] : {std::pair{"57", "57"}, {"0", "135"}, {"", "135"}, {"x", "135"}}) {
    contest.rerunId = rerun;
    EXPECT_EQ(contest.FashionPath(), "Images/2x/Contest/fashion/" + std::string(id) + ".etc2.pvr");
  }
}

TEST_F(Offers, ThePlayersEntryEndsWithTheVoting) {
  player.SetUserId("u1");
  Contest contest;
  contest.ContestId = 135;
  contest.SubmitEndTime = DateTime::Of(2026, 3, 9);
  contest.ContestType = "daily";  // not the name of a type
  // Without a known type the result still has a date, two days after submissions end.
  EXPECT_EQ(contest.ResultDate(), DateTime::Of(2026, 3, 11));
  contest.ContestType = "Daily";
  const auto entry = contest.ContestEntityInfo();
  // The entry's voting ends 18 hours after submissions, six hours later than the contest's own
  // VoteEndsDate. The entry is made once, and a second request returns the same object.
  EXPECT_EQ(entry->vote_ends_date, DateTime::Of(2026, 3, 9, 18));
  EXPECT_EQ(entry->user_id, "u1");
  EXPECT_EQ(contest.ContestEntityInfo(), entry);
  EXPECT_EQ(contest.VoteEndsDate(), DateTime::Of(2026, 3, 9, 12));
}

TEST_F(Offers, ContestsTravelAsJson) {
  Contest contest;
  // Names are matched without regard to case, a null is accepted, and the given FashionPath is
  // ignored because the contest works it out itself. AverageVotedCount is not in the text and
  // keeps its default.
  const JsonText text(R"({"contestid": 135, "Title": "Rain", "NumberReq": null, "FashionPath": "ignored", "rerunId": "57",
                          "ContestRequirementList": [{"BrandId": 3, "IsMetRequirement": true}],
                          "SubmitEndTime": "2026-03-09T12:00:00"})");
  ASSERT_TRUE(text.Root().Read(contest));
  EXPECT_EQ(contest.ContestId, 135);
  EXPECT_EQ(contest.ContestRequirementList.at(0)->BrandId, 3);
  EXPECT_EQ(contest.AverageVotedCount, 9999999);

  const JsonText written(ToJson(contest));
  std::string path;
  EXPECT_TRUE(written.Root()["FashionPath"].Read(path));
  EXPECT_EQ(path, contest.FashionPath());
  // These are derived from other fields or from the player's data, so they are not written.
  for (const char* name : {"ContestEntityInfo", "RewardProduct", "RerunIdInt", "GoodCurrencyType"})
    EXPECT_FALSE(written.Root()[name]) << name;
  Contest copy;
  ASSERT_TRUE(written.Root().Read(copy));
  EXPECT_EQ(copy.SubmitEndTime, contest.SubmitEndTime);
  EXPECT_TRUE(copy.ContestRequirementList.at(0)->IsMetRequirement);
  // Asking a contest for its entry would have created one, so an empty dictionary shows that
  // neither reading nor writing did.
  EXPECT_TRUE(userData->ContestEntityInfoDic.empty());
}

TEST_F(Offers, APurchaseKnowsItsPrice) {
  Deal deal;
  deal.DealId = 12;
  // The dollar sign is optional, and a price that is no number counts as 0.
  for (const auto& [price, amount] : {std::pair{"$4.99", 4.99f}, {"4.99", 4.99f}, {"", 0.f}, {"soon", 0.f}}) {
    deal.Price = price;
    EXPECT_EQ(deal.IAPObject()->Price, amount) << price;
  }
  EXPECT_THAT(userData->IAPObjectDic, IsEmpty());
  // The calls above stored nothing. Once an object lies under the deal's key it is returned
  // instead of a new one, and its Id is filled in.
  const auto stored = userData->IAPObjectDic["DEAL_12"] = std::make_shared<IAPObject>();
  EXPECT_EQ(deal.IAPObject(), stored);
  EXPECT_EQ(stored->Id, 12);

  IAPPack pack;
  pack.IAPPackId = 3;
  const auto bought = pack.GetIAPObject(2, "pack_7.99");
  userData->IAPObjectDic[UserDataService::GetIAPUniqueString(bought->IAPType, ToText(bought->Id))] = bought;
  EXPECT_EQ(pack.GetIAPObject(2, "pack_7.99"), bought);
  // With 0 as the first argument the object bought under 2 is found as well, and the SKU is not
  // compared. With 1, as below, it is not found, so the price is read from the SKU.
  EXPECT_EQ(pack.GetIAPObject(0, "pack_19.99"), bought);
  // The price is the first number in the SKU. An underscore ends it, so "pack_3_99" gives 3, and
  // so does a letter, so "2e3" gives 2 and no exponent is read. A number may begin with its point.
  const std::pair<const char*, float> skus[] = {
      {"pack_3_99", 3}, {"pack_0.99usd", 0.99f}, {"pack.99", 0.99f}, {"pack_2e3", 2}, {"pack", 0}, {"", 0}};
  for (const auto& [sku, price] : skus) EXPECT_EQ(pack.GetIAPObject(1, sku)->Price, price) << sku;
  EXPECT_EQ(pack.GetIAPObject(1, std::nullopt)->Price, 0);
}

TEST_F(Offers, AThemeCountsTheProductsOfItsDeals) {
  service->Connection->CreateTable<Deal>();
  service->Connection->CreateTable<DealContent>();
  for (int id = 1; id <= 3; ++id) AddProduct(id);
  for (int id = 1; id <= 2; ++id) Add<Deal>([id](Deal& row) { row.DealId = id, row.DealThemeId = 4; });
  // Deal 1 gets the products 3 and 1, added in falling order, and deal 2 gets none. The theme
  // therefore counts 2, and product 2 belongs to no deal.
  for (int id : {3, 1}) Add<DealContent>([id](DealContent& row) { row.DealContentId = id, row.DealId = 1, row.ProductId = id; });
  DealTheme theme;
  theme.DealThemeId = 4;
  EXPECT_EQ(theme.ItemCount(), 2);
  EXPECT_EQ(Ids(theme.DealList().at(0)->DealProducts()), theme.DealList().at(0)->DealProductIds());
  EXPECT_THAT(theme.DealList().at(1)->DealProducts(), IsEmpty());
  EXPECT_FALSE(theme.DealThemeObject());
}

TEST_F(Offers, CurrenciesAreUnderstoodByName) {
  // Names match in either case and in the plural, and a number is taken as a reward type, so "5"
  // is a collection card. A reward need not have a currency of the same kind: sticker points count
  // as tickets, and cards have no currency.
  const std::tuple<const char*, RewardType, CurrencyType> cases[] = {
      {"Gem", RewardType::Gem, CurrencyType::CURRENCY_GEM},
      {"COINS", RewardType::Coin, CurrencyType::CURRENCY_COIN},
      {"stickerpoints", RewardType::StickerPoint, CurrencyType::CURRENCY_TICKET},
      {"5", RewardType::CollectionCard, CurrencyType::CURRENCY_NONE},
      {"stars", RewardType::None, CurrencyType::CURRENCY_NONE},
      {"", RewardType::None, CurrencyType::CURRENCY_NONE}};
  for (const auto& [name, reward, currency] : cases) {
    Convertion offer;
    offer.SourceType = name;
    EXPECT_EQ(offer.SourceRewardTypeEnum(), reward) << name;
    EXPECT_EQ(offer.SourceTypeEnum(), currency) << name;
  }
  IAP item;
  item.Currency = "ticket";
  // An IAP row does not follow the name here: "ticket" still gives coins.
  EXPECT_EQ(item.CurrencyType(), CurrencyType::CURRENCY_COIN);
}

TEST_F(Offers, ALevelShowsWhatTheNextOneBrings) {
  // Product 1 is added for level 12 and product 2 for level 13, so a row for level 12 has one of
  // its own and one for the next level.
  AddProduct(1, 3, 12);
  AddProduct(2, 3, 13);
  player.BookmarkedProducts = {1, 2};  // promised all the same
  Level level;
  level.LevelId = 12;
  EXPECT_THAT(Ids(level.Products()), ElementsAre(1));
  EXPECT_THAT(Ids(level.NextLevelProducts()), ElementsAre(2));
  // The whole row is replaced and not just its LevelId, so nothing the first one held is carried
  // over.
  level = Level();
  level.LevelId = 13;
  EXPECT_THAT(level.Products(), IsEmpty());
}
