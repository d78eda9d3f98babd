#include "shell/BuildInfo.h"

#include <filesystem>

#include "base/Log.h"

void BuildInfo::ClearLogs() {
  for (auto* log : {&DebugLog, &TimeLog, &PurchaseLog, &OldPurchaseLog, &ProfileLog, &DbLog}) *log = nullptr;
}

void BuildInfo::BackupOldLog() {
  const auto old = OldPurchaseLog.Get(), now = PurchaseLog.Get();
  if (!old || !now) return;
  if (std::filesystem::exists(old->LogFilePath) || !std::filesystem::exists(now->LogFilePath)) return old->Init(std::vector<std::string>());
  Safely("moving the purchase log", [&] { std::filesystem::rename(now->LogFilePath, old->LogFilePath); });
}
