#pragma once
#include <string>
#include <string_view>
#include <vector>

// What the cloud has yet to hear of, in a file that outlives the game. Games that run at the same time have one each; what a
// killed one has left, the next to start finds.
class WaitingUpdates {
 public:
  explicit WaitingUpdates(const std::string& file);  // the second game's is called file + "1"
  WaitingUpdates(const WaitingUpdates&) = delete;
  ~WaitingUpdates();

  std::vector<std::string> All() const;
  // Without a line break. False when the disk has no place for it: then it is written before the next one, never left out.
  bool Add(const std::string& update);
  void Clear();

 private:
  void TakeOver(const std::string& file);

  std::string file_;
  int handle_ = -1;  // locked
  std::string unwritten_;
};
