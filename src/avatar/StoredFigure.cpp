#include "avatar/StoredFigure.h"

#include <filesystem>

#include "player/UserPreferenceService.h"
#include "shell/ProjectPath.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"

namespace {

constexpr const char* Wardrobe = "Avatar/Figure.txt";  // names a server's packages, which are made for one another

std::string TextOf(const ResourcesManager::Content& content) {
  const Bytes data = content ? ReadUpTo(*content) : Bytes();
  return {data.begin(), data.end()};
}

// What came with the game says so itself.
std::string StoredFigure() {
  const std::string known = Service<UserPreferenceService>()->GetString(UserPreferenceTag::Figure);
  return known.empty() && ResourcesManager::Exists(Wardrobe) ? TextOf(ResourcesManager::GetStream(Wardrobe)) : known;
}

// True once all have come.
void FetchAnew(const std::vector<std::string>& names, std::function<void(bool)> done) {
  if (names.empty()) return done(true);
  const auto left = std::make_shared<std::size_t>(names.size()), missed = std::make_shared<std::size_t>(0);
  for (const std::string& name : names)
    ResourcesManager::Instance()->LoadFromNetwork(name, [=](bool success, auto&&...) {
      if (!success) ++*missed;
      if (--*left == 0) done(*missed == 0);
    });
}

void DeleteOlderThan(std::filesystem::file_time_type time) {
  std::error_code error;
  for (const char* folder : {"Avatar", "3DPackages", "Images"})
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ProjectPath::SAVE_PATH() + folder, error))
      if (entry.is_regular_file(error) && entry.last_write_time() < time && !std::filesystem::remove(entry, error))
        LogError(Format("{0} can't be deleted: {1}", entry.path(), error.message()));
}

}  // namespace

void KeepOnlyFittingPackages(std::vector<std::string> first, std::function<void()> then) {
  std::erase_if(first, [](const std::string& name) { return !ResourcesManager::Exists(name); });
  const auto now = std::filesystem::file_time_type::clock::now();
  const auto compare = [=, known = StoredFigure()](bool success, const std::string&, const auto& content) {
    const std::string figure = success ? TextOf(content) : "";
    if (figure.empty() || figure == known) return then();
    FetchAnew(first, [=](bool areHere) {
      Safely("changing the wardrobe", [&] {
        if (!areHere) return ResourcesManager::Delete(Wardrobe);  // else it would say at the next start that they are
        DeleteOlderThan(now);
        // Last: whoever is interrupted does it again.
        Service<UserPreferenceService>()->SetString(UserPreferenceTag::Figure, figure);
      });
      then();
    });
  };
  ResourcesManager::Instance()->LoadFromNetwork(Wardrobe, compare);
}
