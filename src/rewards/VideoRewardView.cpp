#include "rewards/VideoRewardView.h"

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<VideoRewardView> registered;
static const Sample<VideoRewardView> sample([](auto& popup) {
  for (const RewardData& reward : {RewardData{RewardType::Coin, 600}, {RewardType::Gem, 10}, {RewardType::Ticket, 1}})
    popup.ViewModel().AddReward(reward);
});

void VideoRewardView::FinishInit() {
  VideoRewardViewModel& model = ViewModel();
  if (model.RewardElementVMList().empty()) return void(UIViewController::Instance().CloseView(&model));
  const auto collect = [&model] { model.OnCollectBtnClicked(); };
  OnTap<&VideoRewardView::CollectBtn>(collect);
  OnTap<&VideoRewardView::CPCollectBtn>(collect);
  OnTap<&VideoRewardView::CPNormalCollectBtn>(collect);
  OnTap<&VideoRewardView::CPDoubleCollectBtn>([&model] { model.OnDoubleRewardWatchBtnClicked(); });
  OnTap<&VideoRewardView::WatchBtn>([this, &model] {
    handle_.Pause();
    model.OnWatchBtnClicked();
  });
  Follow<&VideoRewardViewModel::RewardElementVMList>(CPRewardElementListAdapter);
  Follow<&VideoRewardViewModel::IsVideoWatched>([this] { ChangePanel(); });
  if (!model.CanShowGameVideo()) return;
  Follow<&VideoRewardViewModel::RewardElementVMList>(RewardElementListAdapter);
  SetupSliders();
  StartHandle();
}

void VideoRewardView::ChangePanel() {
  const VideoRewardViewModel& model = ViewModel();
  const bool isDoubled = model.CanShowDoubleVideo() && !model.IsVideoWatched();
  VideoPanel->SetActive(model.CanShowGameVideo());
  CollectPanel->SetActive(!model.CanShowGameVideo());
  CPCollectBtn->Owner().SetActive(!isDoubled);
  CPDoubleCollectGroup->SetActive(isDoubled);
  CPExtra->Owner().SetActive(model.IsVideoWatched());
  CPExtra->SetText(Format(GlobalNamingText()->ExtraRewardMsg(), "<color=#299A8D>x" + model.TargetMultiplier.ToString() + "</color>"));
}

void VideoRewardView::SetupSliders() {
  float from = 0;
  const auto& multipliers = ViewModel().VideoRewardMultiplier;
  for (std::size_t i = 0; i < std::min(multipliers.size(), Sliders.size()); ++i) {
    const auto& [multiplier, end] = multipliers[i];
    Sliders[i]->AnchorMin.x = std::exchange(from, end.ToFloat() / 100);
    Sliders[i]->AnchorMax.x = from;
    SliderTexts[i]->SetText("x" + multiplier.ToString());
  }
}

void VideoRewardView::StartHandle() {
  handle_ = Tween::Run(this, 1, [this](float part) {
    Handle->AnchorMin.x = Handle->AnchorMax.x = part;
    UpdateExtraCurrency();
  }).SetLoops(-1, true);
}

void VideoRewardView::UpdateExtraCurrency() {
  VideoRewardViewModel& model = ViewModel();
  model.PointAt(Handle->AnchorMin.x * 100);
  for (const auto& [label, type] :
       {std::pair(ExtraCoin, RewardType::Coin), {ExtraGem, RewardType::Gem}, {ExtraTicket, RewardType::Ticket}}) {
    const int amount = model.ExtraAmount(type);
    label->Owner().SetActive(amount > 0);
    label->SetText(ToText(amount));
  }
}
