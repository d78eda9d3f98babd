#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RawImage.h"
#include "player/signin/FirebaseAuthService.h"
#include "ui/BaseView.h"

// Finds out who plays. Who has played on this device before is signed in without being asked; everybody else enters as a
// guest or with an account.
class NewGameViewModel : public BaseViewModel {
 public:
  std::string LoadingImagePath;
  bool HasEnterGame = false;  // a returning player is being signed in

  bool ShowMainPage() const { return page_ == Page::Main; }
  bool ShowLoginMenu() const { return page_ == Page::Login; }
  void OpenMainPage() { Open(Page::Main); }
  void OpenLoginMenu() { Open(Page::Login); }

  bool CheckIfNewUser() const;  // nobody has played on this device
  void SignInAnonymous();
  void SignInProvider(CredentialProvider provider, const std::string& email = "", const std::string& password = "",
                      const std::string& trouble = "");  // what to tell if she doesn't get in
  void SendLetter(const std::string& email);  // to who has forgotten the password
  bool HasLetter() const { return hasLetter_; }
  void TakeNewPassword(const std::string& email, const std::string& code, const std::string& password);  // and enters with it
  void OpenTerms();

  void OnViewShowing() override;
  void OnViewShowed() override;

 private:
  enum class Page { None, Main, Login };
  void Open(Page page);
  void OriginalSignIn();
  void QuickSignInAnonymous();
  void QuickSignInProvider(CredentialProvider provider);
  void OfferToBeginAnew();
  void HandOver(const std::string& id);

  Page page_ = Page::None;
  bool hasLetter_ = false;
};

class NewGameView : public UIView<NewGameViewModel> {
 public:
  Ref<RawImage> LoadingImage;
  Ref<Object> MainPage, LoginMenu, Or;  // Or: between the password and other ways in
  Ref<InputField> Email, Code, Password;
  Ref<Button> BtnTerms, BtnGoLogin, BtnReturnMain, BtnForgotPassword;
  Ref<Button> BtnSignInAnonymous, BtnSignInEmail, BtnSignInGoogle, BtnSignInFacebook, BtnSignInApple;
  struct Fields : ViewFields<&NewGameView::LoadingImage, &NewGameView::MainPage, &NewGameView::LoginMenu, &NewGameView::Or,
                             &NewGameView::Email, &NewGameView::Code, &NewGameView::Password, &NewGameView::BtnTerms,
                             &NewGameView::BtnGoLogin, &NewGameView::BtnReturnMain, &NewGameView::BtnForgotPassword,
                             &NewGameView::BtnSignInAnonymous, &NewGameView::BtnSignInEmail, &NewGameView::BtnSignInGoogle,
                             &NewGameView::BtnSignInFacebook, &NewGameView::BtnSignInApple> {};

  void FinishInit() override;

 private:
  void BindButtons();
};
