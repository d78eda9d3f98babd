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

}  // namespace

void KeepOnlyFittingPackages(std::function<void()> then) {
  const auto compare = [then = std::move(then), known = StoredFigure()](bool success, const std::string&, const auto& content) {
    const std::string figure = success ? TextOf(content) : "";
    if (!figure.empty() && figure != known)
      for (const char* folder : {"Avatar", "3DPackages", "Images"}) {
        std::error_code error;
        std::filesystem::remove_all(ProjectPath::SAVE_PATH() + folder, error);
        if (error) LogError(Format("{0} can't be deleted: {1}", folder, error.message()));
      }
    // Last: whoever is interrupted does it again.
    if (!figure.empty())
      Safely("remembering the figure", [&] { Service<UserPreferenceService>()->SetString(UserPreferenceTag::Figure, figure); });
    then();
  };
  ResourcesManager::Instance()->LoadFromNetwork(Wardrobe, compare);
}
