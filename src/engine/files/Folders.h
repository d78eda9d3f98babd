#pragma once
#include <filesystem>

// Where the game keeps its files and where it finds those it came with. The program's settings may name other places
// before anything reads them.
struct Folders {
  std::filesystem::path PersistentData;   // what the game writes
  std::filesystem::path StreamingAssets;  // read-only files that came with the game
  std::filesystem::path ProjectData;      // sources that only the offline builder reads

  static Folders& Instance();

  bool CanKeepFiles() const;  // whether the game may write where it keeps its files
};
