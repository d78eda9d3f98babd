#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "messages/PlayerAccount.h"

// Proves who a player is: with a password, or with what another service has made out to him.
struct AccountCredential {
  std::string ProviderId;  // "password", "google.com", "facebook.com", "apple.com"
  std::string Email, Password;
  std::string Token, Nonce, AuthorizationCode;
};

// Keeps the players' accounts. One player is signed in on this device or none, and stays so over restarts of the program.
class Accounts {
 public:
  enum class End { Done, Failed, Cancelled };
  struct Answer {
    End end = End::Done;
    std::string error;
    std::vector<std::string> providers;  // of an address that was asked for
  };
  using OnAnswer = std::function<void(const Answer&)>;  // once, on the main thread, never inside the call

  virtual ~Accounts() = default;
  Signal<> StateChanged;
  virtual std::shared_ptr<const PlayerAccount> CurrentUser() const = 0;  // none when nobody is signed in

  virtual void SignInAnonymously(OnAnswer onAnswer) = 0;  // a guest who is signed in stays the same one
  virtual void SignIn(const AccountCredential& credential, OnAnswer onAnswer) = 0;
  virtual void Link(const AccountCredential& credential, OnAnswer onAnswer) = 0;  // a further way in for who is signed in
  virtual void FetchProviders(const std::string& email, OnAnswer onAnswer) = 0;
  // A letter with a code goes to who has forgotten the password; with it she takes a new one.
  virtual void SendPasswordReset(const std::string& email, OnAnswer onAnswer) = 0;
  virtual void ResetPassword(const std::string& email, const std::string& code, const std::string& password, OnAnswer onAnswer) = 0;
  virtual void Reload(OnAnswer onAnswer) = 0;
  virtual void Delete(OnAnswer onAnswer) = 0;
  virtual void SignOut() = 0;  // at once
};
