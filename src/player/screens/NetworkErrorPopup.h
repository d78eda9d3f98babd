#pragma once
#include <functional>

// Tells the player that the server didn't do what he asked for.
struct NetworkErrorPopup {
  static void Show(std::function<void()> retry = nullptr, std::function<void()> cancel = nullptr);  // with a retry he may cancel, too
};
