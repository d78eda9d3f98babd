#pragma once
#include <filesystem>
#include <string>

#include "base/Fields.h"

// How a game finds the server of this machine and signs in there: a file in the server's folder that only its owner reads.
struct Account {
  std::string url, username, password;
  struct Fields : FieldList<&Account::url, &Account::username, &Account::password> {};
};

Account ReadAccount(const std::filesystem::path& file);  // a new user with a random password where there is none yet
void WriteAccount(const std::filesystem::path& file, const Account& account);
