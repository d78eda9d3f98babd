#include "server/Account.h"

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "server/Tokens.h"

Account ReadAccount(const std::filesystem::path& file) {
  Account account;
  JsonText(ReadWholeFile(file).value_or("")).Root().Read(account);
  if (account.username.empty() || account.password.empty()) account = {.username = "atelier", .password = RandomHex(16)};
  return account;
}

void WriteAccount(const std::filesystem::path& file, const Account& account) {
  WriteWholeFile(file, ToJson(account), FileAccess::OwnerOnly);
}
