#include "server/Tokens.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <span>
#include <stdexcept>
#include <vector>

#include "server/Database.h"

namespace {

std::string Hex(std::span<const unsigned char> bytes) {
  constexpr char digits[] = "0123456789abcdef";
  std::string text;
  for (const unsigned char byte : bytes) (text += digits[byte >> 4]) += digits[byte & 15];
  return text;
}

std::string Digest(std::string_view token) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(token.data(), token.size(), digest, &size, EVP_sha256(), nullptr)) throw std::runtime_error("no digest");
  return Hex({digest, size});
}

}  // namespace

std::string RandomHex(int bytes) {
  std::vector<unsigned char> random(std::size_t(bytes), 0);
  if (RAND_bytes(random.data(), bytes) != 1) throw std::runtime_error("there are no random numbers");
  return Hex(random);
}

std::string IssueToken(Database& database) {
  const std::string token = RandomHex(32);
  database.Run("insert into tokens (digest) values (?)", {Digest(token)});
  return token;
}

bool IsKnownToken(Database& database, std::string_view token) {
  return !database.Run("select 1 from tokens where digest = ?", {Digest(token)}).empty();
}
