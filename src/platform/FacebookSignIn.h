#pragma once
#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"

// Lets the player prove who he is with his Facebook account. Callbacks come once, on any thread.
class FacebookSignIn {
 public:
  struct Login { std::string error, userId, accessToken; };
  using OnLogin = std::function<void(const Login&)>;
  using OnProfile = std::function<void(const OrderedMap<std::string, std::string>& profile)>;

  virtual ~FacebookSignIn() = default;
  virtual bool IsSupported() const { return true; }  // else it only fails
  virtual bool IsInitialized() const = 0;
  // Ends in onDone whether it succeeded or not. From then on onHide tells when its window covers the game, and when it doesn't.
  virtual void Init(std::function<void()> onDone, std::function<void(bool isGameShown)> onHide) = 0;
  virtual void ActivateApp() = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual void LogOut() = 0;
  virtual void LogInWithReadPermissions(const std::vector<std::string>& permissions, OnLogin onLogin) = 0;
  virtual void RefreshCurrentAccessToken(OnLogin onLogin) = 0;
  virtual void AskProfile(const std::string& query, OnProfile onProfile) = 0;
};
