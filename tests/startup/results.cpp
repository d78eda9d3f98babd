#include <gtest/gtest.h>

#include "shell/GameManager.h"
#include "startup/FinishedContests.h"
#include "startup/HomeView.h"
#include "tests/contest/ContestWorld.h"
#include "ui/LoadingView.h"
#include "ui/PopupView.h"

using ResultsOfContests = ContestWorld;

// The server never has a list of them.
TEST_F(ResultsOfContests, ThatAreGivenUpAreExplainedAndAskedForAgain) {
  Service<FinishedContests>() = std::make_shared<FinishedContests>();
  for (int visit = 1; visit <= 2; ++visit) {
    screens().LoadView<HomeView>();
    ASSERT_TRUE(RunUntil([&] { return Asked("actionGetFinishedContestList") == visit; }));
    screens().GetView<LoadingView>()->ViewModel().OnCloseBtnClicked();
    EXPECT_TRUE(WaitFor<PopupView>());
    EXPECT_FALSE(screens().GetView<HomeView>()->ViewModel().IsLoading());
    screens().CloseAllView<PopupView>();
    screens().CloseAllView<HomeView>();
  }
}

TEST_F(ResultsOfContests, ComeOnceTheServerIsBack) {
  Service<FinishedContests>() = std::make_shared<FinishedContests>();
  screens().LoadView<HomeView>();
  ASSERT_TRUE(RunUntil([&] { return Asked("actionGetFinishedContestList") == 1; }));
  Say("actionGetFinishedContestList", {R"({"finished_list":[)" + ToJson(*contest) + "]}"});
  const Ref<HomeView> results = screens().GetView<HomeView>();
  for (int second = 0; second <= GameManager::Instance()->NetworkTimeOut; ++second) results->ViewModel().OnViewUpdate();
  EXPECT_TRUE(RunUntil([&] { return results->HomeListAdapter->ItemsCount() == 1; }));
  EXPECT_FALSE(results->ViewModel().IsLoading());
}

// A slow server is asked again, and answers both questions.
TEST_F(ResultsOfContests, ComeOnceHoweverOftenTheyWereAskedFor) {
  Service<FinishedContests>() = std::make_shared<FinishedContests>();
  const std::string page = R"({"finished_list":[)" + ToJson(*contest) + "]}";
  Say("actionGetFinishedContestList", {page, page, R"({"finished_list":[]})"});
  HomeViewModel results;
  std::vector<std::size_t> pages;
  results.FetchContest(0, [&](const auto& first) {
    pages.push_back(first.size());
    results.FetchContest(1, [&](const auto& more) { pages.push_back(more.size()); });
  });
  for (int second = 0; second <= GameManager::Instance()->NetworkTimeOut; ++second) results.OnViewUpdate();
  EXPECT_TRUE(RunUntil([&] { return pages.size() == 2; }));
  EXPECT_EQ(pages, (std::vector<std::size_t>{1, 0}));
}
