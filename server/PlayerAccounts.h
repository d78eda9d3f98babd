#pragma once
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "messages/PlayerAccount.h"
#include "server/Passwords.h"

namespace SQLite { class ISQLiteConnection; }

// The players' accounts, as one machine sees them: it has one of them signed in, or none.
class PlayerAccounts {
 public:
  struct Refused : std::runtime_error { using runtime_error::runtime_error; };

  PlayerAccounts(SQLite::ISQLiteConnection& memory, PasswordTries& tries, std::string machine)
      : memory_(memory), tries_(tries), machine_(std::move(machine)) {}

  std::optional<PlayerAccount> Current() const;
  void EnterAsGuest(const std::string& known);  // as the player whom the game knows, as the guest who is signed in, or as a new one
  void SignIn(const std::string& email, const std::string& password);
  void Link(const std::string& known, const std::string& email, const std::string& password);  // to who is signed in
  // For who has forgotten the password. The code in the letter is good for one change, until a newer one, an hour or a few wrong
  // tries end it. An address without an account gets no letter, and nobody is told so.
  void SendCode(const std::string& email, const std::filesystem::path& letters);
  void ChangePassword(const std::string& email, const std::string& code, const std::string& password);  // ends all other sign-ins
  std::vector<std::string> ProvidersOf(const std::string& email) const;
  void SignOut();  // not a guest, who could never come back
  void Delete(const std::string& known);  // who is signed in, with all ways in

 private:
  void GoOnAs(const std::string& known);
  std::string CurrentId(const std::string& known);  // throws when nobody is signed in
  void EndOtherSignIns(const std::string& email);
  void Remember(const std::string& userId);

  SQLite::ISQLiteConnection& memory_;
  PasswordTries& tries_;
  const std::string machine_;
};
