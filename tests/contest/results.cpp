#include "base/Json.h"
#include "contest/ContestResult.h"
#include "contest/ContestResultPpopupView.h"
#include "contest/DueResults.h"
#include "data/LocalizationService.h"
#include "data/db/InboxMsg.h"
#include "engine/files/Content.h"
#include "inbox/InBoxElementView.h"
#include "inbox/InBoxService.h"
#include "rewards/VideoRewardView.h"
#include "shell/GameManager.h"
#include "shell/TimeManager.h"
#include "tests/FetchSettings.h"
#include "tests/contest/ContestWorld.h"

namespace {

// The player has entered contest 7, which pays 200 coins to everybody, 10 gems from 75% and a dress from 90%.
class Results : public ContestWorld {
 protected:
  Results() {
    contest->ParticipantPrize = 200, contest->ParticipantCurrency = "Coin";
    contest->GoodPrize = 10, contest->GoodCurrency = "Gem", contest->GoodPrizeScore = "75%";
    contest->RewardProductID = 12, contest->RewardItemScore = "90%";
    contest->TopLowValue = 100, contest->TopLowGems = 10;
    contest->TopMidValue = 20, contest->TopMidGems = 25;
    contest->TopHighValue = 1, contest->TopHighGems = 50;
    AddProduct(12);
    Enter();
  }
  void Enter() {
    userData->UpdateContestEntityInfo(std::make_shared<ContestEntityInfo>(
        ContestEntityInfo{.contest_id = 7, .contest_name = "Forty umbrellas", .submitted_count = 1, .ContestType = "Fashion"}));
    player.SetJoinedFashionChallengeCount(1);
    player.SetWaitingResultChallengeCount(1);
  }
  void Finish(const std::string& rank) {
    Say("actionGetContestListByStatus", {ToJson(std::vector{contest})});
    Say("actionGetSubmittedContests", {R"({"submitted_list": []})"});
    Say("actionGetRecord", {ToJson(ContestEntityInfo{.contest_id = 7, .rank = rank, .total_user_count = 1500})});
  }
  std::shared_ptr<InBoxObject> Letter() {
    for (int i = 0; i < 2; ++i) Service<InBoxService>()->GetInBoxList();
    RunUntil([this] { return !player.InBoxObjectList.empty(); });
    for (int i = 0; i < 20; ++i) engine.Step(0);
    return player.InBoxObjectList.size() == 1 ? player.InBoxObjectList[0] : nullptr;
  }
  std::map<RewardType, int> Owed() {
    std::map<RewardType, int> owed;
    for (const OwedReward& reward : player.OwedRewards) owed[reward.Type] += reward.Amount;
    return owed;
  }
};

}  // namespace

TEST_F(Results, ComeToTheInboxAndPayOnce) {
  Finish("1");
  const auto letter = Letter();
  ASSERT_TRUE(letter);
  EXPECT_EQ(letter->ShortDescription, "Forty umbrellas");
  for (const float seconds : {0.5f, 10.f, 10.f}) {  // the first time the player leaves early, and has it all the same
    InBoxElementViewModel(letter).OnBtnClicked();
    ContestResultViewModel& result = screens().GetView<ContestResultView>()->ViewModel();
    EXPECT_EQ(result.Result().ScorePercent, 100);
    if (seconds > 1) result.OnCollectBtnClicked();
    for (float passed = 0; passed < seconds; passed += 0.05f) engine.Step(0.05f);
    EXPECT_EQ(letter->IsRewarded, seconds > 1);
    EXPECT_EQ(letter->IsRead, seconds > 1) << "The game may end here, and a dot has to lead her back.";
    screens().CloseAllView<ContestResultView>();
    EXPECT_TRUE(letter->IsRewarded);
    screens().CloseAllView<VideoRewardView>();
  }
  EXPECT_EQ(player.Coin(), 200);
  EXPECT_EQ(player.Gem(), 60);
  EXPECT_EQ(player.OwenedProducts, std::vector{12});
  EXPECT_EQ(player.BestFashionChallengeRanking(), 1);
  EXPECT_EQ(player.AvergeChallengeScore(), 100);
  EXPECT_EQ(player.WaitingResultChallengeCount(), 0);
}

TEST_F(Results, PayBeforeTheirLetterIsThrownAway) {
  Finish("1");
  const auto letter = Letter();
  ASSERT_TRUE(letter);
  ContestResult(letter);  // the game ended while the player was reading
  for (int i = 0; i < 2; ++i) InBoxElementViewModel(letter).OnDeleteClicked();
  EXPECT_TRUE(letter->IsDeleted);
  EXPECT_EQ(Owed(), (std::map<RewardType, int>{{RewardType::Coin, 200}, {RewardType::Gem, 60}}));
}

TEST_F(Results, PayWhatTheRankHasEarned) {
  const struct { const char* rank; int score, coins, gems; bool hasDress; } cases[] = {
      {"20", 99, 200, 35, true}, {"100", 97, 200, 20, true}, {"600", 80, 200, 10, false},
      {"1200", 60, 200, 0, false}, {"1500", 50, 200, 0, false}};
  Service<ContestService>()->AddContest(contest);
  for (const auto& [rank, score, coins, gems, hasDress] : cases) {
    Enter();
    player.OwedRewards.clear(), player.OwenedProducts.clear();
    const auto entry = std::make_shared<ContestEntityInfo>(ContestEntityInfo{.contest_id = 7, .rank = rank, .total_user_count = 1500});
    const ChallengeResult result = ContestResult(std::make_shared<InBoxObject>(InBoxObject{.Id = "Contest_7", .ContestEntityInfo = entry}));
    result.Collect();
    EXPECT_EQ(result.ScorePercent, score) << rank;
    EXPECT_EQ(Owed()[RewardType::Coin], coins) << rank;
    EXPECT_EQ(Owed()[RewardType::Gem], gems) << rank;
    EXPECT_EQ(!player.OwenedProducts.empty(), hasDress) << rank;
  }
}

// Stretched to the shape of a photo, its sun was an egg.
TEST_F(Results, ShowThePlaceInItsOwnShapeWhereThePhotoIsMissing) {
  for (const std::string photo : {"users/ann/career/1.jpg", "Images/2x/Career/fashion/1.etc2.pvr"}) {
    ChallengeResult result{.ImagePath = photo, .PlacePath = "Images/2x/Career/fashion/1.etc2.pvr"};
    screens().LoadView<ContestResultView>([&](auto&, auto& model) { model.Init(std::move(result)); });
    engine.Step(0);
    const auto view = screens().GetView<ContestResultView>();
    EXPECT_TRUE(view->Place->Owner().IsActive());
    EXPECT_EQ(view->Image->Owner().IsActive(), photo.starts_with("users"));
    screens().CloseAllView<ContestResultView>();
  }
}

// Each contest comes again after some weeks, with the same piece.
TEST_F(Results, TellWhichPrizeIsHersAlready) {
  for (const std::string told : {"90%", "Owned"}) {
    ChallengeResult result;
    result.Prizes = {std::make_shared<ContestResultElementViewModel>(RewardData{RewardType::Product, 1, 12}, "A dress", "90%")};
    screens().LoadView<ContestResultView>([&](auto&, auto& model) { model.Init(std::move(result)); });
    engine.Step(0);
    EXPECT_EQ(screens().GetView<ContestResultView>()->RewardList->Rows().front()->Score->Value, told);
    screens().CloseAllView<ContestResultView>();
    userData->AddToOwnedItem({12});
  }
}

TEST_F(Results, SayWhenAFullPurseTakesNoTicket) {
  FetchSettings(engine);
  const int limit = int(GameManager::MaxTicket());
  contest->RewardProductTypeString = "Ticket", contest->RewardProductID = 0;
  Service<ContestService>()->AddContest(contest);
  const auto entry = std::make_shared<ContestEntityInfo>(ContestEntityInfo{.contest_id = 7, .rank = "1", .total_user_count = 1500});
  for (const int room : {1, 0}) {
    player.SetTicket(limit - room);
    const auto letter = std::make_shared<InBoxObject>(InBoxObject{.Id = "Contest_7", .ContestEntityInfo = entry});
    EXPECT_EQ(ContestResult(letter).Prizes.back()->Score, room > 0 ? "90%" : Format("{0}/{0}", limit));
  }
}

TEST_F(Results, ComeWhileThePlayerPlays) {
  Finish("1");
  userData->GetContestEntityInfo(7)->vote_ends_date = TimeManager::Instance()->CurrentTime().AddSeconds(3);
  const DueResults results;
  for (int i = 0; i < 20; ++i) engine.Step(0.05f);
  EXPECT_EQ(Asked("actionGetContestListByStatus"), 0);
  EXPECT_FALSE(DueResults::Open(7, 0));
  ASSERT_TRUE(RunUntil([] { return DueResults::Unread(7, 0) != nullptr; }));
  EXPECT_TRUE(DueResults::Open(7, 0));
  EXPECT_TRUE(screens().GetView<ContestResultView>());
}

TEST_F(Results, BelongToALookWhoseAnswerWasLost) {
  const auto entry = userData->GetContestEntityInfo(7);
  TimeManager::Instance()->AddCurrentTimeTemp(72);  // the contest is over
  Say("actionGetSubmittedContests", {Format(R"({"submitted_list": [{0}]})", ToJson(contest))});
  const std::string sent = ToJson(ContestEntityInfo{.contest_id = 7, .record_id = 77, .submitted_count = 1});
  BaseViewModel lobby;
  int told = 0;
  lobby.Follow<&UserDataService::SubmittedChallengeCount>(*userData, [&] { ++told; });
  const struct { std::string record; int looks; bool isPaid; } cases[] = {{"null", 0, false}, {sent, 1, true}, {sent, 1, true}};
  for (const auto& test : cases) {
    entry->FeePaid = true, entry->submitted_count = 0;
    Say("actionGetRecord", {test.record});
    Service<ContestService>()->TakeOverLooks();
    EXPECT_TRUE(RunUntil([&] { return entry->submitted_count == test.looks && entry->FeePaid == test.isPaid; })) << test.record;
  }
  EXPECT_EQ(entry->record_id, 77);
  EXPECT_EQ(told, 1 + 2);  // at first, and for each look: the lobby offers that contest no more
}

// The server may have been away until it was too late to send one.
TEST_F(Results, BringTheFeeBackWhereNoLookHasArrived) {
  const auto entry = userData->GetContestEntityInfo(7);
  entry->FeePaid = true, entry->submitted_count = 0;
  contest->ReqCoin = 100;
  Say("actionGetSubmittedContests", {Format(R"({"submitted_list": [{0}]})", ToJson(contest))});
  Say("actionGetRecord", {"null"});
  TimeManager::Instance()->AddCurrentTimeTemp(72);  // the contest is over
  for (int start = 0; start < 2; ++start) {
    Service<ContestService>()->TakeOverLooks();
    EXPECT_TRUE(RunUntil([&] { return !entry->FeePaid; }));
    EXPECT_EQ(Owed(), (std::map<RewardType, int>{{RewardType::Coin, 100}}));
  }
}

TEST_F(Results, SpeakTheNewLanguage) {
  Finish("600");
  const auto letter = Letter();
  ASSERT_TRUE(letter);
  InBoxService::RenewTexts();
  contest->Title = "四十把雨伞";
  Say("actionGetSubmittedContests", {Format(R"({"submitted_list": [{0}]})", ToJson(contest))});
  Service<ContestService>() = std::make_shared<ContestService>();  // the game begins anew
  Service<InBoxService>()->GetInBoxList();
  EXPECT_TRUE(RunUntil([&] { return letter->ShortDescription == contest->Title; }));
  EXPECT_EQ(ContestResult(letter).Title, contest->Title);
  EXPECT_EQ(userData->GetContestEntityInfo(7)->contest_name, contest->Title);
}

TEST_F(Results, SpeakTheLanguageInWhichSheFindsTheGame) {
  Finish("600");
  const auto letter = Letter();
  ASSERT_TRUE(letter);
  contest->Title = "四十把雨傘";
  Say("actionGetSubmittedContests", {Format(R"({"submitted_list": [{0}]})", ToJson(contest))});
  Service<LocalizationService>() = std::make_shared<LocalizationService>(ContentFile("../downloads/appdb/1/zh-TW/language.db"));
  Service<ContestService>() = std::make_shared<ContestService>();  // she has signed in anew
  Service<InBoxService>()->GetInBoxList();
  EXPECT_TRUE(RunUntil([&] { return letter->ShortDescription == contest->Title; }));
  EXPECT_EQ(letter->Title, "挑戰結果");
}

TEST_F(Results, MayAllBeThrownAwayBeforeThat) {
  FetchSettings(engine);
  service->Connection->CreateTable<Tovani::KIV::DB::InboxMsg>();
  Add<Tovani::KIV::DB::InboxMsg>([](auto& row) { row.InboxMsgId = 1, row.Tag = "InboxMsg_Welcome"; });
  const auto note = std::make_shared<InBoxObject>(InBoxObject{.Id = "InboxMsg_Welcome", .Title = "A Note under the Door"});
  userData->UpdateInBoxObject(note);
  Service<LocalizationService>() = std::make_shared<LocalizationService>(ContentFile("../downloads/appdb/1/zh-TW/language.db"));
  Service<InBoxService>()->GetInBoxList();
  EXPECT_EQ(note->Title, "門縫下的紙條");
}

// Nothing is lost: the next look into the inbox brings it.
TEST_F(Results, WaitForTheirContest) {
  const auto entry = userData->GetContestEntityInfo(7);
  entry->rank = "";
  const auto letter = std::make_shared<InBoxObject>(
      InBoxObject{.Id = "Contest_7", .InBoxObjectType = InBoxObjectType::CHALLENGE_RESULT, .ContestEntityInfo = entry});
  userData->UpdateInBoxObject(letter);
  const ChallengeResult result = ContestResult(letter);
  EXPECT_EQ(result.Rank, 999);
  EXPECT_FALSE(result.Collect);
  InBoxElementViewModel(letter).OnDeleteClicked();
  EXPECT_FALSE(letter->IsDeleted) << "It couldn't pay.";
  Say("actionGetSubmittedContests", {Format(R"({"submitted_list": [{0}]})", ToJson(contest))});
  Service<InBoxService>()->GetInBoxList();
  ASSERT_TRUE(RunUntil([] { return Service<ContestService>()->ContestDic().contains(7); }));
  EXPECT_TRUE(ContestResult(letter).Collect);
}

TEST_F(Results, InShortArePaidOnceAndMoreAfterAFilm) {
  Finish("600");
  const auto letter = Letter();
  ASSERT_TRUE(letter);
  letter->ContestEntityInfo->score = "80%";
  player.SetIsAdsFree(true);  // films are taken as seen
  const auto known = Service<ContestService>()->ContestDic().at(7);
  ContestResultPpopupViewModel result;
  result.Init(known, letter);
  std::string table;
  for (const auto& row : result.CRVM()) table += row->Score + (row->IsMetReq ? "! " : " ");
  EXPECT_EQ(table, "50 - 74% 75 - 89%! 90%+ ");
  result.OnDoubleBtnClicked();
  result.OnCollectBtnClicked();
  EXPECT_EQ(Owed(), (std::map<RewardType, int>{{RewardType::Coin, 400}, {RewardType::Gem, 20}}));
  EXPECT_TRUE(letter->IsRewarded);
}
