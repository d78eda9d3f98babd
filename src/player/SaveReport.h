#pragma once
#include <string>
#include <vector>

#include "player/ChangedPaths.h"

// What a save leaves for those who look into a crash: how much it was, and some of the paths. It lasts as long as the save, so
// that the next run can tell whether the game has ended within it.
class SaveReport {
 public:
  SaveReport(const std::string& userId, const std::vector<ChangedPaths::Update>& updates, const std::vector<std::string>& refused);
  SaveReport(const SaveReport&) = delete;
  ~SaveReport();

 private:
  std::string summary_;
};
