#pragma once
#include "engine/input/PointerHandlers.h"
#include "engine/ui/Button.h"
#include "ui/BaseView.h"

class PrivacyPopupViewModel : public BaseViewModel {
 public:
  std::string Text;  // with links to what the game's partners say about privacy
  void OnViewShowing() override;
  static void OpenLink(const std::string& name);  // in the browser
};

// What the game does with the player's data, in the makers' latest words.
class PrivacyPopupView : public UIView<PrivacyPopupViewModel>, public IPopupView, public ClickHandler {
 public:
  Ref<Button> CloseBtn, ConfirmBtn;
  Ref<::Text> Text;
  struct Fields : ViewFields<&PrivacyPopupView::CloseBtn, &PrivacyPopupView::ConfirmBtn, &PrivacyPopupView::Text> {};

  void FinishInit() override;
  void OnPointerClick(const PointerEvent& event) override;
};
