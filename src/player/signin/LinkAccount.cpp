#include "base/Format.h"
#include "base/Log.h"
#include "base/Utf8.h"
#include "data/GlobalNamingText.h"
#include "player/UserPreferenceService.h"
#include "player/signin/FirebaseAuthService.h"
#include "shell/ServiceManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

namespace {

constexpr std::size_t ShortestPassword = 6;

// In UTF-16 units, as the account service counts.
std::size_t LengthOf(const std::string& password) {
  std::size_t length = 0;
  for (const char32_t letter : ToLetters(password)) length += letter > 0xFFFF ? 2 : 1;
  return length;
}

bool HasAccount() {
  return Service<UserPreferenceService>()->GetInt(UserPreferenceTag::PrimaryLogInProvider) != int(CredentialProvider::Anonymous);
}

void TellThatAddressIsTaken(const std::string& provider) {
  UIViewController::Instance().LoadView<PopupView>([provider](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    constexpr auto taken = "Seems your email address has already linked to {0}. You may want to sign in to this existing account.";
    popup.Init(texts->Read("Oops", "OOPS"), Format(texts->Read("AddressTaken", taken), provider),
               PopupButtonInfo{texts->Read("Okay", "OK")});
  });
}

}  // namespace

void FirebaseAuthService::CreateAccountAsync(CredentialProvider provider, OnUser callBack, const std::string& email,
                                             const std::string& password) {
  LogInfo("Create Account Async");
  if (provider == CredentialProvider::EmailPassword) return LinkEmail(email, password, std::move(callBack));
  const auto answered = [this, callBack = std::move(callBack)](NetworkStatus status, const auto& credential, const std::string& message) {
    if (status == NetworkStatus::SUCCESS && credential) LinkProvider(*credential, callBack);
    else callBack(NetworkStatus::FAIL, nullptr, message);
  };
  AskProvider(provider, Weakly(this, answered));
}

void FirebaseAuthService::LinkEmail(const std::string& email, const std::string& password, OnUser callBack) {
  const bool wasGuest = !HasAccount();
  CheckIfProviderByEmailAsync(email, [=, this](NetworkStatus status, const std::string& provider, const std::string& message) {
    if (status != NetworkStatus::SUCCESS) return callBack(NetworkStatus::FAIL, nullptr, message);
    if (wasGuest && HasAccount()) return callBack(NetworkStatus::SUCCESS, User, "");
    if (!provider.empty()) return TellThatAddressIsTaken(provider);
    if (LengthOf(password) < ShortestPassword) {
      const char* tooShort = "Your password should have at least 6 characters!";
      LogInfo(tooShort);
      return callBack(NetworkStatus::FAIL, nullptr, tooShort);
    }
    const AccountCredential credential{.ProviderId = "password", .Email = email, .Password = password};
    if (!HasAccount()) KeepPassword(credential);  // the answer may be lost
    LinkWithCredentialAsync(credential, callBack);
  });
}

void FirebaseAuthService::LinkProvider(const AccountCredential& credential, OnUser callBack) {
  CheckIfProviderByEmailAsync(ProviderEmail, [=, this](NetworkStatus status, const std::string& provider, const std::string& message) {
    if (status != NetworkStatus::SUCCESS) return callBack(NetworkStatus::FAIL, nullptr, message);
    if (provider.empty()) return LinkWithCredentialAsync(credential, callBack);
    const std::string taken = Format("Account {0} exists at: {1}", ProviderEmail, provider);
    LogInfo(taken);
    callBack(NetworkStatus::SUCCESS, nullptr, taken);
  });
}

void FirebaseAuthService::LinkWithCredentialAsync(const AccountCredential& credential, OnUser callBack) {
  if (!auth_->CurrentUser()) return callBack(NetworkStatus::FAIL, nullptr, "");
  const auto answered = [this, callBack = std::move(callBack)](NetworkStatus status, const AuthUser& user, const std::string& message) {
    if (status == NetworkStatus::SUCCESS) return callBack(status, user, message);
    LookForLostAddress([=, this](std::optional<bool> isHers) {
      if (isHers.value_or(false)) callBack(NetworkStatus::SUCCESS, User, "");
      else callBack(status, user, message);
    });
  };
  auth_->Link(credential, Ending("LinkWithCredentialAsync", answered, RememberingUser(credential)));
}

// The server may have taken the address that a guest gave, and only its answer was lost. Whoever gave none isn't asked for.
void FirebaseAuthService::LookForLostAddress(std::function<void(std::optional<bool> isHers)> then) {
  const AuthUser known = auth_->CurrentUser();
  if (!known || HasAccount() || Service<UserPreferenceService>()->GetString(UserPreferenceTag::Email).empty()) return then(false);
  auth_->Reload(Weakly(this, [this, known, then = std::move(then)](const Accounts::Answer& answer) {
    if (answer.end != Accounts::End::Done) return then(std::nullopt);
    User = auth_->CurrentUser();
    const bool isHers = User && User->UserId == known->UserId && !User->ProviderData.empty();
    if (isHers) Service<UserPreferenceService>()->SetInt(UserPreferenceTag::PrimaryLogInProvider, int(CredentialProvider::EmailPassword));
    then(isHers);
  }));
}

void FirebaseAuthService::AbandonGuest(std::function<void(NetworkStatus)> callBack) {
  LookForLostAddress([this, callBack = std::move(callBack)](std::optional<bool> isHers) {
    if (!isHers) return callBack(NetworkStatus::FAIL);
    if (*isHers || HasAccount()) SignOut([&](bool isOut) { callBack(isOut ? NetworkStatus::SUCCESS : NetworkStatus::FAIL); });
    else DeleteAccount(callBack);
  });
}

void FirebaseAuthService::CheckIfProviderByEmail(const std::string& email,
                                                 std::function<void(bool, const std::string&, const std::string&)> callBack) {
  const auto answered = [callBack = std::move(callBack)](NetworkStatus status, const std::string& provider, const std::string& message) {
    callBack(status == NetworkStatus::SUCCESS && provider.empty(), provider, message);
  };
  CheckIfProviderByEmailAsync(email, answered);
}

// An account without an address counts as free.
void FirebaseAuthService::CheckIfProviderByEmailAsync(const std::string& email, OnProvider callBack) {
  if (email.empty()) return callBack(NetworkStatus::SUCCESS, "", "");
  auth_->FetchProviders(email, Weakly(this, [this, callBack = std::move(callBack)](const Accounts::Answer& answer) {
    const std::string message = TroubleOf("FetchProvidersForEmailAsync", answer);
    if (!message.empty()) return callBack(NetworkStatus::FAIL, "", message);
    const std::string provider = answer.providers.empty() ? "" : answer.providers.front();
    LookForLostAddress([=](auto) { callBack(NetworkStatus::SUCCESS, provider, ""); });
  }));
}
