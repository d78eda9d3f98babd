#include "events/fund/EventGrowthFundView.h"
#include "player/UserDataService.h"
#include "tests/NewRegistry.h"
#include "tests/shop/HouseStoreFixture.h"
#include "tests/ui/RunningGame.h"

namespace {

class Fund : public RunningGame {
 protected:
  Fund() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    Service<GrowthFundController>() = std::make_shared<GrowthFundController>();
    player().SetUserLevel(3);
    GrowthFundTables tables;
    for (const int level : {2, 4, 6, 9})
      for (const int track : {1, 2, 3}) tables.GrowthFundRewards.push_back({track, level, 100, RewardType::Coin});
    Service<GrowthFundController>()->Initialize(tables);
  }
  static UserData& player() { return *Service<UserDataService>()->UserData; }
  // Where the pin sticks; "" for nowhere.
  static std::string PinnedLevel(const EventGrowthFundView& fund) {
    for (const auto& row : fund.Owner().GetAllInChildren<GrowthFundRowView>(false))
      if (row->Pin->ActiveSelf() && row->Head->LocalScale().x > 0.9f) return row->YourLevel->Value;
    return "";
  }

  NewRegistry registry;
};

}  // namespace

TEST_F(Fund, MovesThePinOnceThePlayerHasReadOfHerNewLevel) {
  player().SetUserLevel(7);
  EventGrowthFundView& fund = Open<EventGrowthFundView>();
  Run(1);
  EXPECT_EQ(PinnedLevel(fund), "2");
  screens().GetView<EventGrowthFundNewTierView>()->btnBack->Click();
  Run(0.6f);
  EXPECT_EQ(PinnedLevel(fund), "");
  Run(1);
  EXPECT_EQ(PinnedLevel(fund), "6");
  screens().CloseView(&fund.ViewModel());
  Run(1);
  Open<EventGrowthFundView>();
  Run(1);
  EXPECT_FALSE(screens().GetView<EventGrowthFundNewTierView>()) << "She knows it.";
}

TEST_F(Fund, IsScrolledToThePinHoweverLateThePricesCome) {
  OpenStore stall{registry.folder};
  stall.Open({{"gems_100_0.99", 0.99}, {"fund_4.99", 4.99}});
  GrowthFundTables tables{{{2, false, 4.99f, "fund_4.99"}}, {}};
  for (int level = 1; level <= 30; ++level)
    for (const int track : {1, 2, 3}) tables.GrowthFundRewards.push_back({track, level, 100, RewardType::Coin});
  player().SetUserLevel(20);
  Service<GrowthFundController>()->Initialize(tables);
  EventGrowthFundView& fund = Open<EventGrowthFundView>();
  Run(2);
  EXPECT_EQ(PinnedLevel(fund), "20");
}

// The store may report it when nobody waits for it any more.
TEST_F(Fund, OpensATrackWhosePaymentComesLate) {
  const EventGrowthFundView& fund = Open<EventGrowthFundView>();
  EXPECT_FALSE(fund.Tier2Tick->ActiveSelf());
  Service<GrowthFundController>()->UnlockTier(2);
  EXPECT_TRUE(fund.Tier2Tick->ActiveSelf());
  EXPECT_TRUE(fund.Owner().GetInChildren<GrowthFundRowView>()->Items[1]->ClaimBtn->Owner().ActiveSelf());
}
