#pragma once
#include "engine/scene/Component.h"
#include "platform/AppleSignIn.h"
#include "player/signin/ProviderStep.h"

// Asks Apple who the player is. Each login carries a fresh nonce, so that nobody can use the answer a second time. Where
// Apple can't be asked, every question fails.
class AppleSigninManager : public Component {
 public:
  static AppleSigninManager& Instance();  // made at the first question

  void SignInWithApple(OnCredential callBack) { Login(&AppleSignIn::LoginWithAppleId, std::move(callBack)); }
  // Without a window. A player of an earlier run who is still authorized succeeds without a credential, unless it is forced.
  void QuickSignInWithApple(OnCredential callBack, bool forceLogin);

  void InitAppleAuth();  // once it is supported
  bool CheckAppleAuthManagerExist() const { return appleAuthManager_ != nullptr; }
  void ToggleUpdate() { toUpdate_ = !toUpdate_; }  // whether answers that have come are taken

  static std::string GenerateRandomString(int length);
  static std::string GenerateSHA256NonceFromRawNonce(std::string_view rawNonce);  // in hexadecimal digits

  void OnCreated() override;
  void OnFrame() override;

 private:
  using Question = void (AppleSignIn::*)(const std::string& nonce, AppleSignIn::OnCredential, AppleSignIn::OnError);
  void Login(Question question, OnCredential callBack);
  void GetCredentialState(const std::string& user, OnCredential callBack);
  static AppleSignIn::OnError Failing(std::string what, OnCredential callBack);

  bool toUpdate_ = true;
  std::shared_ptr<AppleSignIn> appleAuthManager_;  // none where it isn't supported
};
