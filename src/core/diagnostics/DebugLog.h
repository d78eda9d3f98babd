#pragma once
#include <atomic>
#include <string_view>

// What only developers read: written while the build's debug mode is on, from any thread.
struct DebugLog {
  inline static std::atomic<bool> IsOn = false;
  static void Log(std::string_view text);
  static void LogWarning(std::string_view text);
  static void LogError(std::string_view text);
};
