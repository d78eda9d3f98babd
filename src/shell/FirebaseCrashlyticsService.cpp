#include "shell/FirebaseCrashlyticsService.h"

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "core/extensions/ExceptionExtensions.h"
#include "engine/files/Folders.h"
#include "platform/Platform.h"

namespace {

std::filesystem::path LastPreflight() { return Folders::Instance().PersistentData / "fb_last_preflight"; }

CrashReports& Reports() { return *Platform::Instance().CrashReports; }

}  // namespace

void FirebaseCrashlyticsService::Log(std::string_view breadcrumb) { Reports().Log(breadcrumb); }
void FirebaseCrashlyticsService::LogException(const std::exception& error) {
  Reports().LogException(ExceptionExtensions::ToLogString(error));
}
void FirebaseCrashlyticsService::SetCustomKey(std::string_view key, std::string_view value) {
  Reports().SetCustomKey(key, value);
}

void FirebaseCrashlyticsService::Init(std::string_view playerId) {
  Reports().SetUserId(playerId);
  Safely("the last word of the run before", FlushLastFirebasePreflightIfAny);
}

void FirebaseCrashlyticsService::FlushLastFirebasePreflightIfAny() {
  const std::optional<std::string> message = ReadWholeFile(LastPreflight());
  if (!message) return;
  Log(*message);
  std::filesystem::remove(LastPreflight());
}

// It has to outlive the game, not the machine: waiting for the disk would cost each save a frame.
void FirebaseCrashlyticsService::PersistLastFirebasePreflight(const std::string& message) {
  if (!message.empty()) Safely("keeping a last word", [&] { WriteOneOfMany(LastPreflight(), message); });
}
