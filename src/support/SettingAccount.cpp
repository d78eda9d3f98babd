#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "player/UserPreferenceService.h"
#include "player/signin/FirebaseAuthService.h"
#include "player/signin/SignInTrouble.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "support/SettingView.h"
#include "ui/PopupView.h"
#include "ui/UIBlockView.h"
#include "ui/UIViewController.h"

using enum CredentialProvider;

namespace {

std::string Words(std::string_view tag) { return GlobalNamingText::InUse()->Read(tag); }

void Tell(std::string title, std::string body, std::function<void(PopupViewModel&)> then = nullptr) {
  UIViewController::Instance().LoadView<PopupView>(
      [=](auto&, auto& popup) { popup.Init(title, body, PopupButtonInfo{Words("Okay"), then}); });
}
void TellTrouble(const std::string& message, std::function<void(PopupViewModel&)> then = nullptr) {
  Tell(Words("SignInFailed"), Format("{0}: {1}", Words("SignInProblem"), WordsForTrouble(message)), std::move(then));
}

struct Question {
  std::string title, body, yes, no;
  bool isImportant = true;
};
void Ask(const Question& question, std::function<void()> action) {
  UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) {
    const PopupButtonInfo yes{question.yes, [action](auto&) { action(); }, question.isImportant};
    popup.Init(question.title, question.body, yes, PopupButtonInfo{question.no});
  });
}

// Whoever has left the account finds the first screen, even if the settings were closed meanwhile.
void RestartSoon() {
  UIViewController::Instance().LoadView<UIBlockView>();
  GameManager::Instance()->Delay(0.5f, [] { GameManager::Instance()->Restart(); });
}

void LeaveWhenDone(NetworkStatus status) {
  if (status == NetworkStatus::SUCCESS) RestartSoon();
}

}  // namespace

std::string SettingViewModel::NameOfProvider(CredentialProvider provider) {
  if (provider == EmailPassword) return Words("EmailProvider");
  return provider == Google || provider == Facebook || provider == Apple ? FirebaseAuthService::GetProviderName(provider) : Words("Guest");
}

CredentialProvider SettingViewModel::Provider() {
  return CredentialProvider(Service<UserPreferenceService>()->GetInt(UserPreferenceTag::PrimaryLogInProvider));
}

std::string SettingViewModel::LoggedInfo() const {
  return Format(GlobalNamingText()->CurrentLoggedInFormat(), NameOfProvider(Provider()));
}

// Creating one

void SettingViewModel::SetHasEmailChecked(bool isChecked) {
  hasEmailChecked_ = isChecked;
  OnPropertyChanged<&SettingViewModel::HasEmailChecked>();
}

void SettingViewModel::CreateEmail(const std::string& email, const std::string& password) {
  if (hasEmailChecked_) return CreateAccount(EmailPassword, email, password);
  if (email.empty()) return TellTrouble(Words("AddressInvalid"));
  ShowLoadingIcon();
  const bool wasGuest = Provider() == Anonymous;
  const auto answered = [this, wasGuest](bool isFree, const std::string& provider, const std::string& message) {
    CloseLoadingIcon();
    if (isFree) return SetHasEmailChecked(true);
    if (provider.empty()) return TellTrouble(message);
    if (wasGuest && Provider() != Anonymous) return TellSuccess();  // it is her own: the answer to her first try was lost
    const std::string taken = Format(Words("AddressTaken"), NameOfProvider(FirebaseAuthService::GetProviderEnum(provider)));
    const PopupButtonInfo signIn{Words("SignInExisting"), Weakly(this, [this](auto&) { SigninExisting(); })};
    UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) {
      popup.Init(GlobalNamingText::InUse()->Read("Oops", "OOPS"), taken, PopupButtonInfo{Words("Okay")}, signIn);
    });
  };
  Service<FirebaseAuthService>()->CheckIfProviderByEmail(email, Weakly(this, answered));
}

void SettingViewModel::CreateAccount(CredentialProvider provider, const std::string& email, const std::string& password) {
  SetLoadingTimeOut(GameManager::Instance()->NetworkTimeOut, [this] { CloseLoadingIcon(); });  // an address taken meanwhile isn't answered
  ShowLoadingIcon();
  const auto answered = [this](NetworkStatus status, const auto& user, const std::string& message) {
    CloseLoadingIcon();
    if (status == NetworkStatus::SUCCESS && user) TellSuccess();
    else TellTrouble(message);
  };
  Service<FirebaseAuthService>()->CreateAccountAsync(provider, Weakly(this, answered), email, password);
}

std::function<void(PopupViewModel&)> SettingViewModel::Leaving() {
  return Weakly(this, [this](auto&) { ClosePanel(), CreateMainPage(); });
}
void SettingViewModel::TellSuccess() { Tell(Words("SignInSuccess"), Words("SignInSuccessDesc"), Leaving()); }

// Leaving it

void SettingViewModel::LogOut() {
  Ask({Words("SignOut"), Words("SignOutAsk"), Words("SignOutCap"), Words("StaySignedIn"), false}, [] {
    Service<FirebaseAuthService>()->SignOut([](bool isSignedOut) { if (isSignedOut) RestartSoon(); });
  });
}

void SettingViewModel::DeleteAccount() {
  const auto erase = [] { Service<FirebaseAuthService>()->DeleteAccount(LeaveWhenDone); };
  Ask({Words("DeleteAccountAsk"), Words("DeleteAccountDesc"), Words("DeleteAccountYes"), Words("KeepAccount")}, erase);
}
void SettingViewModel::SigninExisting() {
  const auto abandon = [] { Service<FirebaseAuthService>()->AbandonGuest(LeaveWhenDone); };
  Ask({Words("AbandonAsk"), Words("AbandonDesc"), Words("AbandonYes"), Words("KeepAccount")}, abandon);
}
