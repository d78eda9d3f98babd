#pragma once
#include <filesystem>
#include <fstream>
#include <mutex>
#include <string_view>

// A text file that gets one entry for everything that would be sent to an outside service. Any thread may write.
class LocalLog {
 public:
  static constexpr std::uintmax_t LargestAtStart = 1 << 20;  // a longer one begins anew

  explicit LocalLog(const std::filesystem::path& file);
  void Write(std::string_view entry);  // with the time before it. Says nothing when it fails: the game's log ends here too

 private:
  std::mutex mutex_;
  std::ofstream file_;
};
