#pragma once
#include "engine/ui/Button.h"
#include "ui/BaseView.h"

// Counts how long the player has been waiting.
class LoadingViewModel : public BaseViewModel {
 public:
  int TimeForShowingCloseBtn = 15;

  bool ShowCloseButton() const { return showCloseButton_; }
  void SetShowCloseButton(bool show);
  void OnCloseBtnClicked();

  void OnViewShowing() override;
  void Close() override;

 private:
  void WaitForShowingCloseBtn();
  bool showCloseButton_ = false;
  int currentCountingSeconds_ = 0;
};

// Lies over all screens while one of them waits for the server. After a while the player may close it.
class LoadingView : public UIView<LoadingViewModel> {
 public:
  Ref<Button> CloseBtn;
  struct Fields : JoinedFields<BaseView::Fields, FieldList<&LoadingView::CloseBtn>> {};

  void Init() override;
  void FinishInit() override;
};
