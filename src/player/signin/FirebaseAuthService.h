#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/Accounts.h"
#include "player/signin/CredentialProvider.h"
#include "player/signin/ProviderStep.h"

// Signs players in and out, as guests or with an account, links further ways in to an account, and remembers on the device
// how the player came in, so that the next start can do it without asking. Every operation answers once, on the main thread.
class FirebaseAuthService : public Mortal {
 public:
  using AuthUser = std::shared_ptr<const PlayerAccount>;
  using OnGuest = std::function<void(NetworkStatus status, const AuthUser& user)>;
  // A sign-in has succeeded when the status says so and there is a user.
  using OnUser = std::function<void(NetworkStatus status, const AuthUser& user, const std::string& message)>;

  FirebaseAuthService();

  AuthUser User;              // signed in now, or none
  std::string ProviderEmail;  // that another service told last
  void UpdateProviderEmail(std::string email) { ProviderEmail = std::move(email); }

  void SignInAnonymouslyAsync(OnGuest callBack);
  void SignInExistingAccountAsync(CredentialProvider provider, OnUser callBack, const std::string& email = "", const std::string& password = "");
  // Without asking the player. Where the device keeps no password, she goes on as long as the server has her signed in here.
  void QuickSignInAccountAsync(CredentialProvider provider, OnUser callBack);

  // Links a way in to who is signed in. An address that is taken is told in a popup, and the callback isn't called.
  void CreateAccountAsync(CredentialProvider provider, OnUser callBack, const std::string& email = "", const std::string& password = "");
  void CheckIfProviderByEmail(const std::string& email, std::function<void(bool isFree, const std::string& provider, const std::string& message)> callBack);

  // For who has forgotten the password: a letter with a code, and a new password for who has it.
  using OnDone = std::function<void(NetworkStatus status, const std::string& message)>;
  void ResetEmailPassword(const std::string& email, OnDone callBack);
  void TakeNewPassword(const std::string& email, const std::string& code, const std::string& password, OnDone callBack);

  // Both forget what the device knows about the player. A guest can't sign out: there would be no way back.
  void SignOut(const std::function<void(bool isSignedOut)>& callBack);
  void DeleteAccount(std::function<void(NetworkStatus status)> callBack);
  void AbandonGuest(std::function<void(NetworkStatus status)> callBack);  // but not whoever has an address and doesn't know it
  void Forget();  // whoever comes next is somebody new; the account stays as it is, and closed

  static bool IsOffered(CredentialProvider provider);  // by this build, on this device
  static std::string GetProviderName(CredentialProvider provider);  // as the player reads it
  static CredentialProvider GetProviderEnum(std::string_view providerId);

 private:
  using OnProvider = std::function<void(NetworkStatus status, const std::string& providerId, const std::string& message)>;
  using OnAnswer = Accounts::OnAnswer;

  void StateChanged();
  static std::string TroubleOf(std::string_view task, const Accounts::Answer& answer);  // into the log, too; empty when all went well
  void SignInWithEmailAndPassword(const std::string& email, const std::string& password, OnUser callBack);
  static void KeepPassword(const AccountCredential& credential);  // for the next start
  void SignInWithCredentialAsync(const AccountCredential& credential, OnUser callBack);
  void LinkWithCredentialAsync(const AccountCredential& credential, OnUser callBack);
  void LinkEmail(const std::string& email, const std::string& password, OnUser callBack);
  void LinkProvider(const AccountCredential& credential, OnUser callBack);
  void CheckIfProviderByEmailAsync(const std::string& email, OnProvider callBack);
  static OnAnswer Telling(std::string_view task, OnDone callBack);
  OnAnswer Ending(std::string_view task, OnUser callBack, std::function<void()> whenDone = nullptr);
  std::function<void()> RememberingUser(const AccountCredential& credential);
  void AskProvider(CredentialProvider provider, OnCredential callBack);
  OnCredential SigningIn(OnUser callBack);
  void QuickSignInWithApple(OnUser callBack);
  void AskWhoIsSignedIn(OnUser callBack);
  void LookForLostAddress(std::function<void(std::optional<bool> isHers)> then);  // none when the server doesn't say

  const std::shared_ptr<Accounts> auth_;
};
