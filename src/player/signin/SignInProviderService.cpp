#include "player/signin/SignInProviderService.h"

#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "platform/Platform.h"
#include "player/signin/FirebaseAuthService.h"
#include "shell/BuildManager.h"
#include "shell/ServiceManager.h"

namespace {

void Fail(const OnCredential& callBack, const std::string& message) {
  LogError(message);
  callBack(NetworkStatus::FAIL, std::nullopt, message);
}

// Whatever thread the answer comes on, the rest is done on the main one.
template <class Answer, class Take>
auto OnMainThread(Take take) {
  return [take](const Answer& answer) { MainThread::Post([take, answer]() mutable { take(answer); }); };
}

// While the window covers the game, its time stands still.
void OnHideEngine(bool isGameShown) {
  MainThread::Post([isGameShown] { Engine::Instance().Time.scale = isGameShown ? 1 : 0; });
}

}  // namespace

SignInProviderService::SignInProviderService() : google_(Platform::Instance().Google), facebook_(Platform::Instance().Facebook) {
  *configuration_ = {.WebClientId = BuildManager::Info().GoogleWebClientId, .RequestIdToken = true, .RequestAuthCode = true};
}

// Google

void SignInProviderService::SignInGoogle(OnCredential callBack) {
  if (!google_->Configuration) {
    google_->Configuration = configuration_;
    configuration_->UseGameSignIn = false;
    configuration_->RequestEmail = configuration_->RequestIdToken = true;
  }
  google_->SignIn(TakeGoogleAnswer("GoogleSignIn", std::move(callBack)));
}

void SignInProviderService::SignInGoogleSilently(OnCredential callBack) {
  google_->Configuration = configuration_;
  configuration_->UseGameSignIn = false;
  configuration_->RequestEmail = configuration_->RequestIdToken = configuration_->HidePopups = true;
  google_->SignInSilently(TakeGoogleAnswer("GoogleSignInSilently", std::move(callBack)));
}

GoogleSignIn::OnAnswer SignInProviderService::TakeGoogleAnswer(std::string task, OnCredential callBack) {
  return OnMainThread<GoogleSignIn::Answer>([task, callBack](const GoogleSignIn::Answer& answer) {
    if (answer.end == GoogleSignIn::End::Failed) return Fail(callBack, task + " Fault: " + answer.error);
    if (answer.end == GoogleSignIn::End::Cancelled) return Fail(callBack, task + " Login Cancel: " + answer.error);
    Service<FirebaseAuthService>()->UpdateProviderEmail(answer.email);
    callBack(NetworkStatus::SUCCESS, AccountCredential{.ProviderId = "google.com", .Token = answer.idToken}, "");
  });
}

// Facebook

void SignInProviderService::WithFacebook(OnCredential callBack, std::function<void(const OnCredential&)> action) {
  const auto whenReady = [this, callBack = std::move(callBack), action = std::move(action)] {
    if (!facebook_->IsInitialized()) return Fail(callBack, "Failed to Initialize the Facebook SDK");
    action(callBack);
  };
  if (facebook_->IsInitialized()) return whenReady();
  facebook_->Init([whenReady = Weakly(this, whenReady)] { MainThread::Post(whenReady); }, OnHideEngine);
}

// Ends an earlier login first, so that nobody comes in with an account that he didn't choose.
void SignInProviderService::SignInFacebook(OnCredential callBack) {
  WithFacebook(std::move(callBack), [this](const OnCredential& done) {
    facebook_->LogOut();
    facebook_->ActivateApp();
    facebook_->LogInWithReadPermissions({"public_profile", "email"}, OnMainThread<FacebookSignIn::Login>(
                                              Weakly(this, [this, done](const auto& login) { TakeFacebookLogin(login, done); })));
  });
}

void SignInProviderService::TakeFacebookLogin(const FacebookSignIn::Login& login, const OnCredential& callBack) {
  if (!login.error.empty()) return callBack(NetworkStatus::FAIL, std::nullopt, "Login Error: " + login.error);
  if (!facebook_->IsLoggedIn()) return Fail(callBack, "User cancelled login");
  using Profile = OrderedMap<std::string, std::string>;
  facebook_->AskProfile("/me?fields=first_name,last_name,email", OnMainThread<Profile>([login, callBack](const Profile& profile) {
    const std::string* email = profile.Find("email");
    Service<FirebaseAuthService>()->UpdateProviderEmail(email ? *email : "");
    callBack(NetworkStatus::SUCCESS, AccountCredential{.ProviderId = "facebook.com", .Token = login.accessToken}, "");
  }));
}

void SignInProviderService::QuickSignInFacebook(OnCredential callBack) {
  WithFacebook(std::move(callBack), [this](const OnCredential& done) {
    facebook_->ActivateApp();
    facebook_->RefreshCurrentAccessToken(OnMainThread<FacebookSignIn::Login>([facebook = facebook_, done](const auto& login) {
      if (!facebook->IsLoggedIn()) return Fail(done, "Session Expired");
      done(NetworkStatus::SUCCESS, AccountCredential{.ProviderId = "facebook.com", .Token = login.accessToken}, "");
    }));
  });
}
