#include "ui/BaseViewModel.h"

#include "data/GlobalNamingText.h"
#include "shell/ServiceManager.h"
#include "ui/BaseView.h"
#include "ui/LoadingView.h"
#include "ui/UIViewController.h"

void BaseViewModel::Close() {
  NotifyPropertyBase::Close();
  LeaveLoadingIcon();
  if (View) View->Close([this] { OnClosed.Run(); }, false);
}

void BaseViewModel::OnViewUpdate() {
  if (isLoading_ && ++loadingTimeTick_ > loadingTimeOut_ && loadingTimeOutAction_) loadingTimeOutAction_();
}

void BaseViewModel::SetLoadingTimeOut(int timeoutSecond, std::function<void()> timeOutAction) {
  loadingTimeOut_ = timeoutSecond;
  loadingTimeOutAction_ = std::move(timeOutAction);
}

void BaseViewModel::ShowLoadingIcon(Object* parent) {
  isLoading_ = true;
  loadingTimeTick_ = 0;
  UIViewController::Instance().LoadView<LoadingView>(nullptr, nullptr, parent);
  if (const auto overlay = UIViewController::Instance().GetView<LoadingView>()) overlay->ViewModel().Waiting.push_back(this);
}

void BaseViewModel::CloseLoadingIcon() {
  UIViewController::Instance().CloseAllView<LoadingView>();
  isLoading_ = false;
}

// Nobody is left to end it when the answer comes. Others that wait keep it.
void BaseViewModel::LeaveLoadingIcon() {
  if (!std::exchange(isLoading_, false)) return;
  const auto overlay = UIViewController::Instance().GetView<LoadingView>();
  if (overlay && !overlay->ViewModel().IsAwaited()) UIViewController::Instance().CloseAllView<LoadingView>();
}

std::shared_ptr<::UserDataService> BaseViewModel::UserDataService() { return Service<::UserDataService>().Get(); }
std::shared_ptr<::LocalizationService> BaseViewModel::LocalizationService() { return Service<::LocalizationService>().Get(); }
std::shared_ptr<const ::GlobalNamingText> BaseViewModel::GlobalNamingText() { return ::GlobalNamingText::InUse(); }
