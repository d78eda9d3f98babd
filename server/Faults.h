#pragma once
#include <condition_variable>
#include <mutex>
#include <string>

// Refuse: the connection closes without an answer. Stall: nothing comes. Fail: status 500. Cut: the connection breaks in
// the middle of the body. LieAboutLength: the whole body comes, but more was announced.
enum class Fault { None, Refuse, Stall, Fail, Cut, LieAboutLength };

// How the server misbehaves, for tests of those who talk to it.
class Faults {
 public:
  static constexpr int Always = -1;

  // Concerns the next calls whose path holds the given text. Replaces what was set before.
  void Set(Fault fault, int times = Always, std::string path = {});
  void Clear() { Set(Fault::None); }

  Fault Next(const std::string& path);
  void WaitWhileStalled();  // until something else is set

 private:
  std::mutex mutex_;
  std::condition_variable changed_;
  Fault fault_ = Fault::None;
  int left_ = 0;
  std::string path_;
};
