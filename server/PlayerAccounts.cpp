#include "server/PlayerAccounts.h"

#include <algorithm>

#include "base/io/WholeFile.h"
#include "server/Passwords.h"
#include "server/Tables.h"
#include "server/Tokens.h"

namespace {

constexpr const char* PasswordProvider = "password";
constexpr int IdBytes = 14;
constexpr std::size_t ShortestPassword = 6, LongestText = 256;
constexpr int CodeBytes = 5, MostWrongCodes = 3;

// How an address or a code is known, whatever case and blanks it was typed with.
std::string Plain(std::string typed) {
  std::erase_if(typed, [](unsigned char c) { return c <= ' '; });
  std::ranges::transform(typed, typed.begin(), names::ToLower);
  return typed;
}

std::string Checked(const std::string& email) {
  const std::string plain = Plain(email);
  const std::size_t at = plain.find('@');
  const bool isAddress = at != 0 && at != std::string::npos && at + 1 < plain.size() && plain.size() <= LongestText;
  if (!isAddress) throw PlayerAccounts::Refused("The email address is badly formatted.");
  return plain;
}

std::string HashNew(const std::string& password) {
  if (password.size() < ShortestPassword || password.size() > LongestText)
    throw PlayerAccounts::Refused("The password must have 6 to 256 characters.");
  return HashPassword(password);
}

}  // namespace

std::optional<PlayerAccount> PlayerAccounts::Current() const {
  const auto signedIn = memory_.Table<SignedInPlayer>().Where<&SignedInPlayer::machine>(machine_).FirstOrDefault();
  if (!signedIn) return std::nullopt;
  PlayerAccount account{.UserId = signedIn->user_id};
  for (const auto& way : memory_.Table<EmailLogin>().Where<&EmailLogin::user_id>(account.UserId).ToList())
    account.ProviderData.push_back({PasswordProvider, way->email});
  return account;
}

// The game plays on as whom it knows, though the server's folder is new, or she was deleted and never heard of it. Whoever has an
// address needs her password.
void PlayerAccounts::GoOnAs(const std::string& known) {
  const auto current = Current();
  const bool isId = known.size() == 2 * IdBytes && known.find_first_not_of("0123456789abcdef") == known.npos;
  if (!isId || (current && current->UserId == known)) return;
  const bool hasAddress = memory_.Table<EmailLogin>().Where<&EmailLogin::user_id>(known).Count() > 0;
  if (!hasAddress && MayAccountSpeakFor(memory_, machine_, known)) Remember(known);
}

// Never somebody else, whose sign-in the game hasn't heard of.
std::string PlayerAccounts::CurrentId(const std::string& known) {
  GoOnAs(known);
  const auto current = Current();
  if (!current || (!known.empty() && current->UserId != known)) throw Refused("Nobody is signed in.");
  return current->UserId;
}

void PlayerAccounts::EnterAsGuest(const std::string& known) {
  GoOnAs(known);
  const auto current = Current();
  if (!current || (!current->ProviderData.empty() && current->UserId != known)) Remember(RandomHex(IdBytes));
}

void PlayerAccounts::SignIn(const std::string& email, const std::string& password) {
  const auto login = memory_.Table<EmailLogin>().Where<&EmailLogin::email>(Checked(email)).FirstOrDefault();
  if (!login) throw Refused("There is no account with this email address.");
  if (!tries_.Begin(login->email)) throw Refused("Those were too many wrong passwords. Please wait half a minute.");
  if (!IsPassword(password, login->password_hash)) throw Refused("The password is invalid.");
  tries_.Forget(login->email);
  Remember(login->user_id);
}

void PlayerAccounts::Link(const std::string& known, const std::string& email, const std::string& password) {
  EmailLogin login;
  login.email = Checked(email), login.password_hash = HashNew(password);
  SQLite::Transaction together(memory_);
  login.user_id = CurrentId(known);
  if (!Current()->ProviderData.empty()) throw Refused("The account has an email address already.");
  if (!memory_.Insert(login, "or ignore")) throw Refused("The email address is already in use by another account.");
  together.Commit();
}

void PlayerAccounts::SendCode(const std::string& email, const std::filesystem::path& letters) {
  const auto login = memory_.Table<EmailLogin>().Where<&EmailLogin::email>(Checked(email)).FirstOrDefault();
  if (!login) return;
  const std::string code = RandomHex(CodeBytes);
  PasswordCode sent;
  sent.email = login->email, sent.code_hash = HashPassword(code), sent.ends = DateTime::Now().AddHours(1);
  memory_.Insert(sent, "or replace");
  const std::string letter = "To: " + login->email + "\n\nThe code for a new password: " + code + "\nIt is good for an hour.\n";
  WriteWholeFile(letters / (login->user_id + ".txt"), letter, FileAccess::OwnerOnly);
}

// A try counts before it is looked at, so that many at once are no more than a few.
void PlayerAccounts::ChangePassword(const std::string& email, const std::string& code, const std::string& password) {
  const std::string address = Checked(email), hash = HashNew(password);
  constexpr auto count = "update password_codes set tries = tries + 1 where email = ? and tries < ? and ends > ?";
  const bool canTry = memory_.Execute(count, address, MostWrongCodes, DateTime::Now()) > 0;
  const auto sent = memory_.Table<PasswordCode>().Where<&PasswordCode::email>(address).FirstOrDefault();
  if (!canTry || !sent || !IsPassword(Plain(code), sent->code_hash)) throw Refused("This code isn't valid, or no longer.");
  SQLite::Transaction together(memory_);
  if (memory_.Delete(*sent) == 0) throw Refused("This code isn't valid, or no longer.");
  memory_.Execute("update email_logins set password_hash = ? where email = ?", hash, address);
  EndOtherSignIns(address);
  together.Commit();
  tries_.Forget(address);
}

std::vector<std::string> PlayerAccounts::ProvidersOf(const std::string& email) const {
  const bool isKnown = memory_.Table<EmailLogin>().Where<&EmailLogin::email>(Checked(email)).Count() > 0;
  return isKnown ? std::vector<std::string>{PasswordProvider} : std::vector<std::string>();
}

void PlayerAccounts::SignOut() {
  if (const auto current = Current(); !current || current->ProviderData.empty()) return;
  SignedInPlayer nobody;
  nobody.machine = machine_;
  memory_.Delete(nobody);
}

void PlayerAccounts::Delete(const std::string& known) {
  const std::string id = CurrentId(known);
  memory_.RunInTransaction([&] {
    memory_.Execute("delete from email_logins where user_id = ?", id);
    memory_.Execute("delete from signed_in_players where user_id = ?", id);
  });
}

void PlayerAccounts::EndOtherSignIns(const std::string& email) {
  const std::string player = " = (select user_id from email_logins where email = ?)";
  memory_.Execute("delete from signed_in_players where machine <> ? and user_id" + player, machine_, email);
  memory_.Execute("update owners set account = ? where id" + player, machine_, email);
}

void PlayerAccounts::Remember(const std::string& userId) {
  SignedInPlayer player;
  player.machine = machine_, player.user_id = userId;
  memory_.Insert(player, "or replace");
}
