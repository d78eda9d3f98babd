#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "rewards/CurrencyType.h"
#include "ui/BaseView.h"

// An amount of one currency that the player has just earned. It closes by itself after a moment.
class BasicRewardPopupViewModel : public BaseViewModel {
 public:
  static constexpr float SecondsToClose = 2.5f;

  ::CurrencyType CurrencyType = ::CurrencyType::CURRENCY_NONE;
  int Amount = 0;
  std::string SavedIn;  // where it has gone, if not into the purse
  ::Tween Tween;  // counts the amount up
  const std::string& CurrencySpriteName() const { return currencySpriteName_; }

  void Init(::CurrencyType type, int amount);
  void OnCloseBtnClicked();

 private:
  void CloseOnce();

  std::string currencySpriteName_;
  bool waitForClose_ = false;
};

class BasicRewardPopupView : public UIView<BasicRewardPopupViewModel>, public IPopupView {
 public:
  Ref<Image> CurrencyIcon;
  Ref<::Text> Title, Message;
  Ref<Button> CloseBtn;
  struct Fields : ViewFields<&BasicRewardPopupView::CurrencyIcon, &BasicRewardPopupView::Title, &BasicRewardPopupView::Message,
                             &BasicRewardPopupView::CloseBtn> {};

  void Init() override;
  void FinishInit() override;
};
