#include "server/Passwords.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include <array>
#include <mutex>
#include <stdexcept>

#include "server/Tokens.h"

namespace {

constexpr int SaltBytes = 16;

std::string Hash(std::string_view password, const std::string& salt) {
  constexpr std::uint64_t Cost = 1 << 15, BlockSize = 8, Lanes = 1, MostMemory = 64 << 20;
  static std::mutex oneAtATime;  // each takes 32 MB
  std::lock_guard turn(oneAtATime);
  std::array<unsigned char, 32> key;
  if (EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()), salt.size(), Cost, BlockSize,
                     Lanes, MostMemory, key.data(), key.size()) != 1)
    throw std::runtime_error("a password can't be hashed");
  return salt + Hex(key);
}

}  // namespace

std::string HashPassword(std::string_view password) { return Hash(password, RandomHex(SaltBytes)); }

bool PasswordTries::Begin(const std::string& account) {
  std::lock_guard lock(mutex_);
  Wrong& wrong = wrong_[account];
  const auto now = std::chrono::steady_clock::now();
  if (wrong.times >= MostInARow && now <= wrong.last + Pause) return false;
  ++wrong.times;
  wrong.last = now;
  return true;
}

void PasswordTries::Forget(const std::string& account) {
  std::lock_guard lock(mutex_);
  wrong_.erase(account);
}

bool IsPassword(std::string_view password, std::string_view hash) {
  const std::string tried = Hash(password, std::string(hash.substr(0, 2 * SaltBytes)));
  return tried.size() == hash.size() && CRYPTO_memcmp(tried.data(), hash.data(), hash.size()) == 0;
}
