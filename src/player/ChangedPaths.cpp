#include "player/ChangedPaths.h"

#include <algorithm>
#include <set>

#include "base/IsControl.h"
#include "base/Log.h"

namespace {

bool IsValid(std::string_view path) {
  return !path.empty() && path.front() != '/' && path.back() != '/' && path.find("//") == path.npos &&
         path.find_first_of(".#$[]") == path.npos && std::ranges::none_of(path, IsControl);
}

bool LiesBelow(const std::set<std::string, std::less<>>& removed, std::string_view path) {
  for (std::size_t end = path.find('/'); end != path.npos; end = path.find('/', end + 1))
    if (removed.contains(path.substr(0, end))) return true;
  return false;
}

}  // namespace

void ChangedPaths::Remove(const std::string& path) {
  const auto eraseBelow = [&](auto& all) { all.erase(all.lower_bound(path + "/"), all.lower_bound(path + "0")); };  // '0' follows '/'
  eraseBelow(changes_), eraseBelow(lists_);
  lists_.erase(path);
  Put(path, std::nullopt);
}

std::vector<ChangedPaths::Update> ChangedPaths::Take() {
  std::vector<std::pair<std::string, Change>> waiting(changes_.begin(), changes_.end());
  changes_.clear();
  refused_.clear();
  std::erase_if(waiting, [this](const auto& change) {
    if (IsValid(change.first)) return false;
    LogWarning("The cloud can't store the path " + refused_.emplace_back(change.first));
    return true;
  });
  std::ranges::sort(waiting, {}, [](const auto& change) { return change.second.number; });

  std::vector<Update> updates;
  while (!waiting.empty()) {
    Update& update = updates.emplace_back();
    std::set<std::string, std::less<>> removed;
    std::vector<std::pair<std::string, Change>> later;
    for (auto& [path, change] : waiting) {
      if (update.size() >= MostInOneUpdate || LiesBelow(removed, path)) {
        later.emplace_back(std::move(path), std::move(change));
        continue;
      }
      if (!change.text) removed.insert(path);
      update.emplace_back(std::move(path), std::move(change.text));
    }
    waiting = std::move(later);
  }
  return updates;
}
