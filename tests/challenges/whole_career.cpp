#include "challenges/CareerInfoPanelView.h"
#include "challenges/CareerResult.h"
#include "challenges/CareerService.h"
#include "contest/ContestResultView.h"
#include "contest/DueResults.h"
#include "data/LocalizationService.h"
#include "data/db/AllRows.h"
#include "inbox/InBoxElementView.h"
#include "inbox/InBoxService.h"
#include "inbox/PolljoyService.h"
#include "rewards/VideoRewardView.h"
#include "shell/TimeManager.h"
#include "tests/challenges/Challenger.h"

using namespace Tovani::KIV::DB;

namespace {

// The game's own stages.
struct WholeCareer : Challenger {
  const std::shared_ptr<CareerService> careers = std::make_shared<CareerService>();
  InBoxService inbox;

  WholeCareer() {
    Service<CareerService>() = careers;
    Service<PolljoyService>() = std::make_shared<PolljoyService>();
    Service<LocalizationService>() = std::make_shared<LocalizationService>(ContentFile("../databases/en/language.db"));
  }

  void Enter(const std::shared_ptr<Career>& career) {
    UIViewController::Instance().LoadView<CareerInfoPanelView>([&](auto&, auto& panel) { panel.Init(career); });
    Run(0.4f);
    const auto panel = Open<CareerInfoPanelView>();
    panel->StyleLookBtn->Click();
    ASSERT_TRUE(RunUntilOpen<DressupView>());
    EXPECT_FALSE(panel) << "Nothing of it is left when the curtain opens.";
    ASSERT_TRUE(RunUntilDressed());
  }
  void Play(const std::shared_ptr<Career>& career) {
    ASSERT_NO_FATAL_FAILURE(Enter(career));
    WearPerfectLook<&CareerRequirement::CareerId, CareerRequirement>(career->CareerId);
    HandOver();
    ASSERT_TRUE(RunUntil([] { return !Open<DressupView>(); }));
    UIViewController::Instance().CloseAllView<IPopupView>();
  }
  // As soon as the jury has decided.
  Ref<ContestResultView> OpenResult(const Career& career) {
    TimeManager::Instance()->AddCurrentTimeTemp(int(career.ResultTime) + 1);
    inbox.GetInBoxList();
    const auto letter = std::ranges::find(player.InBoxObjectList, career.CareerId, &InBoxObject::CareerId);
    if (letter == player.InBoxObjectList.end()) return {};
    InBoxElementViewModel(*letter).OnBtnClicked();
    Run(0.1f);
    return Open<ContestResultView>();
  }
  Products Submitted(const Career& career) const { return catalogue.Game->GetProductsByProductId(career.CareerInfo()->WearIdList); }
  // Fifty for coming, and half of the mean beauty and of all points for what suits the occasion.
  float FairScore(const Career& career) const {
    const auto has = [](const std::optional<std::string>& tags, int id) {
      return id == 0 || tags.value_or("").find(Format("<{0}>", id)) != std::string::npos;
    };
    const auto look = Submitted(career);
    float beauty = 0, points = 0;
    for (const auto& product : look) {
      beauty += float(product->Beauty) / float(look.size());
      for (const auto& wish : career.CareerCondition())
        if (has(product->FeatureTags, wish->TagId) && has(product->ColorTags, wish->ColorId) &&
            (wish->CategoryId == 0 || wish->CategoryId == product->CategoryId))
          points += float(wish->Score);
    }
    return std::min(99.f, 50 + (beauty + points) / 2);
  }
};

}  // namespace

// From the first stage to the last: each opens with the result of the one before.
TEST_F(WholeCareer, CanBeMade) {
  VideoRewardViewModel::DailyDRAdCap = 1, player.SetIsAdsFree(true);
  float stars = 0;
  for (const auto& career : careers->GetCareerList()) {
    SCOPED_TRACE(career->CareerId);
    const auto info = career->CareerInfo();
    EXPECT_EQ(info->Status, career->CareerId == 1 ? CareerStatus::LOCK : CareerStatus::STARTED);
    ASSERT_NO_FATAL_FAILURE(Play(career));
    EXPECT_EQ(info->Status, CareerStatus::SUBMITED);
    const auto wishes = career->CareerRequirementList();
    EXPECT_EQ(RequirementMatcher::CountMet(wishes, Submitted(*career)), std::ssize(wishes));

    player.OwedRewards.clear();
    const auto result = OpenResult(*career);
    ASSERT_TRUE(result);
    result->CollectBtn->Click(), result->CollectBtn->Click();
    EXPECT_NEAR(info->Score, FairScore(*career), 0.01f);
    EXPECT_EQ(Owed(RewardType::Coin), std::lround(info->Star) * 100);
    EXPECT_EQ(Owed(RewardType::Gem), 25);
    EXPECT_TRUE(career->RewardProduct()->IsOwned());
    ASSERT_TRUE(RunUntilOpen<VideoRewardView>());
    EXPECT_TRUE(Open<VideoRewardView>()->ViewModel().CanShowDoubleVideo());
    stars += std::round(info->Star);
    UIViewController::Instance().CloseAllView<ContestResultView>();
    UIViewController::Instance().CloseAllView<IPopupView>();
    Run(1);
  }
  VideoRewardViewModel::DailyDRAdCap = 0;
  EXPECT_EQ(player.CompletedCareer(), std::ssize(careers->GetCareerList()));
  EXPECT_EQ(player.TotalCareerStar(), stars);
}

// The game ended while she read the first result, or before she did. The new look is judged when its time has come.
TEST_F(WholeCareer, BringsALetterEachTimeThatAStageIsPlayed) {
  for (const int stage : {1, 2}) {
    SCOPED_TRACE(stage);
    const auto career = careers->GetCareer(stage);
    const auto info = career->CareerInfo();
    const auto letters = [&] {
      TimeManager::Instance()->AddCurrentTimeTemp(1);
      inbox.GetInBoxList();
      return std::ranges::count(player.InBoxObjectList, stage, &InBoxObject::CareerId);
    };
    ASSERT_NO_FATAL_FAILURE(Play(career));
    ASSERT_EQ(letters(), 1);
    const auto first = player.InBoxObjectList.back();
    if (stage == 1) CareerResult(first);
    ASSERT_NO_FATAL_FAILURE(Play(career));

    const ChallengeResult before = CareerResult(first);
    EXPECT_EQ(info->Status, CareerStatus::SUBMITED);
    EXPECT_GT(before.ScorePercent, 50);
    player.OwedRewards.clear();
    before.Collect();
    EXPECT_EQ(Owed(RewardType::Coin), std::lround(info->Star) * 100);
    ASSERT_EQ(letters(), 2);
    EXPECT_TRUE(CareerResult(player.InBoxObjectList.back()).IsRewarded);
    EXPECT_EQ(info->Status, CareerStatus::COMPLETED);
    UIViewController::Instance().CloseAllView<IPopupView>();
  }
}

// It isn't asked for a second time.
TEST_F(WholeCareer, TellsAResultInTheSecondInWhichItIsOut) {
  const auto info = careers->GetCareer(3)->CareerInfo();
  info->Status = CareerStatus::SUBMITED, info->ResultDate = TimeManager::Instance()->CurrentTime().AddSeconds(2);
  const DueResults results;
  Run(4);
  EXPECT_TRUE(DueResults::Unread(0, 3));
}
