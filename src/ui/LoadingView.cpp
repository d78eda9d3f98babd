#include "ui/LoadingView.h"

#include "engine/ui/LayoutType.h"
#include "shell/GameManager.h"
#include "ui/BindingManager.h"
#include "ui/UIViewController.h"

static const Registered<LoadingView> registered;

void LoadingViewModel::SetShowCloseButton(bool show) {
  showCloseButton_ = show;
  OnPropertyChanged<&LoadingViewModel::ShowCloseButton>();
}

void LoadingViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  currentCountingSeconds_ = 0;
  if (const auto game = GameManager::Instance()) game->AddOnGameTick(this, [this] { WaitForShowingCloseBtn(); });
}

void LoadingViewModel::WaitForShowingCloseBtn() {
  if (showCloseButton_) return;
  if (currentCountingSeconds_ >= TimeForShowingCloseBtn) SetShowCloseButton(true);
  ++currentCountingSeconds_;
}

void LoadingViewModel::OnCloseBtnClicked() { UIViewController::Instance().CloseView(this, true); }

void LoadingViewModel::Close() {
  BaseViewModel::Close();
  if (const auto game = GameManager::Instance()) game->RemoveOnGameTick(this);
}

void LoadingView::Init() {
  UIView::Init();
  Owner().MoveToLast();
}

void LoadingView::FinishInit() {
  UIView::FinishInit();
  RegisterBind(Bind<&LoadingView::CloseBtn>(this, [this] { ViewModel().OnCloseBtnClicked(); }));
  RegisterBind(ViewModel().Bind<&LoadingViewModel::ShowCloseButton>(this, [this](bool show) { CloseBtn->Owner().SetActive(show); }));
}
