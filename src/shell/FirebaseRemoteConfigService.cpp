#include "shell/FirebaseRemoteConfigService.h"

#include "base/Format.h"
#include "base/Log.h"
#include "base/Parse.h"
#include "platform/Platform.h"

std::int64_t ConfigValue::LongValue() const { return ParseInt64(StringValue).value_or(0); }
bool ConfigValue::BooleanValue() const { return StringValue == "1" || names::EqualIgnoringCase(StringValue, "true"); }

int FirebaseRemoteConfigService::GetConfigNumberByTag(Tag tag) const {
  const std::string text = GetConfigStringValueByTag(tag);
  const auto number = ParseInt(text);
  if (!number && !text.empty()) LogWarning(Format("{0} is no whole number: {1}", GetMapperValueByTag(tag), text));
  return number.value_or(0);
}

std::string FirebaseRemoteConfigService::GetConfigStringValueByTag(Tag tag) const {
  const auto values = activated_.Get();
  const std::string* value = values ? values->Find(GetMapperValueByTag(tag)) : nullptr;
  return value ? *value : "";
}

void FirebaseRemoteConfigService::Init(std::function<void(LastFetchStatus)> callBack) {
  const auto activate = [this, callBack = std::move(callBack)](const auto& fetched) { Activate(fetched, callBack); };
  Platform::Instance().RemoteConfig->Fetch(Weakly(this, activate));
}

void FirebaseRemoteConfigService::Activate(const RemoteConfig::Fetched& fetched,
                                           const std::function<void(LastFetchStatus)>& callBack) {
  if (!fetched.error.empty()) {
    LogError("Fetch fail" + fetched.error);
    return callBack(LastFetchStatus::Failure);
  }
  activated_ = std::make_shared<const RemoteConfig::Values>(fetched.values);
  callBack(LastFetchStatus::Success);
}

void FirebaseRemoteConfigService::GetInstanceIdToken() const { LogInfo(Format("Installations Id {0}", InstallationId())); }
