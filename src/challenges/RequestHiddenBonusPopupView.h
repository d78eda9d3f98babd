#pragma once
#include "challenges/RequirementElementView.h"
#include "ui/UIViewController.h"

namespace Tovani::KIV::DB { class RequestRequirement; }

// The player has guessed a secret wish of the customer. Goes by itself.
class RequestHiddenBonusPopupViewModel : public BaseViewModel {
 public:
  void Init(const Tovani::KIV::DB::RequestRequirement& bonus) { Bonus = std::make_shared<RequirementElementViewModel>(bonus); }
  std::shared_ptr<RequirementElementViewModel> Bonus;
  std::string TagName() const;  // of its colour, or else of its style
};

class RequestHiddenBonusPopupView : public UIView<RequestHiddenBonusPopupViewModel>, public IPopupView {
 public:
  Ref<Image> ImageIcon, ColorIcon;
  Ref<::Text> Title, Message;
  Ref<Button> CloseBtn;
  struct Fields : ViewFields<&RequestHiddenBonusPopupView::ImageIcon, &RequestHiddenBonusPopupView::ColorIcon,
                             &RequestHiddenBonusPopupView::Title, &RequestHiddenBonusPopupView::Message,
                             &RequestHiddenBonusPopupView::CloseBtn> {};

  void FinishInit() override;

 private:
  void Leave() { UIViewController::Instance().CloseView(&ViewModel(), true); }
};
