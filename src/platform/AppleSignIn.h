#pragma once
#include <functional>
#include <string>

#include "base/NameOf.h"

enum class AppleCredentialState { Revoked, Authorized, NotFound, Transferred };
enum class AppleErrorCode { Unknown = 1000, Canceled, InvalidResponse, NotHandled, Failed };
template <> struct EnumValues<AppleErrorCode> : EnumRange<AppleErrorCode, 1000, 1010> {};

// Lets the player prove who he is with his Apple ID. Everything is answered inside Update(), once.
class AppleSignIn {
 public:
  struct Credential {
    bool isAppleId = true;  // else a password that the device has kept
    std::string user, email, identityToken, authorizationCode;
  };
  struct Error {
    AppleErrorCode code = AppleErrorCode::Unknown;
    std::string text;
  };
  using OnCredential = std::function<void(const Credential&)>;
  using OnError = std::function<void(const Error&)>;

  virtual ~AppleSignIn() = default;
  virtual bool IsSupported() const = 0;  // on this device; else nothing below is answered
  std::function<void(const std::string& text)> OnRevoked;
  virtual void LoginWithAppleId(const std::string& nonce, OnCredential onCredential, OnError onError) = 0;
  virtual void QuickLogin(const std::string& nonce, OnCredential onCredential, OnError onError) = 0;
  virtual void GetCredentialState(const std::string& user, std::function<void(AppleCredentialState)> onState, OnError onError) = 0;
  virtual void Update() = 0;
};
