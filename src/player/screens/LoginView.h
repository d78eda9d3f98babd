#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "player/signin/FirebaseAuthService.h"
#include "ui/BaseView.h"

// Does with the player's account whatever can be done with one, and tells how it went. Who is somebody else afterwards
// begins anew.
class LoginViewModel : public BaseViewModel {
 public:
  const std::string& LogMsg() const { return logMsg_; }
  std::string Info() const;  // who is signed in
  bool CanLogOut() const { return user_ && !user_->ProviderData.empty(); }

  void SignInAnonymous();
  void CreateEmail(const std::string& email, const std::string& password);
  void SignInEmail(const std::string& email, const std::string& password);
  void CreateProvider(CredentialProvider provider);
  void SignInProvider(CredentialProvider provider);
  void LogOut();
  void AskToDeleteAccount();  // in a popup
  void DeleteAccount();

  void OnViewShowing() override;

 private:
  using AuthUser = FirebaseAuthService::AuthUser;
  FirebaseAuthService::OnUser Telling(std::string success, std::string failure);
  void SetLogMsg(std::string message);
  void UpdateInfoText(const AuthUser& user);
  void PlayAs(const PlayerAccount& user);
  void Leave();

  std::string logMsg_;
  AuthUser user_;
};

class LoginView : public UIView<LoginViewModel> {
 public:
  static constexpr UILayer Layer = UILayer::Top;  // over the screen that it was opened from

  Ref<::Text> Info, Log;
  Ref<Object> AppleRow;
  Ref<InputField> Email, Password;
  Ref<Button> BtnSignInAnonymous, BtnCreateEmail, BtnSignInEmail, BtnCreateGoogle, BtnSignInGoogle, BtnCreateFacebook, BtnSignInFacebook,
      BtnCreateApple, BtnSignInApple, BtnInitApple, BtnToggleUpdateApple, BtnLogOut, BtnDeleteAccount, BtnClose;
  struct Fields : ViewFields<&LoginView::Info, &LoginView::Log, &LoginView::AppleRow, &LoginView::Email, &LoginView::Password,
                             &LoginView::BtnSignInAnonymous, &LoginView::BtnCreateEmail, &LoginView::BtnSignInEmail,
                             &LoginView::BtnCreateGoogle, &LoginView::BtnSignInGoogle, &LoginView::BtnCreateFacebook,
                             &LoginView::BtnSignInFacebook, &LoginView::BtnCreateApple, &LoginView::BtnSignInApple,
                             &LoginView::BtnInitApple, &LoginView::BtnToggleUpdateApple, &LoginView::BtnLogOut,
                             &LoginView::BtnDeleteAccount, &LoginView::BtnClose> {};

  void FinishInit() override;

 private:
  template <auto Create, auto SignIn> void BindProvider(CredentialProvider provider);
};
