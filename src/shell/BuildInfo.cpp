#include "shell/BuildInfo.h"

#include "base/Json.h"
#include "base/Log.h"
#include "base/io/WholeFile.h"

namespace {

constexpr std::string_view LocalServer = "{server}";

// What a server on this machine writes down when it starts.
struct ServerAccount {
  std::string url, username, password;
  struct Fields : FieldList<&ServerAccount::url, &ServerAccount::username, &ServerAccount::password> {};
};

void UseServer(const ServerAccount& account, BuildInfo& build) {
  if (build.TokenUserName.empty()) build.TokenUserName = account.username, build.TokenPassword = account.password;
  ::Endpoints::Fields::ForEach(build.Endpoints, [&](auto, std::string& address) {
    if (address.starts_with(LocalServer)) address.replace(0, LocalServer.size(), account.url);
  });
}

}  // namespace

BuildInfo BuildInfo::Load(const std::filesystem::path& settings, const std::filesystem::path& localServer) {
  BuildInfo build;
  if (!JsonText(ReadWholeFile(settings).value_or("")).Root().Read(build)) LogError(settings.string() + " can't be read");
  ServerAccount account;
  if (JsonText(ReadWholeFile(localServer).value_or("")).Root().Read(account)) UseServer(account, build);
  build.OutsideServices.GameServer = {build.Endpoints.ACP_CONTEST_SERVER_PATH, build.TokenUserName, build.TokenPassword};
  return build;
}

void BuildInfo::ClearLogs() {
  for (auto* log : {&DebugLog, &TimeLog, &PurchaseLog, &OldPurchaseLog, &ProfileLog, &DbLog}) *log = nullptr;
}

void BuildInfo::BackupOldLog() {
  const auto old = OldPurchaseLog.Get(), now = PurchaseLog.Get();
  if (!old || !now) return;
  if (std::filesystem::exists(old->LogFilePath) || !std::filesystem::exists(now->LogFilePath)) return old->Init(std::vector<std::string>());
  Safely("moving the purchase log", [&] { std::filesystem::rename(now->LogFilePath, old->LogFilePath); });
}
