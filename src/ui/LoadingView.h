#pragma once
#include <algorithm>

#include "engine/ui/Button.h"
#include "ui/BaseView.h"

// Counts how long the player has been waiting.
class LoadingViewModel : public BaseViewModel {
 public:
  int TimeForShowingCloseBtn = 15;
  std::vector<Ref<BaseViewModel>> Waiting;  // whoever has asked for it
  bool IsAwaited() const { return std::ranges::any_of(Waiting, [](const auto& one) { return one && one->IsLoading(); }); }

  Chain<> OnGivenUp;  // by the player, who closes it

  bool ShowCloseButton() const { return showCloseButton_; }
  void SetShowCloseButton(bool show);
  void OnCloseBtnClicked();

  void OnViewShowing() override;

 private:
  void WaitForShowingCloseBtn();
  bool showCloseButton_ = false;
  int currentCountingSeconds_ = 0;
};

// Lies over all screens while one of them waits for the server. After a while the player may close it.
class LoadingView : public UIView<LoadingViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;

  Ref<Button> CloseBtn;
  struct Fields : ViewFields<&LoadingView::CloseBtn> {};

  void Init() override;
  void FinishInit() override;
};
