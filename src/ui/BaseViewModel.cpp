#include "ui/BaseViewModel.h"

#include "data/AppDataService.h"
#include "data/PopupTag.h"
#include "data/db/Popup.h"
#include "ui/PopupView.h"

#include "data/GlobalNamingText.h"
#include "shell/ServiceManager.h"
#include "ui/BaseView.h"
#include "ui/LoadingView.h"
#include "ui/UIViewController.h"

void BaseViewModel::Close() {
  NotifyPropertyBase::Close();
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
  UIViewController::Instance().LoadView<LoadingView, LoadingViewModel>(nullptr, nullptr, parent);
}

void BaseViewModel::CloseLoadingIcon() {
  UIViewController::Instance().CloseAllView<LoadingView>();
  isLoading_ = false;
}

std::shared_ptr<::UserDataService> BaseViewModel::UserDataService() { return Service<::UserDataService>().Get(); }
std::shared_ptr<::LocalizationService> BaseViewModel::LocalizationService() { return Service<::LocalizationService>().Get(); }
std::shared_ptr<const ::GlobalNamingText> BaseViewModel::GlobalNamingText() { return ::GlobalNamingText::InUse(); }

void BaseViewModel::ShowIAPFailPopup() {
  const auto catalogue = Service<AppDataService>().Get();
  const auto row = catalogue ? catalogue->GetPopup(PopupTag::PopupPurchaseFailed) : nullptr;
  if (!row) return;
  UIViewController::Instance().LoadView<PopupView, PopupViewModel>(
      [row](auto&, auto& popup) { popup.Init(row->Title(), row->Text(), PopupButtonInfo{row->ButtonText()}); });
}
