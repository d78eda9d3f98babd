#pragma once
#include <string>

// The clipboard of the system. Without a window it is one that only the game sees.
class Clipboard {
 public:
  static void SetText(const std::string& text);
  static std::string Text();

 private:
  inline static std::string own_;
};
