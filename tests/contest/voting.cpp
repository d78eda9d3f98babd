#include "base/Json.h"
#include "contest/VotePanelView.h"
#include "contest/VoteSelectionView.h"
#include "data/db/GeneralConfig.h"
#include "data/db/Popup.h"
#include "engine/ui/Template.h"
#include "rewards/VideoRewardView.h"
#include "shell/GameManager.h"
#include "tests/FetchSettings.h"
#include "tests/contest/ContestWorld.h"
#include "ui/PopupView.h"

namespace {

// The looks 1 and 2 are offered, then 3 and 4, and so on.
class Jury : public ContestWorld {
 protected:
  Jury() {
    service->Connection->CreateTable<Tovani::KIV::DB::GeneralConfig>();
    service->Connection->CreateTable<Tovani::KIV::DB::Popup>();
    Add<Tovani::KIV::DB::GeneralConfig>([](auto& row) { row.Key = "VoteRoundForReward", row.Value = "5"; });
    Add<Tovani::KIV::DB::Popup>([](auto& row) { row.PopupId = 1, row.Tag = "Popup_NetworkError"; });
    contest->VoteRewardCash = 50;
    std::vector<std::string> pairs;
    for (int id = 1; id < 30; id += 2) pairs.push_back(ToJson(VoteOptionsReply{Look(id), Look(id + 1), id == 7}));
    Say("actionGetVoteOptions", pairs);
    Say("actionVote", {"{}"});
  }
  VoteRecord Look(int id) { return {.recordId = id, .image_path = Format("{0}photo/{1}.png", url, id), .userName = "Wren"}; }

  VoteSelectionViewModel& Open() {
    screens().LoadView<VoteSelectionView>([this](auto&, auto& session) { session.Init(contest); });
    return screens().GetView<VoteSelectionView>()->ViewModel();
  }
  bool WaitForLook(const VoteSelectionViewModel& session, int id) {
    return RunUntil([&] { return !session.LookVMList().empty() && session.LookVMList()[0]->Look.recordId == id && !session.IsLoading(); });
  }
  // Once, however often the player taps.
  std::vector<std::string> VoteForFirst(VoteSelectionViewModel& session) {
    const auto looks = session.LookVMList();
    const int before = session.VoteCount();
    for (int tap = 0; tap < 2; ++tap) session.Vote(0);
    EXPECT_TRUE(RunUntil([&] { return session.VoteCount() > before; }));
    session.Vote(1);
    return {looks[0]->Result(), looks[1]->Result()};
  }
};

}  // namespace

TEST_F(Jury, FiveVotesArePaidOnce) {
  int look = 1;
  for (const bool leavesEarly : {false, true}) {
    VoteSelectionViewModel& session = Open();
    for (int vote = 0; vote < 5; ++vote, look += 2) {
      ASSERT_TRUE(WaitForLook(session, look));
      VoteForFirst(session);
    }
    if (leavesEarly) screens().CloseAllView<VoteSelectionView>();
    ASSERT_TRUE(WaitFor<VideoRewardView>());
    EXPECT_FALSE(screens().GetView<VoteSelectionView>());
    screens().CloseAllView<VideoRewardView>();
  }
  EXPECT_EQ(Asked("actionVote"), 10);
  EXPECT_EQ(player.VoteCount(), 2);
  EXPECT_EQ(player.Coin(), 100);
  EXPECT_EQ(userData->GetContestEntityInfo(7)->SelfVoteCount, 2);
}

TEST_F(Jury, HearsWhatTheOthersThink) {
  VoteSelectionViewModel& session = Open();
  const struct { VoteReply::Look mine, other; std::vector<std::string> shown; } duels[] = {
      {{"1", "30"}, {"2", "61"}, {"Score 85%", "Score 69%"}},
      {{"3", "100"}, {"4", "0"}, {"Score 50%", "Score 100%"}},
      {{}, {}, {"", ""}},
      {{"7", "0", "4"}, {"8", "0", "9"}, {"Rank # 4", "Rank # 9"}}};
  for (int look = 1; const auto& [mine, other, shown] : duels) {
    ASSERT_TRUE(WaitForLook(session, std::exchange(look, look + 2)));
    Say("actionVote", {ToJson(VoteReply{mine, other})});
    EXPECT_EQ(VoteForFirst(session), shown);
  }
  ASSERT_TRUE(WaitForLook(session, 9));
}

TEST_F(Jury, NeverSeesAPairTwice) {
  VoteSelectionViewModel& session = Open();
  ASSERT_TRUE(WaitForLook(session, 1));
  Say("actionGetVoteOptions", {ToJson(VoteOptionsReply{Look(2), Look(1)}), "no JSON"});
  VoteForFirst(session);
  ASSERT_TRUE(RunUntil([&] { return session.LookVMList().empty(); }));
  EXPECT_TRUE(session.IsLoading());
  ASSERT_TRUE(WaitForLook(session, 3));
  EXPECT_EQ(Asked("actionGetVoteOptions"), 4);
}

TEST_F(Jury, IsAskedWhetherToGoOnWithoutLooks) {
  const std::string noPhotos = R"({"vote1": {"recordId": 1}, "vote2": {"recordId": 2, "submittedImagePath": "null"}})";
  Say("actionGetVoteOptions", {"{}", noPhotos, noPhotos, noPhotos, noPhotos, noPhotos});
  VoteSelectionViewModel& session = Open();
  for (const int asked : {1, 6}) {
    const auto popup = WaitFor<PopupView>();
    ASSERT_TRUE(popup);
    EXPECT_EQ(Asked("actionGetVoteOptions"), asked);
    EXPECT_FALSE(session.IsLoading());
    popup->ViewModel().YesBtnInfo->OnClick(popup->ViewModel());
    screens().CloseAllView<PopupView>();
  }
  ASSERT_TRUE(RunUntil([&] { return !session.LookVMList().empty(); }));
  for (int second = 0; second < 16; ++second) session.OnViewUpdate();  // the photos don't come
  const auto popup = WaitFor<PopupView>();
  ASSERT_TRUE(popup);
  popup->ViewModel().NoBtnInfo->OnClick(popup->ViewModel());
  EXPECT_FALSE(screens().GetView<VoteSelectionView>());
}

TEST_F(Jury, IsInvitedByThePanel) {
  FetchSettings(engine);
  contest->VoteRewardTicket = 1;
  Object& tab = screens().GetLayer(UILayer::Middle).AddChild("tab");
  tab.SetActive(false);
  VotePanelView& panel = *Templates::Find("VotePanelView")->CopyTo(tab).Get<VotePanelView>();
  panel.SetContest(contest);
  tab.SetActive(true);
  engine.Step(0);
  EXPECT_EQ(panel.Title->Value, "Forty umbrellas");
  EXPECT_EQ(panel.VoteRewards->Rows().size(), 2u);
  player.SetTicket(int(GameManager::MaxTicket()));
  EXPECT_EQ(panel.VoteRewards->Rows().size(), 1u) << "There is no room for another ticket.";
  EXPECT_TRUE(panel.ViewModel().Highlight());
  panel.ViewModel().OnBtnClicked();
  EXPECT_EQ(screens().GetView<VoteSelectionView>()->ViewModel().Contest(), contest);
  EXPECT_FALSE(panel.ViewModel().Highlight());
  panel.SetContest(nullptr);
  EXPECT_FALSE(panel.Owner().IsActive());
}
