#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "base/Format.h"

enum class TovaniDebugTraceModes { Off, OnlyIncluded, All };
enum class TovaniDebugTraceLevel { Diagnostic, Warning, Error };

// Tagged lines for whoever debugs the inside of the game. They are silent: what a player's log needs goes through base/Log.h.
class TovaniDebugTrace {
 public:
  static void TaggedTrace(std::string_view /*tag*/, std::string_view /*message*/, const auto&...) {}
  static void TaggedWarning(std::string_view /*tag*/, std::string_view /*message*/, const auto&...) {}
  static void TaggedError(std::string_view /*tag*/, std::string_view /*message*/, const auto&...) {}
  static void Trace(std::string_view /*message*/, const auto&...) {}
  static void Warning(std::string_view /*message*/, const auto&...) {}
  static void Error(std::string_view /*message*/, const auto&...) {}

  // The filter, for the day that they are switched on. Warnings and errors always pass; lines are kept while Delay is set.
  inline static const std::string DefaultTag = "TovaniDebug";
  inline static TovaniDebugTraceModes Mode = TovaniDebugTraceModes::Off;
  inline static bool Delay = false;
  inline static std::vector<std::string> IncludeTags, ExcludeTags, DelayedMessages;

  static bool CanShowTag(const std::string& tag) {
    if (Mode == TovaniDebugTraceModes::Off || std::ranges::count(ExcludeTags, tag)) return false;
    return tag == DefaultTag || Mode == TovaniDebugTraceModes::All || std::ranges::count(IncludeTags, tag);
  }
  static void Trace(TovaniDebugTraceLevel level, const std::string& tag, std::string_view message, const auto&... args) {
    if (level == TovaniDebugTraceLevel::Diagnostic && !CanShowTag(tag)) return;
    if (Delay) DelayedMessages.push_back(Format("{0}:{1}:{2}", tag, level, Format(message, args...)));
  }
};
