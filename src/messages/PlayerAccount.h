#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

// A way in to a player's account.
struct LinkedProvider {
  std::string ProviderId;  // "password", "google.com"
  std::string Email;
  struct Fields : FieldList<&LinkedProvider::ProviderId, &LinkedProvider::Email> {};
};

struct PlayerAccount {
  std::string UserId, DisplayName;
  std::vector<LinkedProvider> ProviderData;  // a guest has none
  struct Fields : FieldList<&PlayerAccount::UserId, &PlayerAccount::DisplayName, &PlayerAccount::ProviderData> {};
};

// What the account actions are asked with, those that need any of it, and what they all answer.
struct AccountRequest {
  std::string email, password;
  std::string code;    // from a letter, for who has forgotten the password
  std::string player;  // the id of whoever plays there: the server may have forgotten her, or its last answer was lost
  struct Fields : FieldList<&AccountRequest::email, &AccountRequest::password, &AccountRequest::code, &AccountRequest::player> {};
};
struct AccountReply {
  std::string error;  // empty when it was done
  std::optional<PlayerAccount> user;  // who is signed in now
  std::vector<std::string> providers;
  struct Fields : FieldList<&AccountReply::error, &AccountReply::user, &AccountReply::providers> {};
};

namespace AccountActions {
constexpr std::string_view EnterAsGuest = "account/guest", SignIn = "account/signin", Link = "account/link",
                           FindProviders = "account/providers", Reload = "account/reload", SignOut = "account/signout",
                           Delete = "account/delete", SendCode = "account/sendcode", ChangePassword = "account/password";
}
