#include "player/screens/LoginView.h"

#include "base/Format.h"
#include "engine/ui/LayoutType.h"
#include "platform/Platform.h"
#include "player/UserPreferenceService.h"
#include "player/signin/AppleSigninManager.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

static const Registered<LoginView> registered;

using enum CredentialProvider;

void LoginViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  user_ = Service<FirebaseAuthService>()->User;
}

void LoginViewModel::SetLogMsg(std::string message) {
  logMsg_ = std::move(message);
  OnPropertyChanged<&LoginViewModel::LogMsg>();
}

void LoginViewModel::UpdateInfoText(const AuthUser& user) {
  user_ = user;
  OnPropertyChanged<&LoginViewModel::Info>();
  OnPropertyChanged<&LoginViewModel::CanLogOut>();
}

std::string LoginViewModel::Info() const {
  const LinkedProvider first = user_ && !user_->ProviderData.empty() ? user_->ProviderData.front() : LinkedProvider();
  const std::string id = user_ ? user_->UserId : "";
  return Format("Logged in As: {0} // Provider: {1} // UserId: {2} // Data: {3}", first.Email, first.ProviderId, id, "");
}

// Another player's game begins anew.
void LoginViewModel::PlayAs(const PlayerAccount& user) {
  const auto preferences = Service<UserPreferenceService>().Get();
  if (preferences->GetString(UserPreferenceTag::UserId) == user.UserId) return;
  preferences->SetString(UserPreferenceTag::UserId, user.UserId);
  GameManager::Instance()->Restart();
}

FirebaseAuthService::OnUser LoginViewModel::Telling(std::string success, std::string failure) {
  return Weakly(this, [=, this](NetworkStatus status, const AuthUser& user, const std::string&) {
    if (status != NetworkStatus::SUCCESS || !user) return SetLogMsg(failure);
    UpdateInfoText(user);
    SetLogMsg(success);
    PlayAs(*user);
  });
}

void LoginViewModel::SignInAnonymous() {
  Service<FirebaseAuthService>()->SignInAnonymouslyAsync(Weakly(this, [this](NetworkStatus status, const AuthUser& user) {
    const bool isOld = user && Service<UserPreferenceService>()->GetString(UserPreferenceTag::UserId) == user->UserId;
    Telling(Format("SignInAnonymous as {0} user successful", isOld ? "Old" : "New"), "SignInAnonymous failed")(status, user, "");
  }));
}
void LoginViewModel::CreateEmail(const std::string& email, const std::string& password) {
  Service<FirebaseAuthService>()->CreateAccountAsync(EmailPassword, Telling("CreateEmail success", "CreateEmail failed"), email, password);
}
void LoginViewModel::SignInEmail(const std::string& email, const std::string& password) {
  const auto tell = Telling("SignInEmail success", "SignInEmail failed");
  Service<FirebaseAuthService>()->SignInExistingAccountAsync(EmailPassword, tell, email, password);
}
void LoginViewModel::CreateProvider(CredentialProvider provider) {
  const std::string name(NameOf(provider));
  const auto tell = Telling("CreateProvider success: " + name, "CreateProvider failed: " + name);
  Service<FirebaseAuthService>()->CreateAccountAsync(provider, tell);
}
void LoginViewModel::SignInProvider(CredentialProvider provider) {
  const std::string name(NameOf(provider));
  const auto tell = Telling("SignInProvider success: " + name, "SignInProvider failed: " + name);
  Service<FirebaseAuthService>()->SignInExistingAccountAsync(provider, tell);
}

void LoginViewModel::LogOut() {
  Service<FirebaseAuthService>()->SignOut([this](bool isSignedOut) {
    SetLogMsg(isSignedOut ? "Logged Out success" : "Logged Out cancelled");
    if (isSignedOut) Leave();
  });
}

void LoginViewModel::AskToDeleteAccount() {
  const auto erase = Weakly(this, [this](auto&) { DeleteAccount(); });
  UIViewController::Instance().LoadView<PopupView>([erase](auto&, auto& popup) {
    popup.Init("Delete the account?", "Nobody can open it again afterwards, you neither.", PopupButtonInfo{"Delete", erase, true},
               PopupButtonInfo{"Keep it"});
  });
}

void LoginViewModel::DeleteAccount() {
  Service<FirebaseAuthService>()->DeleteAccount(Weakly(this, [this](NetworkStatus status) {
    const bool isDeleted = status == NetworkStatus::SUCCESS;
    SetLogMsg(isDeleted ? "DeleteAccount success" : "DeleteAccount failed");
    if (isDeleted) Leave();
  }));
}

void LoginViewModel::Leave() {
  UpdateInfoText(nullptr);
  GameManager::Instance()->Restart();
}

void LoginView::FinishInit() {
  LoginViewModel& model = ViewModel();
  Follow<&LoginViewModel::Info>(Info);
  Follow<&LoginViewModel::LogMsg>(Log);
  Follow<&LoginViewModel::CanLogOut>(InteractableOf(BtnLogOut));
  OnTap<&LoginView::BtnSignInAnonymous>([&] { model.SignInAnonymous(); });
  OnTap<&LoginView::BtnCreateEmail>([&, this] { model.CreateEmail(Email->Value(), Password->Value()); });
  OnTap<&LoginView::BtnSignInEmail>([&, this] { model.SignInEmail(Email->Value(), Password->Value()); });
  BindProvider<&LoginView::BtnCreateGoogle, &LoginView::BtnSignInGoogle>(Google);
  BindProvider<&LoginView::BtnCreateFacebook, &LoginView::BtnSignInFacebook>(Facebook);
  BindProvider<&LoginView::BtnCreateApple, &LoginView::BtnSignInApple>(Apple);
  AppleRow->SetActive(Platform::Instance().Apple->IsSupported());
  OnTap<&LoginView::BtnInitApple>([] { AppleSigninManager::Instance().InitAppleAuth(); });
  OnTap<&LoginView::BtnToggleUpdateApple>([] { AppleSigninManager::Instance().ToggleUpdate(); });
  OnTap<&LoginView::BtnLogOut>([&] { model.LogOut(); });
  OnTap<&LoginView::BtnDeleteAccount>([&] { model.AskToDeleteAccount(); });
  OnTap<&LoginView::BtnClose>([&] { UIViewController::Instance().CloseView(&model); });
}

template <auto Create, auto SignIn>
void LoginView::BindProvider(CredentialProvider provider) {
  OnTap<Create>([this, provider] { ViewModel().CreateProvider(provider); });
  OnTap<SignIn>([this, provider] { ViewModel().SignInProvider(provider); });
}
