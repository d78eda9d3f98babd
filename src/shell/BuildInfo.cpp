#include "shell/BuildInfo.h"

#include <filesystem>

#include "base/Log.h"

void BuildInfo::ClearLogs() {
  for (auto* log : {&DebugLog, &TimeLog, &PurchaseLog, &OldPurchaseLog, &ProfileLog, &DbLog}) log->reset();
}

void BuildInfo::BackupOldLog() {
  if (!OldPurchaseLog || !PurchaseLog) return;
  if (std::filesystem::exists(OldPurchaseLog->LogFilePath) || !std::filesystem::exists(PurchaseLog->LogFilePath)) return OldPurchaseLog->Init(std::vector<std::string>());
  Safely("moving the purchase log", [] { std::filesystem::rename(PurchaseLog->LogFilePath, OldPurchaseLog->LogFilePath); });
}
