#pragma once
#include <filesystem>
#include <string>

// What the player asks of the program when starting it.
struct Options {
  static constexpr const char* Usage =
      "atelier [--gallery] [--pictures FOLDER] [--screen NAME] [--size WIDTHxHEIGHT] [--language TAG]\n"
      "  --gallery   shows every screen by itself, in place of the game\n"
      "  --pictures  draws them into the folder, without a window\n"
      "  --screen    only that one, or the one to begin with\n"
      "  --size      of the screen in pixels; 1080x2340 otherwise\n"
      "  --language  of the texts: en, zh-TW or CN; otherwise that of the last time";

  std::filesystem::path pictures;  // empty: a window, where there is a display
  std::string screen, language;
  bool isGallery = false;  // each screen and each part of it by itself
  bool isEvening = false;  // the screens that a player meets, drawn into the folder
  int width = 1080, height = 2340;

  static Options Read(int count, char** arguments);  // throws with the usage when it can't be understood
};
