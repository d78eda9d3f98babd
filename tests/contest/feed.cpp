#include "base/Json.h"
#include "contest/ContestWinnerProfileView.h"
#include "data/db/Popup.h"
#include "engine/ui/Template.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UserPreferenceService.h"
#include "startup/FinishedContests.h"
#include "startup/HomeContestResultPopupView.h"
#include "tests/contest/ContestWorld.h"

namespace {

// Answers when the test says so.
struct SlowCloud : CloudDatabase {
  std::vector<OnRead> asked;
  void Update(const std::string&, const std::string&) override {}
  void WhenStored(const std::string&, std::function<void()>) override {}
  void Read(const std::string&, OnRead onRead) override { asked.push_back(std::move(onRead)); }
};

class Feed : public ContestWorld {
 protected:
  using Items = FinishedContests::Items;

  static std::string Page(const std::vector<int>& ids) {
    std::string contests;
    for (const int id : ids) contests += Format(R"({0}{"ContestId": {1}})", contests.empty() ? "" : ", ", id);
    return Format(R"({"finished_list": [{0}]})", contests);
  }
  static std::vector<int> Ids(const Items& items) {
    std::vector<int> ids;
    for (const auto& item : items) ids.push_back(item->Contest->ContestId);
    return ids;
  }
  std::vector<int> Fetch(int after) {
    std::optional<Items> answer;
    finished.Fetch(after, [&](const Items& more) { answer = more; });
    RunUntil([&] { return answer.has_value(); });
    return Ids(answer.value());
  }

  FinishedContests finished;
};

}  // namespace

TEST_F(Feed, GrowsAndStays) {
  Say("actionGetFinishedContestList", {Page({9, 8, 7, 6, 5})});
  std::vector<std::vector<int>> answers;
  const auto fetch = [&] { finished.Fetch(0, [&](const Items& more) { answers.push_back(Ids(more)); }); };
  fetch();
  // Given up for the second question, the first one could arrive late, and take the answer to another.
  while (Asked("actionGetFinishedContestList") == 0) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  fetch();  // the player has left and come back
  ASSERT_TRUE(RunUntil([&] { return answers.size() == 2; }));
  EXPECT_EQ(answers, std::vector(2, std::vector{9, 8, 7, 6, 5}));

  Say("actionGetFinishedContestList", {Page({5, 4, 3}), Page({})});  // another one has ended meanwhile
  const int asked = Asked("actionGetFinishedContestList");
  EXPECT_EQ(Fetch(5), (std::vector{4, 3}));
  EXPECT_EQ(Fetch(7), std::vector<int>());
  EXPECT_EQ(Fetch(0), (std::vector{9, 8, 7, 6, 5, 4, 3}));
  EXPECT_EQ(Asked("actionGetFinishedContestList"), asked + 2);
  EXPECT_EQ(Service<UserPreferenceService>()->GetList("challenge_top_ten_read_list"), (std::vector{9, 8, 7, 6, 5, 4, 3}));

  Say("actionGetFinishedContestList", {Page({11, 10, 9, 8, 7})});
  std::optional<int> news;
  finished.CountNew([&](int count) { news = count; });
  ASSERT_TRUE(RunUntil([&] { return news.has_value(); }));
  EXPECT_EQ(news, 2);
  EXPECT_EQ(Fetch(0), (std::vector{11, 10, 9, 8, 7, 6, 5, 4, 3}));
}

// Rows are used again while she scrolls.
TEST_F(Feed, ShowsTheBestLookOfAContestFirst) {
  const std::vector looks(10, std::make_shared<ContestEntityInfo>());
  HomeElementViewModel one(std::make_shared<Tovani::KIV::DB::Contest>()), other(one.Contest);
  one.SetTopTen(looks), other.SetTopTen(looks);
  auto& row = *Templates::Find("HomeElementView")->CopyTo(screens().GetLayer(UILayer::Middle)).Get<HomeElementView>();
  row.SetItemData(&one, 1);
  engine.Step(0.05f);
  row.HomeElementListAdapter->ScrollTo(5);
  ASSERT_FALSE(row.HomeElementListAdapter->IsPage(0));
  row.SetItemData(&other, 2);
  EXPECT_TRUE(row.HomeElementListAdapter->IsPage(0));
  EXPECT_TRUE(other.TopTen().front()->IsInFront());
}

TEST_F(Feed, ShowsTheItemsOfALookWhenAllAreKnown) {
  AddProduct(1), AddProduct(2);
  const struct { int contest; std::vector<int> worn; bool canOpen; } cases[] = {
      {135, {1, 2}, true}, {134, {1, 2}, false}, {135, {1, 3}, false}, {135, {}, false}};
  for (const auto& [contestId, worn, canOpen] : cases) {
    HomeContestResultPopupViewModel popup;
    popup.Init(std::make_shared<ContestEntityInfo>(ContestEntityInfo{.contest_id = contestId, .equipment_meta = {worn}}));
    EXPECT_EQ(popup.EnableItemListBtn(), canOpen) << contestId << " " << worn.size();
  }
}

TEST_F(Feed, OpensAProfileOnce) {
  service->Connection->CreateTable<Tovani::KIV::DB::Popup>();
  const auto cloud = std::make_shared<SlowCloud>();
  Service<FirebaseDatabaseService>() = std::make_shared<FirebaseDatabaseService>(cloud);
  const auto entry = std::make_shared<ContestEntityInfo>(ContestEntityInfo{.user_id = "odalys"});
  screens().LoadView<HomeContestResultPopupView>([entry](auto&, auto& popup) { popup.Init(entry); });
  auto& popup = screens().GetView<HomeContestResultPopupView>()->ViewModel();
  popup.OnViewProfileBtnClicked();
  for (int second = 0; second < 19; ++second) popup.OnViewUpdate();
  ASSERT_EQ(cloud->asked.size(), 2u);
  cloud->asked[0]("null", "");
  EXPECT_FALSE(screens().GetView<ContestWinnerProfileView>());
  cloud->asked[1](R"({"DisplayName": "Odalys"})", "");
  EXPECT_EQ(screens().GetView<ContestWinnerProfileView>()->ViewModel().WinnerUserData()->DisplayName(), "Odalys");

  screens().CloseAllView<ContestWinnerProfileView>();
  popup.OnViewProfileBtnClicked();
  for (int second = 0; second < 19 * 7; ++second) popup.OnViewUpdate();
  EXPECT_EQ(cloud->asked.size(), 8u);
  EXPECT_FALSE(popup.IsLoading());
  popup.OnViewProfileBtnClicked();
  screens().CloseAllView<HomeContestResultPopupView>();
  for (int frame = 0; frame < 20; ++frame) engine.Step(0.05f);
  cloud->asked.back()("null", "");
  EXPECT_FALSE(screens().GetView<ContestWinnerProfileView>());
}
