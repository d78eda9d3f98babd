#include "base/Json.h"
#include "challenges/CareerService.h"
#include "contest/AskForSubmitPopupView.h"
#include "contest/CheatPanel.h"
#include "contest/ContestDressup.h"
#include "contest/ContestImagePpopupView.h"
#include "contest/ContestInfoPanelView.h"
#include "contest/ContestResultView.h"
#include "contest/ContestView.h"
#include "contest/ThanksForSubmitPopupView.h"
#include "data/db/AllRows.h"
#include "data/db/ContestGoalInfo.h"
#include "dressup/DressupViewModel.h"
#include "engine/data/Texture.h"
#include "shell/GameManager.h"
#include "shell/StatisticsService.h"
#include "tests/contest/ContestWorld.h"
#include "ui/PopupView.h"

using namespace Tovani::KIV::DB;

namespace {

// With five stages of the career, and four contests.
class Lobby : public ContestWorld {
 protected:
  static constexpr int Daily = 8, Later = 9, Entered = 10;

  Lobby() {
    auto& tables = *service->Connection;
    tables.CreateTable<Career>(), tables.CreateTable<GeneralConfig>(), tables.CreateTable<Popup>(), tables.CreateTable<DealTheme>();
    tables.CreateTable<CareerCondition>();
    Add<Popup>([](auto& row) { row.PopupId = 1, row.Tag = "Popup_NetworkError"; });
    Service<CareerService>() = std::make_shared<CareerService>();
    Service<ContestLists>() = std::make_shared<ContestLists>();
    for (const int id : {1, 2, 3, 4, 5}) Add<Career>([&](auto& row) { row.CareerId = id; });
    const DateTime now = TimeManager::Instance()->CurrentTime();
    contest->SubmitEndTime = now.AddDays(1).AddMinutes(0.5), contest->EndTimeStamp = 1;
    Contest daily = *contest, later = *contest, entered = *contest;
    daily.ContestId = Daily, daily.ContestType = "Daily", daily.EndTimeStamp = 3;
    later.ContestId = Later, later.EndTimeStamp = 2;
    entered.ContestId = Entered;
    const auto entry = entered.ContestEntityInfo();
    entry->submitted_count = 1;
    all = "[" + ToJson(later) + "," + ToJson(entered) + "," + ToJson(*contest) + "," + ToJson(daily) + "]";
    Say("actionGetUpcomingContest", {R"({"upcoming_list":[]})"});
    Say("actionGetSubmittedContests", {R"({"submitted_list":[]})"});
    Say("actionGetVotingList", {R"({"voting_list":[]})"});
    Say("actionGetContestRequirements", {"[]"});
  }
  std::string ActiveList() const { return R"({"active_list":)" + all + "}"; }
  static void SetCareer(const std::vector<CareerStatus>& stages) {
    int id = 0;
    for (const CareerStatus status : stages) Service<CareerService>()->GetCareer(++id)->CareerInfo()->Status = status;
  }
  ContestViewModel& Open() {
    SetCareer(std::vector(5, CareerStatus::SUBMITED));
    screens().LoadView<ContestView>();
    return screens().GetView<ContestView>()->ViewModel();
  }
  // As many seconds as the player waits before a screen asks again.
  static void WaitInVain(BaseViewModel& screen) {
    for (int second = 0; second <= GameManager::Instance()->NetworkTimeOut; ++second) screen.OnViewUpdate();
  }
  void SkipPopups() {
    for (int i = 0; i < 30; ++i) screens().CloseAllView<PopupView>(), engine.Step(0.05f);
  }
  std::string all;
};

}  // namespace

// One stage after the other is open, without waiting for the jury.
TEST_F(Lobby, LeadsBeginnersToTheContests) {
  using enum CareerStatus;
  const struct { std::vector<CareerStatus> statuses; std::vector<int> shown; } cases[] = {
      {{}, {1}}, {{SUBMITED}, {2}}, {{COMPLETED, STARTED}, {2}}, {{SUBMITED, SUBMITED}, {3, 4, 5}},
      {{COMPLETED, COMPLETED, STARTED}, {3, 4, 5}}};
  for (const auto& test : cases) {
    SetCareer(test.statuses);
    ContestViewModel lobby;
    lobby.InitContestTab();
    const auto& cells = lobby.ChallengeVMList();
    ASSERT_EQ(cells.size(), test.shown.size());
    for (std::size_t i = 0; i < cells.size(); ++i) {
      EXPECT_EQ(cells[i]->IsLocked, i > 0);
      EXPECT_EQ(cells[i]->ImagePath, Format("Images/2x/Career/moodboard/{0}.etc2.pvr", test.shown[i]));
    }
    userData->LogFirstStat("TUTORIAL_DONE");
  }
}

// Whether or not she waits for the jury, and looks at the last stage once more.
TEST_F(Lobby, AgreesWithTheCareerOnWhatIsNext) {
  const auto careers = Service<CareerService>().Get();
  Texture photo;
  photo.SetPicture(Picture(4, 8));
  for (int stage = 1; stage <= 5; ++stage) {
    SCOPED_TRACE(stage);
    ContestViewModel lobby;
    lobby.InitContestTab(), lobby.InitCareer();
    ASSERT_FALSE(lobby.ChallengeVMList().empty());
    EXPECT_EQ(lobby.ChallengeVMList()[0]->ImagePath, careers->GetCareer(stage)->MoodboardPath());
    const auto& stages = lobby.CareerVMList();
    const auto locked = std::ranges::find(stages, CareerStatus::LOCK, [](const auto& one) { return one->Status; });
    EXPECT_EQ(locked - stages.begin(), stage);
    careers->Submit(*careers->GetCareer(stage), photo);
    if (stage % 2 == 0) careers->CompleteCareer(*careers->GetCareer(stage)), careers->RedoCareer(*careers->GetCareer(stage));
  }
  screens().LoadView<ContestView>();
  EXPECT_TRUE(userData->ContainFirstStat("Popup_YourFirstChallenge")) << "The contests are open.";
}

TEST_F(Lobby, LeavesTheChoiceOfStagesWhereNoContestsFollow) {
  GameManager::Instance()->DisableOnlineChallenge = true;
  userData->LogFirstStat("TUTORIAL_DONE");
  for (const int submitted : {2, 3}) {
    SetCareer(std::vector(std::size_t(submitted), CareerStatus::SUBMITED));
    player.SetJoinedFashionChallengeCount(submitted);
    ContestViewModel lobby;
    lobby.InitContestTab();
    ASSERT_EQ(lobby.ChallengeVMList().size(), std::size_t(5 - submitted));
    EXPECT_EQ(lobby.ChallengeVMList().back()->IsLocked, submitted < 3);
  }
}

TEST_F(Lobby, BeginsWithTheStageThatIsNext) {
  constexpr int Next = 20;
  for (int id = 6; id <= 40; ++id) Add<Career>([&](auto& row) { row.CareerId = id; });
  userData->LogFirstStat("TUTORIAL_TWO_PRACTICE");
  SetCareer(std::vector(Next, CareerStatus::COMPLETED));
  screens().LoadView<ContestView>();
  ContestView& lobby = *screens().GetView<ContestView>();
  lobby.CareerToggle->SetOn(true);
  EXPECT_TRUE(RunUntil([&] {
    return lobby.CareerElementListAdapter->IsItemVisible(Next - 1) && lobby.CareerIndicatorElementListAdapter->IsItemVisible(Next - 1);
  }));
}

TEST_F(Lobby, ListsWhatIsOpenAndThenWhatIsEntered) {
  Say("actionGetActiveContest", {ActiveList()});
  ContestViewModel& lobby = Open();
  EXPECT_TRUE(lobby.IsLoading());
  int shownAnew = 0;
  const auto counting = lobby.Bind<&ContestViewModel::ChallengeVMList>(&lobby, [&] { ++shownAnew; });
  const auto lists = Service<ContestLists>().Get();
  ASSERT_TRUE(RunUntil([&] { return lists->Active && lists->Upcoming && lists->Submitted && lists->Voting; }));
  EXPECT_FALSE(lobby.IsLoading());
  EXPECT_EQ(shownAnew, 1);
  INotifyPropertyBase::RemoveBind(counting);
  const auto& cells = lobby.ChallengeVMList();
  ASSERT_EQ(cells.size(), 4u);
  for (const std::size_t i : {0, 1, 2}) EXPECT_TRUE(cells[i]->IsNewContest());
  EXPECT_TRUE(cells[3]->IsSubmitted && !cells[3]->SectionTitle.empty());
  const std::vector shown{cells[0]->ImagePath, cells[1]->ImagePath, cells[2]->ImagePath, cells[3]->ImagePath};
  const auto picture = [](int id) { return Format("Images/2x/Contest/moodboard/{0}.etc2.pvr", id); };
  EXPECT_EQ(shown, (std::vector{picture(Daily), picture(7), picture(Later), picture(Entered)}));

  cells[1]->OnContestSelected();
  EXPECT_FALSE(cells[1]->IsNewContest());
  EXPECT_TRUE(screens().GetView<ContestInfoPanelView>());
  lobby.OnTabChanged(ContestMainTab::ChallengeTab);
  EXPECT_FALSE(lobby.IsLoading()) << "It is known.";
  EXPECT_EQ(Asked("actionGetActiveContest"), 1);

  const auto label = [] {
    for (const auto& row : screens().GetView<ContestView>()->ContestListView->Owner().GetAllInChildren<ContestElementView>())
      if (row->ViewModelBase() && row->ViewModel().IsSubmitted) return row->Btn->Label->Value;
    return std::string();
  };
  for (int frame = 0; frame < 5; ++frame) engine.Step(0.1f);
  EXPECT_EQ(label(), "Retry");
  player.InBoxObjectList.push_back(std::make_shared<InBoxObject>(
      InBoxObject{.InBoxObjectType = InBoxObjectType::CHALLENGE_RESULT,
                  .ContestEntityInfo = std::make_shared<ContestEntityInfo>(ContestEntityInfo{.contest_id = Entered})}));
  for (int second = 0; second < 2; ++second) engine.Step(1.1f);
  EXPECT_EQ(label(), "Result");
  player.InBoxObjectList.clear();

  EXPECT_TRUE(cells[3]->TimeText().starts_with("Vote in "));
  TimeManager::Instance()->AddCurrentTimeTemp(1);
  EXPECT_TRUE(cells[3]->TimeText().starts_with("ResultsIn "));
}

// A player has nothing there to type into.
TEST_F(Lobby, ShowsDevelopersTheContestThatTheyAskFor) {
  Say("actionGetActiveContest", {ActiveList()});
  Say("actionGetContest", {ToJson(*contest)});
  Open();
  EXPECT_FALSE(engine.Find<CheatPanel>());
  GameManager::DebugMode = true;
  ContestViewModel& lobby = Open();
  ASSERT_TRUE(RunUntil([&] { return lobby.ChallengeVMList().size() == 4; }));
  const auto panel = engine.Find<CheatPanel>();
  panel->ActiveContestCheatBtn->Click();
  EXPECT_TRUE(panel->ActiveContestCheatPanel->ActiveSelf());
  panel->ActiveContestCheatInput->SetValue("7");
  panel->ActiveContestCheatApplyBtn->Click();
  EXPECT_TRUE(RunUntil([&] { return lobby.ChallengeVMList().size() == 1; }));
  EXPECT_EQ(lobby.ChallengeVMList()[0]->ContestIds, "contest id: 7\nrerun id: ");
  GameManager::DebugMode = false;
}

TEST_F(Lobby, OpensAllStagesWhileDevelopersWantThat) {
  screens().LoadView<ContestView>();
  const auto lobby = screens().GetView<ContestView>();
  lobby->CareerToggle->SetOn(true);
  engine.Step(0.05f);
  const auto row = engine.Find<CareerElementView>();
  ASSERT_TRUE(row);
  row->ViewModel().Career->CareerInfo()->Status = CareerStatus::COMPLETED;
  for (const bool isOpen : {true, false}) {
    GameManager::Instance()->UnlockAllCareer = isOpen;
    GameManager::Instance()->OnPropertyChanged<&GameManager::UnlockAllCareer>();
    EXPECT_EQ(row->FinishContainer->ActiveSelf(), !isOpen);
  }
}

TEST_F(Lobby, AsksAgainForAListThatDoesNotCome) {
  ContestViewModel& lobby = Open();
  for (int time = 0; time < 5; ++time) WaitInVain(lobby);
  EXPECT_FALSE(screens().GetView<PopupView>());
  WaitInVain(lobby);
  EXPECT_TRUE(screens().GetView<PopupView>());
  EXPECT_FALSE(lobby.IsLoading());
  Say("actionGetActiveContest", {ActiveList()});
  lobby.OnTabChanged(ContestMainTab::ChallengeTab);
  EXPECT_TRUE(RunUntil([&] { return lobby.ChallengeVMList().size() == 4; }));
}

TEST_F(Lobby, TakesAFeeOnce) {
  const struct { int coins, gems, tickets, left; bool enters; } purses[] = {
      {100, 1, 0, 100, false}, {100, 0, 2, 100, false}, {100, 1, 2, 0, true}, {0, 0, 0, 0, true}};
  contest->ReqCoin = 100, contest->ReqGem = 1, contest->ReqTicket = 2;
  for (const auto& purse : purses) {
    player.SetCoin(purse.coins), player.SetGem(purse.gems), player.SetTicket(purse.tickets);
    screens().LoadView<ContestInfoPanelView>([this](auto&, auto& panel) { panel.Init(contest); });
    auto& panel = screens().GetView<ContestInfoPanelView>()->ViewModel();
    bool isRead = false;
    const auto reading = panel.Bind<&ContestInfoPanelViewModel::ContestRequirementList>(&panel, [&] { isRead = true; });
    ASSERT_TRUE(RunUntil([&] { return isRead; }));
    panel.OnStyleLookClicked(), panel.OnStyleLookClicked();
    EXPECT_EQ(player.Coin(), purse.left);
    EXPECT_EQ(player.Gem(), purse.enters ? 0 : purse.gems);
    EXPECT_EQ(userData->GetContestEntityInfo(7)->FeePaid, purse.enters);
    screens().CloseAllView<ContestInfoPanelView>();
    screens().CloseAllView<PopupView>();
    engine.Step(0.05f);
  }
}

TEST_F(Lobby, MakesWayForTheLookThatWasEntered) {
  const auto open = [this] { screens().LoadView<ContestInfoPanelView>([this](auto&, auto& panel) { panel.Init(contest); }); };
  for (open(); const bool isSeenOnHer : {false, true}) {
    screens().GetView<ContestInfoPanelView>()->ViewModel().OnViewEntryBtnClicked();
    EXPECT_FALSE(screens().GetView<ContestInfoPanelView>());
    const auto look = screens().GetView<ContestImagePpopupView>();
    if (isSeenOnHer) look->ViewModel().OnBtnClicked();
    else screens().CloseAllView<ContestImagePpopupView>();
    SkipPopups();
    EXPECT_EQ(bool(screens().GetView<ContestInfoPanelView>()), !isSeenOnHer);
  }
}

TEST_F(Lobby, TakesNoFeeForWhatIsOver) {
  contest->ReqCoin = 100, contest->SubmitEndTime = TimeManager::Instance()->CurrentTime();
  player.SetCoin(100);
  screens().LoadView<ContestInfoPanelView>([this](auto&, auto& panel) { panel.Init(contest); });
  screens().GetView<ContestInfoPanelView>()->ViewModel().OnStyleLookClicked();
  EXPECT_EQ(player.Coin(), 100);
  EXPECT_FALSE(userData->GetContestEntityInfo(7)->FeePaid);
}

// Only the server knows what a contest asks for.
TEST_F(Lobby, TakesNoFeeWhileTheServerIsAway) {
  Say("actionGetContestRequirements", {""});
  contest->ReqCoin = 100;
  player.SetCoin(100);
  screens().LoadView<ContestInfoPanelView>([this](auto&, auto& panel) { panel.Init(contest); });
  engine.Step(1);
  screens().GetView<ContestInfoPanelView>()->ViewModel().OnStyleLookClicked();
  EXPECT_EQ(player.Coin(), 100);
  EXPECT_FALSE(userData->GetContestEntityInfo(7)->FeePaid);
}

TEST_F(Lobby, GivesTheFeeBackWhenALookIsRefused) {
  contest->ReqCoin = 100;
  const auto entry = contest->ContestEntityInfo();
  Texture photo;
  photo.SetPicture(Picture(4, 8));
  for (const bool isFirst : {true, false}) {
    entry->FeePaid = true, entry->submitted_count = isFirst ? 0 : 1;
    player.OwedRewards.clear();
    Say("actionSubmitContest", {R"({"success":"0","data":{}})"});
    bool isRefused = false;
    Service<ContestService>()->Submit(contest, photo, [] { ADD_FAILURE(); }, [&] { isRefused = true; });
    ASSERT_TRUE(RunUntil([&] { return isRefused; }));
    EXPECT_EQ(player.OwedRewards.size(), isFirst ? 1u : 0u);
    EXPECT_EQ(entry->FeePaid, !isFirst);
    SkipPopups();
  }
}

TEST_F(Lobby, KnowsWhatSheWoreWhenTheGameEnded) {
  contest->ContestEntityInfo()->PreEnter_equipment_meta.EquippedProducts = {11};
  const ContestDressup context(contest);
  EXPECT_EQ(context.FirstOutfit({}), std::vector{11});
  EXPECT_EQ(context.FirstOutfit({11, 51}), (std::vector{11, 51}));
}

TEST_F(Lobby, SendsALookUntilItIsTakenAndCountsItOnce) {
  const auto photo = std::make_shared<Texture>();
  photo->SetPicture(Picture(4, 8));
  const std::string taken =
      R"({"success":"1","data":{"contest_id":7,"server_record_id":77,"submitted_path":"Contest/7/77.jpg","submitted_count":1}})";
  DressupViewModel dressup;
  ContestDressup context(contest);
  int sent = 0;
  Add<ContestGoal>([](auto& row) { row.ContestGoalId = 2, row.ChallengeToComplete = 5; });
  const std::string known = R"({"success":"1","data":{"submitted_count":2}})", unwrapped = R"({"success":"1","submitted_count":3})";
  for (int count = 0; const std::string& answer : {taken, known, unwrapped}) {
    Say("actionSubmitContest", {"", "", answer});
    context.Submit(dressup, photo);
    auto& popup = screens().GetView<AskForSubmitPopupView>()->ViewModel();
    popup.OnYesBtnClicked(), popup.OnYesBtnClicked();
    for (int lost = 0; lost < 2; ++lost) {
      ASSERT_TRUE(RunUntil([&] { return Asked("actionSubmitContest") > sent; }));
      ++sent;
      WaitInVain(popup);
    }
    const auto thanks = WaitFor<ThanksForSubmitPopupView>();
    ASSERT_TRUE(thanks);
    EXPECT_EQ(Asked("actionSubmitContest"), ++sent);
    EXPECT_FALSE(screens().GetView<AskForSubmitPopupView>());
    EXPECT_EQ(userData->GetContestEntityInfo(7)->record_id, 77);
    EXPECT_EQ(userData->GetContestEntityInfo(7)->submitted_count, ++count);
    EXPECT_EQ(player.JoinedFashionChallengeCount(), 1) << answer;
    EXPECT_EQ(ContestGoalViewModel::Current()->ContestGoalInfo()->ContestCount, 1) << "before the thanks are over";
    screens().CloseAllView<ThanksForSubmitPopupView>();
    SkipPopups();
  }
}

// She may have left before she heard of it, and have reached it since.
TEST_F(Lobby, AnnouncesAGoalThatIsStillAhead) {
  Add<ContestGoal>([](auto& row) { row.ContestGoalId = 2, row.ChallengeToComplete = 2; });
  userData->LogFirstStat(ToText(StatisticsService::FirstStat::ASK_FOR_RESULT_NOTIFICATION));  // asked before
  for (const auto& [entries, isAnnounced] : {std::pair{1, true}, {2, false}}) {
    const auto info = ContestGoalViewModel::Current()->ContestGoalInfo();
    info->ContestCount = entries, info->IsNewInfo = true;
    screens().LoadView<ThanksForSubmitPopupView>([](auto&, auto& popup) { popup.Init(std::make_shared<Texture>()); });
    ASSERT_TRUE(WaitFor<ThanksForSubmitPopupView>());
    screens().CloseAllView<ThanksForSubmitPopupView>();
    for (int i = 0; i < 30; ++i) engine.Step(0.05f);
    EXPECT_EQ(bool(screens().GetView<PopupView>()), isAnnounced) << entries;
    SkipPopups();
  }
}

TEST_F(Lobby, PaysForAGoalOnce) {
  Add<ContestGoal>([](auto& row) { row.ContestGoalId = 1, row.ChallengeToComplete = 2, row.RewardCoin = 100, row.RewardProduct = 11; });
  AddProduct(11);
  player.SetJoinedFashionChallengeCount(2);
  for (const auto& [count, earned] : {std::pair{1, 0}, {2, 100}}) {
    ContestGoalViewModel::CountEntry();
    const auto goal = ContestGoalViewModel::Current();
    EXPECT_EQ(goal->ContestGoalInfo()->ContestCount, count);
    ContestGoalViewModel banner;
    banner.SetGoal(goal);
    banner.OnCollectBtnClicked(), banner.SetGoal(goal), banner.OnCollectBtnClicked();
    int coins = 0;
    for (const OwedReward& owed : player.OwedRewards) coins += owed.Type == RewardType::Coin ? owed.Amount : 0;
    EXPECT_EQ(coins, earned);
  }
  EXPECT_FALSE(ContestGoalViewModel::Current());
  const std::string* place = Service<StatisticsService>()->EventParameter().Find("TransactionContext");
  EXPECT_TRUE(place && *place == "ChallengeGoal");
}

TEST_F(Lobby, ShowsFirstWhatEndsFirst) {
  Open();
  ContestView& lobby = *screens().GetView<ContestView>();
  for (const auto& [uid, hours] : {std::pair{"ET_1", 5}, {"IAPPack_7", 1}, {"IAPPack_8", 3}})
    lobby.AddDynamicButton(uid, "gift_box", [] {}, TimeSpan::FromHours(hours));
  const auto names = [&] {
    std::vector<std::string> names;
    for (int i = 0; i < lobby.DynamicButtonParent->ChildCount(); ++i) names.push_back(lobby.DynamicButtonParent->Child(i).Name());
    return names;
  };
  EXPECT_EQ(names(), (std::vector<std::string>{"IAPPack_7", "IAPPack_8", "ET_1"}));
  EXPECT_EQ(lobby.AddDynamicButton("ET_1", "gift_box", [] {}).Time, TimeSpan::FromHours(5)) << "It is there already.";
  lobby.RemoveDynamicButton("IAPPack_");
  engine.Step(0);
  EXPECT_EQ(names(), std::vector<std::string>{"ET_1"});
}

TEST_F(Lobby, LetsGoWhatIsOverUnlessSomethingInItWaits) {
  Open();
  ContestView& lobby = *screens().GetView<ContestView>();
  bool isWaiting = true;
  const auto add = [&](const char* uid, int hours) -> DynamicButton& {
    return lobby.AddDynamicButton(uid, "gift_box", [] {}, TimeSpan::FromHours(hours));
  };
  add("ET_1", 1).ShowBadgeWhile([&] { return isWaiting; });
  add("ET_12", 9).ShowBadgeWhile([] { return false; });
  TimeManager::Instance()->AddCurrentTimeTemp(2);
  for (const int left : {2, 1}) {
    lobby.OnGameUpdate();
    engine.Step(0);
    EXPECT_EQ(lobby.DynamicButtonParent->ChildCount(), left);
    isWaiting = false;
  }
}

TEST_F(Lobby, TellsInAnOpenPopupThatTheResultIsThere) {
  const ContestEntityInfo entry{.vote_ends_date = TimeManager::Instance()->CurrentTime().AddHours(1)};
  screens().LoadView<ContestImagePpopupView>([entry](auto&, auto& popup) { popup.Init(entry); });
  engine.Step(0);
  const auto look = screens().GetView<ContestImagePpopupView>();
  EXPECT_EQ(look->Rank->Value, "TheSubmitResultReleaseDate");
  TimeManager::Instance()->AddCurrentTimeTemp(2);
  look->OnGameUpdate();
  EXPECT_EQ(look->Rank->Value, "CareerResultMsg");
}

TEST_F(Lobby, OpensTheResultThatWaitsOnItsCard) {
  userData->LogFirstStat("TUTORIAL_DONE");
  SetCareer({CareerStatus::SUBMITED, CareerStatus::SUBMITED});
  Service<CareerService>()->GetCareer(1)->CareerInfo()->ResultDate = TimeManager::Instance()->CurrentTime().AddHours(1);
  screens().LoadView<ContestView>();
  SkipPopups();
  TimeManager::Instance()->AddCurrentTimeTemp(2);
  player.InBoxObjectList.push_back(std::make_shared<InBoxObject>(
      InBoxObject{.Id = "Career_1", .InBoxObjectType = InBoxObjectType::CHALLENGE_RESULT, .CareerId = 1}));
  const auto lobby = screens().GetView<ContestView>();
  ASSERT_TRUE(lobby->ViewModel().ChallengeVMList().back()->IsSubmitted);
  for (const auto& card : lobby->ContestListView->Owner().GetAllInChildren<ContestElementView>(false))
    if (card->ViewModel().IsSubmitted) card->Btn->Click();
  EXPECT_TRUE(screens().GetView<ContestResultView>());
}

TEST_F(Lobby, KeepsItsHintForWhenNothingLiesOverIt) {
  userData->LogFirstStat("TUTORIAL_DONE");
  SetCareer({CareerStatus::SUBMITED});
  screens().LoadView<ContestView>();
  SkipPopups();
  const auto bubble = screens().GetView<ContestView>()->ContestListView->Owner().GetInChildren<ContestElementView>(false)->TutorialBubble;
  EXPECT_TRUE(bubble->IsActive());
  screens().LoadView<ContestResultView>();
  EXPECT_TRUE(RunUntil([&] { return !bubble->IsActive(); }));
  screens().CloseAllView<ContestResultView>();
  EXPECT_TRUE(RunUntil([&] { return bubble->IsActive(); }));
}
