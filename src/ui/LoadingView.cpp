#include "ui/LoadingView.h"

#include "engine/ui/LayoutType.h"
#include "shell/GameManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<LoadingView> registered;
static const Sample<LoadingView> sample([](auto& view) { view.ViewModel().SetShowCloseButton(true); });

void LoadingViewModel::SetShowCloseButton(bool show) {
  showCloseButton_ = show;
  OnPropertyChanged<&LoadingViewModel::ShowCloseButton>();
}

void LoadingViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  currentCountingSeconds_ = 0;
  if (const auto game = GameManager::Instance()) game->AddOnGameTick<&LoadingViewModel::WaitForShowingCloseBtn>(this);
}

void LoadingViewModel::WaitForShowingCloseBtn() {
  if (showCloseButton_) return;
  if (currentCountingSeconds_ >= TimeForShowingCloseBtn) SetShowCloseButton(true);
  ++currentCountingSeconds_;
}

void LoadingViewModel::OnCloseBtnClicked() {
  UIViewController::Instance().CloseView(this, true);
  OnGivenUp.Run();
}

void LoadingView::Init() { Owner().MoveToLast(); }

void LoadingView::FinishInit() {
  OnTap<&LoadingView::CloseBtn>([this] { ViewModel().OnCloseBtnClicked(); });
  Follow<&LoadingViewModel::ShowCloseButton>(ActiveOf(CloseBtn));
}
