#pragma once
#include <functional>
#include <string>

// What follows the first screen, once it is known who plays.
struct EnterGame {
  inline static std::function<void(const std::string& id)> OpenStart;
};
