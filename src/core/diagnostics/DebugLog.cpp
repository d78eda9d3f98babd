#include "core/diagnostics/DebugLog.h"

#include "base/Format.h"
#include "base/Log.h"
#include "base/ThreadId.h"

void DebugLog::Log(std::string_view text) {
  if (IsOn) LogInfo(Format("<color=yellow>{0}</color>:<color=cyan>{1}</color>", ThreadId(), text));
}
void DebugLog::LogWarning(std::string_view text) {
  if (IsOn) ::LogWarning(text);
}
void DebugLog::LogError(std::string_view text) {
  if (IsOn) ::LogError(text);
}
