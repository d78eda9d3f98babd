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
  const std::string known = StoredFigure();  // the answer overwrites the file that says so
  const auto remember = [](const std::string& figure) { Service<UserPreferenceService>()->SetString(UserPreferenceTag::Figure, figure); };
  if (!known.empty()) Safely("remembering the wardrobe", [&] { remember(known); });
  const auto compare = [=](bool success, const std::string&, const auto& content) {
    const std::string figure = success ? TextOf(content) : "";
    if (figure.empty() || figure == known) return then();
    const auto change = [=](bool areHere) {
      Safely("changing the wardrobe", [&] {
        if (!areHere) return ResourcesManager::Delete(Wardrobe);  // else it would say at the next start that they are
        DeleteOlderThan(now);
        // Last: whoever is interrupted does it again.
        remember(figure);
      });
      then();
    };
    if (first.empty()) change(true);
    else ResourcesManager::Instance()->LoadAnew(first, change);
  };
  ResourcesManager::Instance()->LoadFromNetwork(Wardrobe, compare);
}
