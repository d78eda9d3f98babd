#include "rewards/RewardPopupView.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<RewardPopupView> registered;
static const Sample<RewardPopupView> sample([](auto& popup) {
  const auto texts = GlobalNamingText::InUse();
  popup.ViewModel().Init(texts->DailyReward(), texts->DailyRewardDescription(), "", texts->Collect());
  for (const RewardData& reward : {RewardData{RewardType::Coin, 100}, {RewardType::Gem, 2}}) popup.ViewModel().AddReward(reward);
});

void RewardPopupViewModel::Init(std::string title, std::string description, std::string imagePath, std::string buttonText) {
  Title = std::move(title);
  Description = std::move(description);
  ImagePath = std::move(imagePath);
  BtnText = std::move(buttonText);
}

void RewardPopupViewModel::OnBtnClicked() { UIViewController::Instance().CloseView(this); }
void RewardPopupViewModel::OnCloseBtnClicked() { if (!ShowCollectButton()) OnBtnClicked(); }

void RewardPopupView::FinishInit() {
  RewardPopupViewModel& model = ViewModel();
  OnTap<&RewardPopupView::CollectBtn>([&model] { model.OnBtnClicked(); });
  OnTap<&RewardPopupView::CloseBtn>([&model] { model.OnCloseBtnClicked(); });
  Follow<&RewardPopupViewModel::ImagePath>(Image);
  Image->Owner().SetActive(!model.ImagePath.empty());
  Follow<&RewardPopupViewModel::Title>(Title);
  Follow<&RewardPopupViewModel::Description>(Msg);
  CollectBtn->SetLabel(model.BtnText);
  CollectBtn->Owner().SetActive(model.ShowCollectButton());
  CloseBtn->Owner().SetActive(!model.ShowCollectButton());
  Follow<&RewardPopupViewModel::RewardElementVMList>(RewardElementListAdapter);
}
