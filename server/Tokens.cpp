#include "server/Tokens.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <stdexcept>
#include <vector>

#include "server/Tables.h"

namespace {

std::string Digest(std::string_view token) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(token.data(), token.size(), digest, &size, EVP_sha256(), nullptr)) throw std::runtime_error("no digest");
  return Hex({digest, size});
}

}  // namespace

std::string Hex(std::span<const unsigned char> bytes) {
  constexpr char digits[] = "0123456789abcdef";
  std::string text;
  for (const unsigned char byte : bytes) (text += digits[byte >> 4]) += digits[byte & 15];
  return text;
}

std::string RandomHex(int bytes) {
  std::vector<unsigned char> random(std::size_t(bytes), 0);
  if (RAND_bytes(random.data(), bytes) != 1) throw std::runtime_error("there are no random numbers");
  return Hex(random);
}

std::string IssueToken(SQLite::ISQLiteConnection& memory, std::string account) {
  const std::string token = RandomHex(32);
  KnownToken known;
  known.digest = Digest(token);
  known.account = std::move(account);
  memory.Insert(known);
  return token;
}

std::string AccountOf(SQLite::ISQLiteConnection& memory, std::string_view token) {
  const auto known = memory.Table<KnownToken>().Where<&KnownToken::digest>(Digest(token)).FirstOrDefault();
  return known ? known->account : "";
}

bool MaySpeakFor(SQLite::ISQLiteConnection& memory, std::string_view token, const std::string& playerId) {
  return MayAccountSpeakFor(memory, AccountOf(memory, token), playerId);
}

bool MayAccountSpeakFor(SQLite::ISQLiteConnection& memory, const std::string& account, const std::string& playerId) {
  constexpr std::size_t LongestId = 100;
  if (account.empty() || playerId.size() > LongestId) return false;
  PlayerOwner first;
  first.id = playerId, first.account = account;
  memory.Insert(first, "or ignore");
  if (memory.Table<PlayerOwner>().Where<&PlayerOwner::id>(playerId).FirstOrDefault()->account == account) return true;
  const auto here = memory.Table<SignedInPlayer>().Where<&SignedInPlayer::machine>(account).FirstOrDefault();
  return here && here->user_id == playerId;
}
