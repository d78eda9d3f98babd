#pragma once
#include <functional>
#include <memory>
#include <string>

// What an app asks of a player's Google account, and how.
struct GoogleSignInConfiguration {
  std::string WebClientId;
  bool RequestIdToken = false, RequestAuthCode = false, RequestEmail = false, UseGameSignIn = false, HidePopups = false;
};

// Lets the player prove who he is with his Google account.
class GoogleSignIn {
 public:
  enum class End { Done, Failed, Cancelled };
  struct Answer {
    End end = End::Failed;
    std::string error, email, idToken;
  };
  using OnAnswer = std::function<void(const Answer&)>;  // once, on any thread

  virtual ~GoogleSignIn() = default;
  virtual bool IsSupported() const { return true; }  // else it only fails
  std::shared_ptr<GoogleSignInConfiguration> Configuration;  // in use; none until the game brings one
  virtual void SignIn(OnAnswer onAnswer) = 0;
  virtual void SignInSilently(OnAnswer onAnswer) = 0;  // without a window
};
