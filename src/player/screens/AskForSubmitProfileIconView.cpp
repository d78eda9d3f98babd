#include "player/screens/AskForSubmitProfileIconView.h"

#include "core/extensions/ImageExtensions.h"
#include "dressup/ProductScreens.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "player/screens/NetworkErrorPopup.h"
#include "player/screens/ProfileView.h"
#include "player/screens/RetryOnTimeOut.h"
#include "ui/UIViewController.h"

static const Registered<AskForSubmitProfileIconView> registered;

void AskForSubmitProfileIconViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  RetryOnTimeOut(*this, [this] { OnYesBtnClicked(); });
}

void AskForSubmitProfileIconViewModel::OnYesBtnClicked() {
  if (IsLoading()) return;
  ShowLoadingIcon();
  UserDataService()->ActionSubmitProfilePicture(*Tex, Weakly(this, [this](bool isAccepted) { Take(isAccepted); }));
}

void AskForSubmitProfileIconViewModel::Take(bool isAccepted) {
  CloseLoadingIcon();
  if (!isAccepted) return NetworkErrorPopup::Show();
  UIViewController::Instance().CloseView(this, true);
  if (const auto profile = UIViewController::Instance().GetView<ProfileView>()) {
    profile->RefreshPlayerIcon();
    UserDataService()->LogFirstStat("Finished_Profile_Snapshot_Tutorial");
  }
  UIViewController::Instance().CloseAllView<IDressupScreen>();
}

void AskForSubmitProfileIconViewModel::OnNoBtnClicked() { UIViewController::Instance().CloseView(this, true); }

void AskForSubmitProfileIconView::FinishInit() {
  OnTap<&AskForSubmitProfileIconView::YesBtn>([this] { ViewModel().OnYesBtnClicked(); });
  OnTap<&AskForSubmitProfileIconView::NoBtn>([this] { ViewModel().OnNoBtnClicked(); });
  Follow<&AskForSubmitProfileIconViewModel::Tex>(Image, [this] { ImageExtensions::KeepWidth(*Image); });
}
