#pragma once
#include <functional>

#include "wardrobe/House.h"

// One file that the game asks its content server for.
struct Task {
  std::string file;    // below the content root
  std::string recipe;  // all that it is made from: the file is made again when this changes, or the program
  std::function<void(const House& house, const std::filesystem::path& file)> make;
};
using Worklist = std::vector<Task>;

// Each part of the wardrobe adds its files, and says so where it stands:
//   const Adds wornThings(AddWornThings);
struct Adds {
  explicit Adds(void (*part)(Worklist& list, const Tables& tables));
};
Worklist Everything(const Tables& tables);

// Makes what has changed, on all cores, and removes what no table asks for any more. Returns how many files were made.
int Make(const Worklist& list, const std::filesystem::path& content, const std::filesystem::path& folder);
