#include "events/leaderboards/LeaderboardsView.h"
#include "player/UserDataService.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

using Pellida::Leaderboards::LeaderboardService;

namespace {

class Leaderboards : public RunningGame {
 protected:
  Leaderboards() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    Service<LeaderboardService>() = std::make_shared<LeaderboardService>();
  }
  static LeaderboardService& boards() { return *Service<LeaderboardService>().Get(); }
  static int Gems() {
    int gems = 0;
    for (const OwedReward& owed : Service<UserDataService>()->UserData->OwedRewards) gems += owed.Amount;
    return gems;
  }

  NewRegistry registry;
};

}  // namespace

TEST_F(Leaderboards, RankByPoints) {
  boards().LeaderboardDataList = {{.id = 1, .title = "The Long Hem"}};
  boards().LeaderboardPlayerDataList[1] = {{3, 40, "Kit"}, {4, 90, "Wren"}, {5, 10, "Bram"}, {6, 90, "Ines"}, {11, 55, "Ada"}};
  const LeaderboardsView& view = Open<LeaderboardsView>();
  const auto& rows = view.ViewModel().LeaderboardElementList;
  std::string ranking;
  for (const auto& row : rows) ranking += Format("{0} {1} {2}{3}, ", row->Rank, row->Name, row->Score, row->isPlayer ? "!" : "");
  EXPECT_EQ(ranking, "1 Wren 90, 2 Ines 90, 3 You 55!, 4 Kit 40, 5 Bram 10, ");
  EXPECT_EQ(view.ViewModel().PlayerIndex, 2);
}

TEST_F(Leaderboards, KeepThePlayerInSight) {
  boards().LeaderboardDataList = {{.id = 1}};
  for (int id = 1; id <= 60; ++id) boards().LeaderboardPlayerDataList[1].push_back({id, 100 - id, ""});
  const LeaderboardsView& view = Open<LeaderboardsView>();
  Run(1.5f);
  LeaderboardsListAdapter& list = *view.LeaderboardAdapter;
  const auto copy = list.Owner().Child(list.Owner().ChildCount() - 1).Get<LeaderboardsElementView>();
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->rank->Value, "11");
  list.SmoothScrollTo(40, 1, 0, 0);
  Run(1.5f);
  const Rect row = copy->Owner().UiRect().WorldRect(), window = list.Scroll().Viewport->WorldRect();
  EXPECT_FALSE(list.IsItemVisible(10));
  EXPECT_NEAR(row.y + row.height, window.y + window.height, 1) << "It stopped at the upper edge.";
}

TEST_F(Leaderboards, PayNothingWithoutOneAndEachPrizeOnce) {
  for (const int expected : {0, LeaderboardService::RewardGems, LeaderboardService::RewardGems}) {
    const auto& view = Open<LeaderboardsRewardView>();
    view.claimButton->Clicked.Emit();
    view.claimButton->Clicked.Emit();
    EXPECT_EQ(Gems(), expected);
    screens().CloseView(&view.ViewModel());
    Run(1);
    boards().LeaderboardDataList = {{.id = 1}};
  }
  EXPECT_EQ(boards().GetLeaderboardRewardsCollected(1), 1);
}
