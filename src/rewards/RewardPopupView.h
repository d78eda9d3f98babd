#pragma once
#include "engine/ui/RawImage.h"
#include "rewards/RewardElementView.h"

// Announces rewards, with a picture. Giving them is another popup's work.
class RewardPopupViewModel : public BaseViewModel {
 public:
  std::string Title, Description, ImagePath, BtnText;
  RewardElementListAdapter::Items RewardElementVMList;

  void Init(std::string title, std::string description, std::string imagePath, std::string buttonText = "");
  void AddReward(const RewardData& data) { RewardElementVMList.push_back(std::make_shared<RewardElementViewModel>(data)); }

  bool ShowCollectButton() const { return !BtnText.empty(); }  // and then no other way closes it
  void OnBtnClicked();
  void OnCloseBtnClicked();
};

class RewardPopupView : public UIView<RewardPopupViewModel>, public IPopupView {
 public:
  Ref<Button> CollectBtn, CloseBtn;
  Ref<::Text> Title, Msg;
  Ref<RawImage> Image;
  Ref<::RewardElementListAdapter> RewardElementListAdapter;
  struct Fields : ViewFields<&RewardPopupView::CollectBtn, &RewardPopupView::CloseBtn, &RewardPopupView::Title, &RewardPopupView::Msg,
                             &RewardPopupView::Image, &RewardPopupView::RewardElementListAdapter> {};

  void FinishInit() override;
};
