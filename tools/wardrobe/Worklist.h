#pragma once
#include <functional>

#include "wardrobe/House.h"

// One file that the game asks its content server for.
struct Task {
  std::string file;    // below the content root
  std::string recipe;  // all that it is made from: the file is made again when this changes, or the program
  std::function<void(const House& house, const std::filesystem::path& file)> make;
  bool canWait = false;  // until the game runs: nobody sees it in the first minutes
};
using Worklist = std::vector<Task>;

// Each part of the wardrobe adds its files, and says so where it stands:
//   const Adds wornThings(AddWornThings);
struct Adds {
  explicit Adds(void (*part)(Worklist& list, const Tables& tables));
};
Worklist Everything(const Tables& tables);

// Makes what has changed, on all cores, and removes what no table asks for any more: of all that can wait, or of the rest. Returns
// how many files were made.
int Make(Worklist list, bool canWait, const std::filesystem::path& content, const std::filesystem::path& folder);
