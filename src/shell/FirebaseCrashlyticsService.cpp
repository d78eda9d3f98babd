#include "shell/FirebaseCrashlyticsService.h"

#include "base/Log.h"
#include "engine/files/KeyValueStore.h"
#include "platform/Platform.h"

namespace {

constexpr const char* LastPreflight = "fb_last_preflight";

CrashReports& Reports() { return *Platform::Instance().CrashReports; }

}  // namespace

void FirebaseCrashlyticsService::Log(std::string_view breadcrumb) { Reports().Log(breadcrumb); }
void FirebaseCrashlyticsService::LogException(const std::exception& error) { Reports().LogException(FullText(error)); }
void FirebaseCrashlyticsService::SetCustomKey(std::string_view key, std::string_view value) {
  Reports().SetCustomKey(key, value);
}

void FirebaseCrashlyticsService::Init(std::string_view playerId) {
  Reports().SetUserId(playerId);
  Safely("the last word of the run before", FlushLastFirebasePreflightIfAny);
}

void FirebaseCrashlyticsService::FlushLastFirebasePreflightIfAny() {
  KeyValueStore& store = KeyValueStore::Instance();
  if (!store.Has(LastPreflight)) return;
  if (const std::string message = store.Get(LastPreflight); !message.empty()) Log(message);
  store.Delete(LastPreflight);
  store.Save();
}

void FirebaseCrashlyticsService::PersistLastFirebasePreflight(const std::string& message) {
  if (message.empty()) return;
  KeyValueStore::Instance().Set(LastPreflight, message);
  Safely("keeping a last word", [] { KeyValueStore::Instance().Save(); });
}
