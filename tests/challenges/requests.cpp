#include "challenges/RequestHiddenBonusPopupView.h"
#include "challenges/RequestResultView.h"
#include "challenges/RequestService.h"
#include "challenges/RequestView.h"
#include "data/db/AllRows.h"
#include "events/wheel/DailyWheelView.h"
#include "rewards/VideoRewardView.h"
#include "startup/LevelService.h"
#include "tests/challenges/Challenger.h"

using namespace Tovani::KIV::DB;

namespace {

// The game's own customers.
struct Customers : Challenger {
  std::shared_ptr<RequestService> requests = std::make_shared<RequestService>();

  Customers() {
    Service<RequestService>() = requests;
    Service<LevelService>() = std::make_shared<LevelService>(userData);
  }

  void Enter(int request) {
    player.SetCurrentRequestId(request);
    requests->OnPropertyChanged<&RequestService::RequestListChanged>();
    if (!Open<RequestView>()) UIViewController::Instance().LoadView<RequestView>();
    Run(0.1f);
    Open<RequestView>()->BtnStyle->Click();
    ASSERT_TRUE(RunUntilDressed());
  }
  void Dress(int request) { WearPerfectLook<&RequestRequirement::RequestId, RequestRequirement>(request); }
};

}  // namespace

// From the tab to the money, each of them.
TEST_F(Customers, AreAllMadeHappy) {
  for (const auto& request : catalogue.All<Request>()) {
    SCOPED_TRACE(request->RequestId);
    const int tickets = player.Ticket(), coins = Owed(RewardType::Coin), xp = player.UserXP();
    ASSERT_NO_FATAL_FAILURE(Enter(request->RequestId));
    EXPECT_EQ(player.Ticket(), tickets - request->ReqTicket);
    EXPECT_TRUE(Open<RequestView>()->RequestPage->IsOn()) << "whatever was read of the one before";
    Open<RequestView>()->PrizePage->SetOn(true);
    Dress(request->RequestId);
    HandOver();
    ASSERT_TRUE(RunUntilOpen<RequestResultView>());

    const auto result = Open<RequestResultView>();
    const RequestVerdict& verdict = result->ViewModel().Verdict();
    EXPECT_GE(verdict.Score, 200);
    EXPECT_GE(verdict.Star->Star, 2);
    const auto rewards = requests->GetRequestRewardListByRequestStarId(verdict.Star->RequestStarId);
    ASSERT_TRUE(RunUntil([&] { return result->BtnTapToContinue->Owner().IsActive(); }));
    EXPECT_EQ(result->Score->Value, ToText(verdict.Score));
    result->BtnTapToContinue->Click();
    Run(0.5f);
    auto& model = result->ViewModel();
    model.OnContinueClicked(), model.OnContinueClicked();
    Run(0.5f);

    EXPECT_FALSE(Open<RequestResultView>());
    EXPECT_EQ(Owed(RewardType::Coin) - coins, (*std::ranges::find(rewards, RewardType::Coin, &RequestReward::RewardTypeEnum))->Value);
    EXPECT_GE(player.UserXP(), xp + request->Xp);
    EXPECT_NE(player.CurrentRequestId(), request->RequestId);
    EXPECT_FALSE(request->RequestInfo()->FeePaid);
    UIViewController::Instance().CloseAllView<IPopupView>();
  }
}

TEST_F(Customers, SeeWhatIsThereAndWhatIsMissing) {
  // Two pieces in black, a hat to cry under, a dress or skirt, a little lace; no pink
  ASSERT_NO_FATAL_FAILURE(Enter(3));
  const auto request = requests->GetRequest(3);
  const auto texts = [](const RequirementList::Items& rows) {
    std::vector<std::string> scores;
    for (const auto& row : rows) scores.push_back(row->RewardScore);
    return scores;
  };
  const auto sum = [&](const RequestVerdict& verdict) {
    int sum = 0;
    for (const auto* rows : {&verdict.Requirements, &verdict.Bonuses, &verdict.Restrictions})
      for (const std::string& score : texts(*rows)) sum += std::stoi(score);
    return sum;
  };
  Dress(3);
  const RequestVerdict best = RequestVerdict::Of(*request);
  EXPECT_EQ(texts(best.Requirements)[0], "+100");
  EXPECT_EQ(texts(best.Requirements)[1], Format("+{0}", 50 * best.Requirements[1]->FullfillCount)) << "each black piece";
  EXPECT_EQ(texts(best.Restrictions), (std::vector<std::string>{"-0"}));
  EXPECT_EQ(sum(best), best.Score);

  manager.WearDefaultItems();
  const RequestVerdict worst = RequestVerdict::Of(*request);
  EXPECT_EQ(texts(worst.Requirements), (std::vector<std::string>{"+0", "+0", "+0"})) << "She isn't dressed.";
  EXPECT_EQ(worst.Score, 0);
  EXPECT_EQ(worst.Star->RequestStarId, 1);
}

TEST_F(Customers, KeepASecretUntilItIsGuessed) {
  ASSERT_NO_FATAL_FAILURE(Enter(1));
  const auto secret = requests->GetRequestBonusListByRequestId(1).back();  // purple
  const auto row = [&] {
    Open<DressupView>()->ReviewBtn->Click();
    Run(0.5f);
    return Open<DetailPanelView>()->ViewModel().Shown().Bonuses.back();
  };
  EXPECT_TRUE(requests->IsHidden(*secret));
  EXPECT_EQ(row()->Description, "???");
  EXPECT_FALSE(row()->OnRequirementClicked);
  EXPECT_EQ(Open<RequestView>()->ViewModel().BonusList().size(), 1u);

  Dress(1);
  ASSERT_TRUE(Open<RequestHiddenBonusPopupView>());
  EXPECT_FALSE(requests->IsHidden(*secret));
  EXPECT_TRUE(row()->IsBonusRevealed);
  Run(4);
  EXPECT_FALSE(Open<RequestHiddenBonusPopupView>()) << "It goes by itself.";
  EXPECT_EQ(RequestVerdict::Of(*requests->GetRequest(1)).Bonuses.size(), 2u);
}

TEST_F(Customers, ThankWithAWheelAndThenWithAllElse) {
  SpinWheelTables tables;
  for (int tier = 4; tier <= 9; ++tier)
    tables.SpinWheelTierContent.push_back({.SpinWheelContentId = tier, .TierLevel = tier, .RewardTypeId = 1, .Amount = 1});
  Service<SpinWheelService>() = std::make_shared<SpinWheelService>();
  Service<SpinWheelService>()->OnLoadJsonData(std::move(tables));
  const auto request = requests->GetRequest(5);
  requests->PayFee(*request), requests->Finish(request, *requests->GetRequestStarByScore(1000));
  EXPECT_GT(Owed(RewardType::Coin), 0) << "whatever becomes of the wheel";
  ASSERT_TRUE(RunUntilOpen<DailyWheelView>());
  Run(1);
  EXPECT_FALSE(Open<VideoRewardView>());
  UIViewController::Instance().CloseAllView<DailyWheelView>();
  EXPECT_TRUE(RunUntilOpen<VideoRewardView>());
}

// Without poses, points, stars and anything that was asked for.
TEST_F(Customers, SayGoodbyeInAnyCase) {
  Service<AppDataService>() = service;
  auto& tables = *service->Connection;
  tables.CreateTable<Request>(), tables.CreateTable<RequestRequirement>(), tables.CreateTable<RequestScoring>();
  tables.CreateTable<RequestStar>(), tables.CreateTable<RequestReward>(), tables.CreateTable<Level>();
  Add<Request>([](Request& row) { row.RequestId = 1; });
  Add<Level>([](Level& row) { row.LevelId = 1; });
  const auto request = requests->EnsureCurrentRequest();
  requests->PayFee(*request);
  UIViewController::Instance().LoadView<RequestResultView>([&](auto&, auto& result) { result.Init(request); });
  ASSERT_TRUE(RunUntil([&] { return Open<RequestResultView>()->BtnTapToContinue->Owner().IsActive(); }));
  Open<RequestResultView>()->BtnTapToContinue->Click();
  Open<RequestResultView>()->BtnContinue->Click();
  EXPECT_FALSE(Open<RequestResultView>());
  EXPECT_TRUE(player.OwedRewards.empty());
  EXPECT_FALSE(requests->EnsureCurrentRequest()->RequestInfo()->FeePaid) << "She comes again.";
}

// The deals, above the mirror, lead to the shop.
TEST_F(Customers, PayAlsoWhenThePlayerGoesShoppingMeanwhile) {
  ASSERT_NO_FATAL_FAILURE(Enter(1));
  Dress(1);
  UIViewController::Instance().CloseAllView<IPopupView>();  // the secret
  HandOver();
  ASSERT_TRUE(RunUntilOpen<RequestResultView>());
  const int coins = Owed(RewardType::Coin), xp = player.UserXP(), tickets = player.Ticket();
  const auto rewards = requests->GetRequestRewardListByRequestStarId(Open<RequestResultView>()->ViewModel().Verdict().Star->RequestStarId);
  IStage::LeaveAll();
  Run(0.5f);
  EXPECT_FALSE(Open<RequestResultView>());
  EXPECT_EQ(Owed(RewardType::Coin) - coins, (*std::ranges::find(rewards, RewardType::Coin, &RequestReward::RewardTypeEnum))->Value);
  EXPECT_GT(player.UserXP(), xp);
  EXPECT_EQ(player.Ticket(), tickets);
  EXPECT_NE(player.CurrentRequestId(), 1) << "She needn't be dressed again.";
}

TEST_F(Customers, WaitForThePlayer) {
  const auto ownTop = catalogue.Game->GetProdcutByProdcutId(60);  // that the fourth one comes in
  ASSERT_NO_FATAL_FAILURE(Enter(4));
  EXPECT_TRUE(manager.IsEquipped(ownTop));
  EXPECT_EQ(Open<DressupView>()->ViewModel().UnownedProductCount(), 0);
  Open<DressupView>()->GoBack();
  Run(2);
  EXPECT_FALSE(Open<DressupView>() || manager.IsEquipped(ownTop)) << "The player's own figure is somebody else.";
  const int tickets = player.Ticket();
  ASSERT_NO_FATAL_FAILURE(Enter(4));
  EXPECT_TRUE(manager.IsEquipped(ownTop));
  EXPECT_EQ(player.Ticket(), tickets);
}

TEST_F(Customers, AreTakenOnceAndMakeRoomForAnother) {
  const auto request = requests->GetRequest(5);
  player.SetTicket(0);
  EXPECT_FALSE(requests->PayFee(*request));
  requests->Finish(request, *requests->GetRequestStarByScore(1000));
  EXPECT_TRUE(player.OwedRewards.empty()) << "Nobody has dressed her.";
  player.SetTicket(3);
  EXPECT_TRUE(requests->PayFee(*request) && requests->PayFee(*request));
  EXPECT_EQ(player.Ticket(), 2);

  Service<UserPreferenceService>()->SetList("request_5_temp_wearing", {60, 70, 80});
  player.OwenedProducts = {60}, player.RentedProducts = {70, 90};
  requests->Finish(request, *requests->GetRequestStarByScore(1000));
  EXPECT_EQ(player.RentedProducts, std::vector{90});
  EXPECT_TRUE(userData->HasUsed(60) && !userData->HasUsed(80)) << "The customer's own clothes are nobody else's.";
  EXPECT_TRUE(Service<UserPreferenceService>()->GetList("request_5_temp_wearing").empty());
  const auto rewards = requests->GetRequestRewardListByRequestStarId(6);
  const auto wheel = std::ranges::find(rewards, RewardType::SpinWheel, &RequestReward::RewardTypeEnum);
  EXPECT_EQ(userData->GetSpinWheelCount((*wheel)->Value), 1);
  for (int i = 0; i < 50; ++i) {
    const int before = player.CurrentRequestId();
    const auto current = requests->EnsureCurrentRequest();
    player.SetTicket(1);
    requests->PayFee(*current), requests->Finish(current, *requests->GetRequestStarByScore(0));
    EXPECT_NE(player.CurrentRequestId(), before);
  }
}
