#pragma once
#include "platform/AppleSignIn.h"
#include "platform/FacebookSignIn.h"
#include "platform/GoogleSignIn.h"

// A machine where none of the three can be had, and what each of them then says.
class NoGoogleSignIn : public GoogleSignIn {
 public:
  bool IsSupported() const override { return false; }
  void SignIn(OnAnswer onAnswer) override { onAnswer({.error = "not available on this machine"}); }
  void SignInSilently(OnAnswer onAnswer) override { SignIn(std::move(onAnswer)); }
};

class NoFacebookSignIn : public FacebookSignIn {
 public:
  bool IsSupported() const override { return false; }
  bool IsInitialized() const override { return false; }
  void Init(std::function<void()> onDone, std::function<void(bool)>) override { onDone(); }
  void ActivateApp() override {}
  bool IsLoggedIn() const override { return false; }
  void LogOut() override {}
  void LogInWithReadPermissions(const std::vector<std::string>&, OnLogin onLogin) override {
    onLogin({.error = "not available on this machine"});
  }
  void RefreshCurrentAccessToken(OnLogin onLogin) override { LogInWithReadPermissions({}, std::move(onLogin)); }
  void AskProfile(const std::string&, OnProfile onProfile) override { onProfile({}); }
};

class NoAppleSignIn : public AppleSignIn {
 public:
  bool IsSupported() const override { return false; }
  void LoginWithAppleId(const std::string&, OnCredential, OnError) override {}
  void QuickLogin(const std::string&, OnCredential, OnError) override {}
  void GetCredentialState(const std::string&, std::function<void(AppleCredentialState)>, OnError) override {}
  void Update() override {}
};
