#include "events/wheel/SpinWheelRewardInfoView.h"

#include <algorithm>
#include <cmath>

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Theme.h"
#include "events/wheel/SampleWheel.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

using Tovani::KIV::DB::SpinWheelTierContent;

static const Registered<SpinWheelRewardElementView> registeredRow;
static const Registered<SpinWheelRewardElementListAdapter> registeredList;
static const Registered<SpinWheelRewardInfoView> registered;
static const Sample<SpinWheelRewardInfoView> sample([](auto& view) {
  PutSampleWheel();
  view.ViewModel().Init(SpinWheelService::FreeTier);
});

static double InPercent(float chance) { return std::nearbyint(double(chance * 100) * 100) / 100; }

SpinWheelRewardElementViewModel::SpinWheelRewardElementViewModel(::SpinWheelTierContent content, float chance)
    : SpinWheelTierContent(std::move(content)), Probability(InPercent(chance)) {}

void SpinWheelRewardElementView::ShowItem() {
  const auto& prize = ViewModel().SpinWheelTierContent;
  const bool isCard = prize.RewardTypeEnum() == RewardType::CollectionCard;
  ColorBG->Color = Theme::Instance().Color(isCard ? "night" : "white");
  for (const auto& text : {Index, Amount, Probability}) text->Color = Theme::Instance().Color(isCard ? "white" : "ink");
  Index->SetText(Format("{0})", VMIndex + 1));
  Probability->SetText(Format("{0}%", ViewModel().Probability));
  RewardManager::SetRewardImage(prize.Reward(), Icon, Amount);
  if (prize.RewardTypeEnum() == RewardType::Product) Amount->Owner().SetActive(true), Amount->SetText("x 1");
  else Amount->SetText(Format("x {0}", prize.Amount));
}

void SpinWheelRewardInfoViewModel::Init(int spinWheelTier) {
  SpinWheelService::Contents prizes = Service<SpinWheelService>()->ContentsOf(spinWheelTier);
  std::ranges::stable_sort(prizes, std::greater(), [](const auto& prize) { return std::pair(prize.RewardTypeId, prize.Amount); });
  rows_.clear();
  for (const auto& prize : prizes) rows_.push_back(std::make_shared<SpinWheelRewardElementViewModel>(prize, 1 / float(prizes.size())));
  OnPropertyChanged<&SpinWheelRewardInfoViewModel::RewardList>();
}

void SpinWheelRewardInfoView::FinishInit() {
  Title->SetText(GlobalNamingText()->RewardTitle());
  Follow<&SpinWheelRewardInfoViewModel::RewardList>(SpinWheelRewardElementListAdapter);
  const auto close = [this] { UIViewController::Instance().CloseView(&ViewModel()); };
  OnTap<&SpinWheelRewardInfoView::BtnClose>(close);
  OnTap<&SpinWheelRewardInfoView::BtnCloseBG>(close);
}
