#include "challenges/CareerInfoPanelView.h"

#include "base/Needed.h"
#include "challenges/CareerDressup.h"
#include "challenges/CareerService.h"
#include "contest/ParticipantReward.h"
#include "data/GlobalNamingText.h"
#include "data/db/CareerRequirement.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<CareerInfoPanelView> registered;
static const Sample<CareerInfoPanelView> sample([](auto& panel) { panel.ViewModel().Init(Service<CareerService>()->GetCareer(3)); });

namespace {
constexpr int LowestStar = 3, HighestStar = 5;
}

void CareerInfoPanelViewModel::Init(std::shared_ptr<Tovani::KIV::DB::Career> career) {
  career_ = std::move(career);
  if (career_->CareerId == 2) UserDataService()->LogFirstStat(ToText(StatisticsService::FirstStat::FIRST_LOCAL_CHALLENGE_SPEC_POPUP));
}

ContestResultElementList::Items CareerInfoPanelViewModel::CRVM() const {
  ContestResultElementList::Items prizes;
  const bool wasPaid = career_->CareerInfo()->IsRewarded;
  const auto add = [&](const RewardData& reward, std::string score) {
    prizes.push_back(std::make_shared<ContestResultElementViewModel>(reward, PrizeText(reward), std::move(score)));
    if (wasPaid) prizes.back()->Score = GlobalNamingText()->Collected(), prizes.back()->IsMetReq = true;
  };
  const RewardData most{RewardType::Coin, CareerService::CoinReward(HighestStar)};
  add(most, "50%");
  prizes.back()->Message = Format("{0} - {1}", CareerService::CoinReward(LowestStar), PrizeText(most));
  add({RewardType::Gem, CareerService::GemReward()}, "60%");
  if (const auto product = career_->RewardProduct()) add({RewardType::Product, 1, product->ProductId}, "70%");
  return prizes;
}

bool CareerInfoPanelViewModel::Enter() {
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  if (career_->CareerInfo()->Status == CareerStatus::COMPLETED) Service<CareerService>()->RedoCareer(*career_);
  return true;
}

std::shared_ptr<IDressupContext> CareerInfoPanelViewModel::Context() const { return std::make_shared<CareerDressup>(career_); }

void CareerInfoPanelView::FinishInit() {
  CareerInfoPanelViewModel& model = ViewModel();
  OnTap<&CareerInfoPanelView::StyleLookBtn>([&model] { model.OnStyleLookClicked(); });
  OnTap<&CareerInfoPanelView::CloseBtn>([&model] { UIViewController::Instance().CloseView(&model, true); });
  const auto& career = Needed(model.Career());
  model.FetchPlace();
  Title->SetText(career.Title());
  Description->SetText(career.Description());
  CustomBinding<Image>::OnValueChanged(*Picture, career.MoodboardIconPath(), nullptr);
  RequirementList->ShowItems(RequirementList::Of(career.CareerRequirementList()));
  CareerHintList->ShowItems(CareerHintList::Of(career));
  ContestResultElementList->ShowItems(model.CRVM());
  EntryRewardText->SetText(ParticipantRewardText(CareerService::IsEntered(*career.CareerInfo())));
  EntryRewardsContainer->SetActive(!ParticipantReward().empty());
  const auto status = career.CareerInfo()->Status;
  const bool wasSubmitted = status == CareerStatus::SUBMITED || status == CareerStatus::COMPLETED;
  StyleLookBtn->SetLabel(wasSubmitted ? GlobalNamingText()->Retry() : GlobalNamingText()->Join());
  if (BaseViewModel::UserDataService()->CompletedCareer() == 0)
    UIEffectManager::Instance()->Highlight(StyleLookBtn->Owner().UiRect(), false);
}
