#pragma once
#include "engine/ui/RawImage.h"
#include "inbox/InBoxObject.h"
#include "rewards/RewardElementView.h"

// A letter, with whatever lies in the envelope.
class NewsletterPopupViewModel : public BaseViewModel {
 public:
  std::shared_ptr<::InBoxObject> InBoxObject;

  void Init(std::shared_ptr<::InBoxObject> inBoxObject) { InBoxObject = std::move(inBoxObject); }
  std::vector<RewardData> Rewards() const;
  std::string ButtonText() const;

  void OnBtnClicked();  // takes the rewards, once
  void OnCloseBtnClicked();
};

class NewsletterPopupView : public UIView<NewsletterPopupViewModel>, public IPopupView {
 public:
  Ref<Button> Btn, CloseBtn;
  Ref<::Text> Title, Msg;
  Ref<RawImage> Image;
  Ref<::RewardElementListAdapter> RewardElementListAdapter;
  struct Fields : ViewFields<&NewsletterPopupView::Btn, &NewsletterPopupView::CloseBtn, &NewsletterPopupView::Title,
                             &NewsletterPopupView::Msg, &NewsletterPopupView::Image, &NewsletterPopupView::RewardElementListAdapter> {};

  void FinishInit() override;
};
