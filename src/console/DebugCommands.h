#pragma once
#include "console/DebugView.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

// The commands of the workbench, in their order.
void AddRecordCommands(DebugViewModel& console);
void AddEventCommands(DebugViewModel& console);
void AddGiftCommands(DebugViewModel& console);
void AddProgramCommands(DebugViewModel& console);
void AddLetterCommands(DebugViewModel& console);

std::string Joined(const auto& all, std::string_view separator) {
  std::string text;
  for (const auto& one : all) text.append(text.empty() ? "" : separator).append(ToText(one));
  return text;
}
