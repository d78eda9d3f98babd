#pragma once
#include "engine/ui/RawImage.h"
#include "messages/ContestEntityInfo.h"
#include "ui/BaseView.h"

// One of the best looks of a contest: what it is made of, and who has styled it.
class HomeContestResultPopupViewModel : public BaseViewModel {
 public:
  void Init(std::shared_ptr<ContestEntityInfo> info) { entity_ = std::move(info); }
  const std::shared_ptr<ContestEntityInfo>& Entity() const { return entity_; }
  bool EnableItemListBtn() const;

  void OnViewShowing() override;
  void OnItemListBtnClicked();
  void OnViewProfileBtnClicked();

 private:
  void AskForProfile();
  void OnNoAnswer();

  std::shared_ptr<ContestEntityInfo> entity_;
  int questions_ = 0, retry_ = 0;
};

class HomeContestResultPopupView : public UIView<HomeContestResultPopupViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<RawImage> ContestImage, ProfileImage;
  Ref<Object> DefaultProfileImage;
  Ref<::Text> UserNameText, RankText;
  Ref<Button> ItemListBtn, ViewProfileBtn, CloseBtn;
  struct Fields : ViewFields<&HomeContestResultPopupView::ContestImage, &HomeContestResultPopupView::ProfileImage,
                             &HomeContestResultPopupView::DefaultProfileImage, &HomeContestResultPopupView::UserNameText,
                             &HomeContestResultPopupView::RankText, &HomeContestResultPopupView::ItemListBtn,
                             &HomeContestResultPopupView::ViewProfileBtn, &HomeContestResultPopupView::CloseBtn> {};

  void FinishInit() override;
};
