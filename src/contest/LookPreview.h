#pragma once
#include <functional>
#include <string>
#include <vector>

// The products of a submitted look, on the player's own figure.
struct LookPreview {
  static bool CanOpen(const std::vector<int>& productIds);  // all of them are known
  static void Open(int zoomLevel, const std::string& background, const std::vector<int>& productIds, std::function<void()> onClosed = {});
};
