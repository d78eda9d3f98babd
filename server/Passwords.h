#pragma once
#include <chrono>
#include <map>
#include <mutex>
#include <string>
#include <string_view>

// Passwords are kept as salted hashes that take a tenth of a second each, one after the other, so that a stolen database can't be
// tried out.
std::string HashPassword(std::string_view password);
bool IsPassword(std::string_view password, std::string_view hash);

// After a few wrong passwords in a row, an account takes none for a while.
class PasswordTries {
 public:
  static constexpr int MostInARow = 5;
  static constexpr std::chrono::seconds Pause{30};

  // Whether a password may be tried now. It counts as a wrong one until it proves right, so that many at once are no more than a few.
  bool Begin(const std::string& account);
  void Forget(const std::string& account);  // it was right

 private:
  struct Wrong {
    int times = 0;
    std::chrono::steady_clock::time_point last;  // whatever becomes of the machine's time
  };
  std::mutex mutex_;
  std::map<std::string, Wrong> wrong_;
};
