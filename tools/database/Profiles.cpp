#include <chrono>
#include <map>
#include <optional>

#include "DatabaseManager.h"
#include "base/Format.h"
#include "base/Log.h"

namespace {

using Clock = std::chrono::steady_clock;

struct Watch {
  Clock::time_point start = Clock::now();
  std::optional<Clock::time_point> end = {};
};
std::map<std::string, Watch> watches;

void Tell(const std::string& tag, std::string_view where) {
  const auto watch = watches.find(tag);
  if (watch == watches.end()) return;
  const std::chrono::duration<double, std::milli> time = watch->second.end.value_or(Clock::now()) - watch->second.start;
  LogInfo(Format("{0} Time: {1}ms{2}", tag, time.count(), where));
}

}  // namespace

void DatabaseManager::StartProfile(const std::string& tag) { watches[tag] = {}; }

void DatabaseManager::LogProfile(const std::string& tag, std::string_view checkPointName) {
  Tell(tag, Format(" at checkPoint: {0}", checkPointName));
}

void DatabaseManager::EndProfile(const std::string& tag) {
  Tell(tag, "");
  if (const auto watch = watches.find(tag); watch != watches.end() && !watch->second.end) watch->second.end = Clock::now();
}
