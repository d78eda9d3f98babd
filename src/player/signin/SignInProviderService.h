#pragma once
#include "base/Ref.h"
#include "platform/FacebookSignIn.h"
#include "platform/GoogleSignIn.h"
#include "player/signin/ProviderStep.h"

// Asks Google and Facebook who the player is. What is done with the credential is the authentication service's business.
class SignInProviderService : public Mortal {
 public:
  SignInProviderService();

  void SignInGoogle(OnCredential callBack);
  void SignInGoogleSilently(OnCredential callBack);
  void SignInFacebook(OnCredential callBack);
  void QuickSignInFacebook(OnCredential callBack);  // with the login of an earlier run

 private:
  GoogleSignIn::OnAnswer TakeGoogleAnswer(std::string task, OnCredential callBack);
  void WithFacebook(OnCredential callBack, std::function<void(const OnCredential& callBack)> action);
  void TakeFacebookLogin(const FacebookSignIn::Login& login, const OnCredential& callBack);

  const std::shared_ptr<GoogleSignIn> google_;
  const std::shared_ptr<FacebookSignIn> facebook_;
  const std::shared_ptr<GoogleSignInConfiguration> configuration_ = std::make_shared<GoogleSignInConfiguration>();
};
