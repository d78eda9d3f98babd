#include "player/UserData.h"

#include "base/Json.h"
#include "base/Log.h"
#include "engine/loop/MainThread.h"
#include "player/FirebaseDatabaseService.h"
#include "player/SaveReport.h"
#include "player/StoredReader.h"
#include "shell/ServiceManager.h"

void UserData::SetIcon(const std::string& address) {
  icon_ = address.empty() || address.find("://") != address.npos ? address : "http://" + address;
  changes_.Record("Icon", icon_);
  OnPropertyChanged<&UserData::Icon>();
}

void UserData::SetPreference(const std::string& key, std::optional<std::string> text) {
  const std::string path = ChangedPaths::Below(std::string(NameOf<&UserData::Preferences>()), key);
  const std::string* known = Preferences.Find(key);
  if (known ? text == *known : !text) return;
  if (text) changes_.Record(path, Preferences.Set(key, std::move(*text)));
  else Preferences.Remove(key), Delete(path);
  Save(false);
}

void UserData::Read(JsonView stored) {
  StoredReader reader(changes_);
  const auto read = [&](std::string_view name, auto& value) {
    const JsonView json = stored[name];
    if (!json || json.Kind() == JsonKind::Null) return false;
    const bool fits = reader.Read(std::string(name), json, value);
    if (!fits) LogWarning("The cloud's " + std::string(name) + " can't be read");
    return fits;
  };
#define READ_PROPERTY(Type, Name, Initial) \
  if (Type value = Initial; read(#Name, value)) Set##Name(std::move(value));
  PLAYER_PROPERTIES(READ_PROPERTY)
#undef READ_PROPERTY
  if (std::string address; read("Icon", address)) SetIcon(address);
  Lists::ForEach(*this, [&](auto field, auto& list) { read(field.Name, list); });
}

std::string UserData::ToJson() const {
  std::string json = "{\"Icon\":" + JsonQuoted(icon_);
  const auto add = [&](std::string_view name, const auto& value) { json.append(",\"").append(name).append("\":").append(::ToJson(value)); };
#define WRITE_PROPERTY(Type, Name, Initial) add(#Name, Name());
  PLAYER_PROPERTIES(WRITE_PROPERTY)
#undef WRITE_PROPERTY
  Lists::ForEach(*this, [&](auto field, const auto& list) { add(field.Name, list); });
  return json + "}";
}

void UserData::Save(bool full) {
  isWhole_ |= full;
  if (std::exchange(isSaving_, true)) return;
  MainThread::Post([self = weak_from_this()] {
    if (const auto player = self.lock()) player->SendChanges();
  });
}

void UserData::SendChanges() {
  const auto database = Service<FirebaseDatabaseService>().Get();
  if (!std::exchange(isSaving_, false) || !database) return;
  if (std::exchange(isWhole_, false)) {
    Lists::ForEach(*this, [&](auto field, const auto& list) { changes_.Record(std::string(field.Name), list); });  // to know them
    changes_.Forget();
    return database->SaveUserData(UserId(), ToJson());
  }
  for (int i = 0, count = std::exchange(TEST_SYNC_DATA, 0); i < count; ++i) changes_.Record(Format("Test {0}", i), Format("Test {0}", i));
  const auto updates = changes_.Take();
  if (updates.empty() && changes_.Refused().empty()) return;
  const SaveReport report(UserId(), updates, changes_.Refused());
  if (!updates.empty()) database->SaveUserDataPath(UserId(), updates);
}
