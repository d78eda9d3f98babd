#include "player/signin/FirebaseAuthService.h"

#include "base/Format.h"
#include "platform/Platform.h"
#include "player/UserPreferenceService.h"
#include "player/signin/AppleSigninManager.h"
#include "player/signin/SignInProviderService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"

using enum CredentialProvider;

namespace {

UserPreferenceService& Preferences() { return *Service<UserPreferenceService>().Get(); }

// An account in use isn't asked for again at the next start.
void Remember(CredentialProvider provider) { Preferences().SetInt(UserPreferenceTag::PrimaryLogInProvider, int(provider)); }

void ForgetThePlayer() {
  Preferences().DeleteAll();
  Platform::Instance().Secrets->Set({});
}

}  // namespace

FirebaseAuthService::FirebaseAuthService() : auth_(Platform::Instance().Accounts) {
  auth_->StateChanged.Connect<&FirebaseAuthService::StateChanged>(this);
  StateChanged();
}

void FirebaseAuthService::StateChanged() {
  const AuthUser now = auth_->CurrentUser();
  if (User && !now) GameManager::Log("Signed out " + User->UserId);
  if (now && (!User || User->UserId != now->UserId)) GameManager::Log("Signed in " + now->UserId);
  User = now;
}

std::string FirebaseAuthService::TroubleOf(std::string_view task, const Accounts::Answer& answer) {
  if (answer.end == Accounts::End::Done) return "";
  const bool isCancelled = answer.end == Accounts::End::Cancelled;
  const std::string message = isCancelled ? Format("{0} was canceled.", task) : Format("{0} encountered an error: {1}", task, answer.error);
  LogError(message);
  return message;
}

// What an operation does when the account service has answered. The device remembers before the caller hears of it.
Accounts::OnAnswer FirebaseAuthService::Ending(std::string_view task, OnUser callBack, std::function<void()> whenDone) {
  return Weakly(this, [this, task, callBack = std::move(callBack), whenDone = std::move(whenDone)](const Accounts::Answer& answer) {
    const std::string message = TroubleOf(task, answer);
    if (!message.empty()) return callBack(NetworkStatus::FAIL, nullptr, message);
    User = auth_->CurrentUser();
    if (User) LogInfo(Format("{0}: {1}", task, User->UserId));
    if (whenDone) whenDone();
    callBack(NetworkStatus::SUCCESS, User, "");
  });
}

// Signing in

// She may have an address and not know it, when only the answer was lost.
void FirebaseAuthService::SignInAnonymouslyAsync(OnGuest callBack) {
  const auto report = [callBack = std::move(callBack)](NetworkStatus status, const AuthUser& user, const auto&) { callBack(status, user); };
  const auto remember = [this] {
    const bool isGuest = !User || User->ProviderData.empty();
    Remember(isGuest ? Anonymous : EmailPassword);
    if (!isGuest) Preferences().SetString(UserPreferenceTag::Email, User->ProviderData.front().Email);
  };
  auth_->SignInAnonymously(Ending("SignInAnonymouslyAsync", report, remember));
}

void FirebaseAuthService::SignInWithEmailAndPassword(const std::string& email, const std::string& password, OnUser callBack) {
  const AccountCredential credential{.ProviderId = "password", .Email = email, .Password = password};
  const auto remember = [credential] { Remember(EmailPassword), KeepPassword(credential); };
  auth_->SignIn(credential, Ending("SignInWithEmailAndPasswordAsync", std::move(callBack), remember));
}

void FirebaseAuthService::KeepPassword(const AccountCredential& credential) {
  Preferences().SetString(UserPreferenceTag::Email, credential.Email);
  Platform::Instance().Secrets->Set(credential.Password);
}

void FirebaseAuthService::SignInWithCredentialAsync(const AccountCredential& credential, OnUser callBack) {
  auth_->SignIn(credential, Ending("SignInWithCredentialAsync", std::move(callBack), RememberingUser(credential)));
}

// Who came in with what, for the next start.
std::function<void()> FirebaseAuthService::RememberingUser(const AccountCredential& credential) {
  return [this, credential] {
    const CredentialProvider provider = GetProviderEnum(credential.ProviderId);
    if (User) Preferences().SetString(UserPreferenceTag::UserId, User->UserId);
    Remember(provider);
    if (provider == EmailPassword) KeepPassword(credential);
  };
}

void FirebaseAuthService::AskProvider(CredentialProvider provider, OnCredential callBack) {
  if (provider == Google) Service<SignInProviderService>()->SignInGoogle(std::move(callBack));
  if (provider == Facebook) Service<SignInProviderService>()->SignInFacebook(std::move(callBack));
  if (provider == Apple) AppleSigninManager::Instance().SignInWithApple(std::move(callBack));
}

// Goes on with the credential that another service gave.
OnCredential FirebaseAuthService::SigningIn(OnUser callBack) {
  return Weakly(this, [this, callBack = std::move(callBack)](NetworkStatus status, const auto& credential, const std::string& message) {
    if (status == NetworkStatus::SUCCESS && credential) SignInWithCredentialAsync(*credential, callBack);
    else callBack(NetworkStatus::FAIL, nullptr, message);
  });
}

void FirebaseAuthService::SignInExistingAccountAsync(CredentialProvider provider, OnUser callBack, const std::string& email,
                                                     const std::string& password) {
  if (provider == EmailPassword) SignInWithEmailAndPassword(email, password, std::move(callBack));
  else AskProvider(provider, SigningIn(std::move(callBack)));
}

void FirebaseAuthService::QuickSignInAccountAsync(CredentialProvider provider, OnUser callBack) {
  if (provider == EmailPassword) {
    Platform::Instance().Secrets->Get(Weakly(this, [this, callBack](const std::optional<std::string>& password) {
      if (password) SignInWithEmailAndPassword(Preferences().GetString(UserPreferenceTag::Email), *password, callBack);
      else AskWhoIsSignedIn(callBack);
    }));
  }
  if (provider == Google) Service<SignInProviderService>()->SignInGoogleSilently(SigningIn(std::move(callBack)));
  if (provider == Facebook) Service<SignInProviderService>()->QuickSignInFacebook(SigningIn(std::move(callBack)));
  if (provider == Apple) QuickSignInWithApple(std::move(callBack));
}

// Nobody but the player whom the server still has signed in here.
void FirebaseAuthService::AskWhoIsSignedIn(OnUser callBack) {
  auth_->Reload(Ending("ReloadAsync", [callBack = std::move(callBack)](NetworkStatus, const AuthUser& user, const std::string& message) {
    const bool isSame = user && user->UserId == Preferences().GetString(UserPreferenceTag::UserId);
    if (isSame) callBack(NetworkStatus::SUCCESS, user, "");
    else callBack(NetworkStatus::FAIL, nullptr, message.empty() ? "This machine doesn't keep your password." : message);
  }));
}

// Who is still authorized and signed in needs no new credential.
void FirebaseAuthService::QuickSignInWithApple(OnUser callBack) {
  const auto answered = [this, callBack](NetworkStatus status, const auto& credential, const std::string&) {
    if (status == NetworkStatus::SUCCESS && credential) return SignInWithCredentialAsync(*credential, callBack);
    if (status == NetworkStatus::SUCCESS && auth_->CurrentUser()) return auth_->Reload(Ending("ReloadAsync", callBack));
    AppleSigninManager::Instance().QuickSignInWithApple(SigningIn(callBack), true);
  };
  AppleSigninManager::Instance().QuickSignInWithApple(Weakly(this, answered), false);
}

// A forgotten password

Accounts::OnAnswer FirebaseAuthService::Telling(std::string_view task, OnDone callBack) {
  return [task, callBack = std::move(callBack)](const Accounts::Answer& answer) {
    const std::string message = TroubleOf(task, answer);
    callBack(message.empty() ? NetworkStatus::SUCCESS : NetworkStatus::FAIL, message);
  };
}

void FirebaseAuthService::ResetEmailPassword(const std::string& email, OnDone callBack) {
  auth_->SendPasswordReset(email, Telling("SendPasswordResetEmailAsync", std::move(callBack)));
}
void FirebaseAuthService::TakeNewPassword(const std::string& email, const std::string& code, const std::string& password, OnDone callBack) {
  auth_->ResetPassword(email, code, password, Telling("ConfirmPasswordResetAsync", std::move(callBack)));
}

// Leaving

void FirebaseAuthService::SignOut(const std::function<void(bool)>& callBack) {
  if (!User || User->ProviderData.empty()) return callBack(false);
  Forget();
  callBack(true);
}

void FirebaseAuthService::Forget() {
  auth_->SignOut();
  ForgetThePlayer();
}

void FirebaseAuthService::DeleteAccount(std::function<void(NetworkStatus)> callBack) {
  if (!auth_->CurrentUser()) return callBack(NetworkStatus::FAIL);
  const auto report = [callBack = std::move(callBack)](NetworkStatus status, const auto&, const auto&) { callBack(status); };
  auth_->Delete(Ending("DeleteAsync", report, ForgetThePlayer));
}

// Providers

bool FirebaseAuthService::IsOffered(CredentialProvider provider) {
  const Platform& platform = Platform::Instance();
  if (provider == Google) return platform.Google->IsSupported();
  if (provider == Facebook) return platform.Facebook->IsSupported();
  return provider != Apple || platform.Apple->IsSupported();
}

std::string FirebaseAuthService::GetProviderName(CredentialProvider provider) {
  if (provider == EmailPassword) return "Email Address";
  return provider == Google || provider == Facebook || provider == Apple ? std::string(NameOf(provider)) : "Guest";
}

CredentialProvider FirebaseAuthService::GetProviderEnum(std::string_view providerId) {
  constexpr std::pair<std::string_view, CredentialProvider> Words[] = {
      {"password", EmailPassword}, {"google", Google}, {"facebook", Facebook}, {"apple", Apple}};
  for (const auto& [word, provider] : Words)
    if (providerId.find(word) != std::string_view::npos) return provider;
  return Anonymous;
}
