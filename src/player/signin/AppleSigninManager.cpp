#include "player/signin/AppleSigninManager.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "base/Format.h"
#include "base/Log.h"
#include "base/Require.h"
#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "platform/Platform.h"
#include "player/UserPreferenceService.h"
#include "player/signin/FirebaseAuthService.h"
#include "shell/ServiceManager.h"

namespace {

constexpr int NonceLength = 32;

void Forget() { Service<UserPreferenceService>()->DeleteKey(UserPreferenceTag::AppleUserId); }

void Fail(const OnCredential& callBack, const std::string& message) {
  LogWarning(message);
  callBack(NetworkStatus::FAIL, std::nullopt, message);
}

}  // namespace

AppleSigninManager& AppleSigninManager::Instance() {
  static Ref<AppleSigninManager> instance;
  if (!instance) instance = &Engine::Instance().Scene().AddChild("AppleSigninManager").Add<AppleSigninManager>();
  return *instance;
}

void AppleSigninManager::OnCreated() {
  InitAppleAuth();
  if (!appleAuthManager_) return;
  appleAuthManager_->OnRevoked = [](const std::string& text) {
    LogInfo("Received revoked callback " + text);
    Forget();
  };
}

void AppleSigninManager::OnFrame() {
  if (toUpdate_ && appleAuthManager_) appleAuthManager_->Update();
}

void AppleSigninManager::InitAppleAuth() {
  const auto apple = Platform::Instance().Apple;
  if (!appleAuthManager_ && apple->IsSupported()) appleAuthManager_ = apple;
}

// The nonce

std::string AppleSigninManager::GenerateRandomString(int length) {
  Require(length > 0, "Expected nonce to have positive length");
  constexpr std::string_view Letters = "0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._";
  static_assert(Letters.size() == 64);
  std::string text(std::size_t(length), 0);
  Require(RAND_bytes(reinterpret_cast<unsigned char*>(text.data()), length) == 1, "there are random numbers");
  for (char& letter : text) letter = Letters[std::size_t(letter) % Letters.size()];
  return text;
}

std::string AppleSigninManager::GenerateSHA256NonceFromRawNonce(std::string_view rawNonce) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  Require(EVP_Digest(rawNonce.data(), rawNonce.size(), digest, &size, EVP_sha256(), nullptr) == 1, "there is a digest");
  std::string text;
  for (const unsigned char byte : std::span(digest, size)) text += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
  return text;
}

// Questions

AppleSignIn::OnError AppleSigninManager::Failing(std::string what, OnCredential callBack) {
  return [what = std::move(what), callBack = std::move(callBack)](const AppleSignIn::Error& error) {
    Fail(callBack, Format("{0} {1} {2}", what, NameOf(error.code), error.text));
  };
}

void AppleSigninManager::Login(Question question, OnCredential callBack) {
  const bool isInteractive = question == &AppleSignIn::LoginWithAppleId;
  const std::string what = isInteractive ? "Sign in with Apple failed" : "Apple Quick Login Failed";
  InitAppleAuth();
  if (!appleAuthManager_) return MainThread::Post([=] { Fail(callBack, what + " not available on this machine"); });

  const std::string rawNonce = GenerateRandomString(NonceLength);
  const auto loggedIn = [=](const AppleSignIn::Credential& apple) {
    if (!apple.isAppleId) return Fail(callBack, what + " without an Apple ID");
    Service<UserPreferenceService>()->SetString(UserPreferenceTag::AppleUserId, apple.user);
    if (isInteractive && !apple.email.empty()) Service<FirebaseAuthService>()->UpdateProviderEmail(apple.email);
    const AccountCredential credential{.ProviderId = "apple.com", .Token = apple.identityToken, .Nonce = rawNonce,
                                       .AuthorizationCode = apple.authorizationCode};
    callBack(NetworkStatus::SUCCESS, credential, "");
  };
  (appleAuthManager_.get()->*question)(GenerateSHA256NonceFromRawNonce(rawNonce), loggedIn, Failing(what, callBack));
}

void AppleSigninManager::QuickSignInWithApple(OnCredential callBack, bool forceLogin) {
  const std::string user = Service<UserPreferenceService>()->GetString(UserPreferenceTag::AppleUserId);
  InitAppleAuth();
  if (forceLogin || user.empty() || !appleAuthManager_) return Login(&AppleSignIn::QuickLogin, std::move(callBack));
  GetCredentialState(user, std::move(callBack));
}

void AppleSigninManager::GetCredentialState(const std::string& user, OnCredential callBack) {
  const auto told = [callBack](AppleCredentialState state) {
    if (state == AppleCredentialState::Authorized) return callBack(NetworkStatus::SUCCESS, std::nullopt, "");
    Forget();
    Fail(callBack, Format("CredentialState: {0}", NameOf(state)));
  };
  appleAuthManager_->GetCredentialState(user, told, Failing("Error while trying to get credential state", callBack));
}
