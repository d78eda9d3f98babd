#include "player/ChangedPaths.h"

#include <algorithm>
#include <set>

#include "base/IsControl.h"
#include "base/Log.h"
#include "base/Parse.h"

namespace {

bool IsValid(std::string_view path) {
  return !path.empty() && path.front() != '/' && path.back() != '/' && path.find("//") == path.npos &&
         path.find_first_of(".#$[]") == path.npos && std::ranges::none_of(path, IsControl);
}

bool IsPlaceOfList(std::string_view path) { return ParseInt(path.substr(path.rfind('/') + 1)).has_value(); }

bool LiesBelow(const std::set<std::string, std::less<>>& removed, std::string_view path) {
  for (std::size_t end = path.find('/'); end != path.npos; end = path.find('/', end + 1))
    if (removed.contains(path.substr(0, end))) return true;
  return false;
}

}  // namespace

void ChangedPaths::Remove(const std::string& path) {
  changes_.erase(changes_.lower_bound(path + "/"), changes_.lower_bound(path + "0"));  // '0' follows '/'
  Put(path, std::nullopt);
}

std::vector<ChangedPaths::Update> ChangedPaths::Take() {
  // The end of a list that became shorter and longer again is written over, in the same update as all else.
  std::erase_if(changes_, [this](const auto& change) {
    const auto below = changes_.lower_bound(change.first + "/");
    return !change.second.text && IsPlaceOfList(change.first) && below != changes_.end() && below->first.starts_with(change.first + "/");
  });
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
