#include "player/SaveReport.h"

#include <unistd.h>

#include "shell/FirebaseCrashlyticsService.h"
#include "shell/GameManager.h"

namespace {

using Crash = FirebaseCrashlyticsService;

std::string SomePaths(const std::vector<ChangedPaths::Update>& updates) {
  constexpr std::size_t Most = 6;
  std::string paths;
  for (std::size_t i = 0; !updates.empty() && i < std::min(Most, updates.front().size()); ++i)
    paths.append(i == 0 ? "" : "|").append(updates.front()[i].first);
  return paths;
}

// The store's receipts are nobody else's business.
std::string Written(const std::vector<ChangedPaths::Update>& updates) {
  std::string text;
  for (const auto& update : updates)
    for (const auto& [path, value] : update) {
      const bool isReceipt = path.find("Receipt") != path.npos;
      text += Format("{0}::{1}\n", path, isReceipt ? "" : value.value_or(""));
    }
  return text;
}

}  // namespace

SaveReport::SaveReport(const std::string& userId, const std::vector<ChangedPaths::Update>& updates,
                       const std::vector<std::string>& refused) {
  std::size_t kept = 0;
  for (const auto& update : updates) kept += update.size();
  const std::size_t all = kept + refused.size();
  const std::string count = Format("SAVING:False:TID:{0}:Values count:{1}", gettid(), all), paths = SomePaths(updates);
  Crash::Log(count);
  if (GameManager::DebugMode) GameManager::Log(Format("{0}\n{1}", count, Written(updates)));
  Crash::SetCustomKey("fb_ud_user", userId);
  Crash::SetCustomKey("fb_ud_in_count", all);
  Crash::SetCustomKey("fb_ud_out_count", kept);
  Crash::SetCustomKey("fb_ud_skipped", refused.size());
  Crash::SetCustomKey("fb_ud_sample_keys", paths);
  if (!refused.empty()) {
    Crash::SetCustomKey("fb_ud_first_skip_key", refused.front());
    Crash::SetCustomKey("fb_ud_first_skip_type", "invalid_path");
  }
  summary_ = Format("user={0}, in={1}, out={2}, skipped={3}, sampleKeys={4}, t={5}", userId, all, kept, refused.size(), paths,
                    DateTime::Now().ToIso());
  Crash::PersistLastFirebasePreflight("FB preflight (begin). " + summary_);
}

SaveReport::~SaveReport() { Crash::PersistLastFirebasePreflight("FB preflight (end). " + summary_); }
