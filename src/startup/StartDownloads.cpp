#include <filesystem>

#include "avatar/AssetOzuManager.h"
#include "avatar/CharacterManager.h"
#include "avatar/StoredFigure.h"
#include "base/io/ZipFile.h"
#include "core/io/Archiver.h"
#include "core/io/FileCopyJob.h"
#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "data/db/Animation.h"
#include "data/db/Item.h"
#include "data/db/Product.h"
#include "engine/files/Folders.h"
#include "engine/loop/TaskPool.h"
#include "player/UserPreferenceService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/FontManager.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "startup/StartViewModel.h"

using Funnel = StatisticsService::LoadFunnel;

namespace {

constexpr const char* Bundle = "InitialBundle";

std::string ZipPath() { return ProjectPath::SAVE_PATH() + "Images/2x/3DPackages/Asset.zip"; }
std::string UnzipPath() { return ProjectPath::SAVE_PATH() + "Images/2x/3DPackages/Asset/"; }

// Unpacking a damaged one would never end. What it holds comes from the content server then.
bool IsArchive(const std::string& path) {
  if (!std::filesystem::exists(path)) return false;
  bool isWhole = false;
  Safely("reading " + path, [&] {
    Tovani::IO::Compression::ZipFile::Read(path).CheckSize();
    isWhole = true;
  });
  return isWhole;
}

// What can't be opened is deleted, or the server would say for ever that there is nothing newer.
std::shared_ptr<AppDataService> OpenCatalogue(const std::string& name) {
  if (!ResourcesManager::Exists(name)) return nullptr;
  const std::string file = ResourcesManager::GetLocalPath(name);
  try {
    if (std::filesystem::is_empty(file)) throw std::runtime_error("nothing is in it");  // SQLite would take it for a new one
    return std::make_shared<AppDataService>(file);
  } catch (const std::exception& error) {
    LogException("opening " + name, error);
    ResourcesManager::Delete(name);
    return nullptr;
  }
}

// Her skin, and what she wears when the player sees her for the first time.
std::vector<std::string> FirstPackages() {
  CharacterManager& characters = *CharacterManager::Instance();
  std::vector<std::string> names;
  for (const auto& animated : {characters.DefaultExpression(), characters.DefaultPose()})
    if (animated && animated->Animation())
      names.push_back(AssetOzuManager::GetAnimationPath(animated->Animation()->AssetLibraryAnimationId));
  for (const auto* products : {&characters.DefaultItems(), &characters.PresetItems()})
    for (const auto& product : *products)
      if (product->ProductType() == Tovani::KIV::DB::ProductType::Ozu) names.push_back(product->Item()->OzuFileName());
  const Ref<AssetOzuManager> packages = AssetOzuManager::Instance();
  for (const auto& skin : {packages->BodyOzu(), packages->HeadOzu()}) names.push_back(skin->FilePath);
  return names;
}

}  // namespace

// The databases

void StartViewModel::DownloadAppDB(const TaskLoader& loader) {
  const std::string version = GameManager::DatabaseVersion(), name = Format("appdb/{0}/app.db", version);
  GameManager::Log("db ver: " + version);
  const bool wasThere = ResourcesManager::Exists(name);
  const std::function<void(bool)> use = Weakly(this, [=, this](bool isOpen) {
    if (!isOpen && wasThere) return DownloadAppDB(loader);  // anew: the damaged one is gone
    if (!isOpen) return ShowServerDownPopup();
    Safely("remembering the version", [&] { Service<UserPreferenceService>()->SetString("required_appdb_version", version); });
    Finish(loader, "DownloadAppDB", Funnel::DOWNLOAD_APP_DB);
  });
  GameManager::LoadDatabase(name, nullptr, Weakly(this, [=, this](bool isHere) {
    if (isHere) SetupDB(name, use);
    else ShowServerDownPopup();
  }));
}

void StartViewModel::SetupDB(const std::string& name, std::function<void(bool)> onReady) {
  GameManager::Log("Setting up DB");
  TaskPool::Shared().Run([name, onReady] {
    MainThread::Post([onReady, catalogue = OpenCatalogue(name)] {
      if (catalogue) Service<AppDataService>() = catalogue;
      onReady(catalogue != nullptr);
    });
  });
}

void StartViewModel::DownloadLanguageDB(const TaskLoader& loader) {
  const auto& language = LocalizationService::SelectedLanguage();
  FontManager::Instance()->SetLanguage(language.SystemLanguage);
  const auto finish = [loader] { Finish(loader, "DownloadLanguageDB", Funnel::DOWNLOAD_LANGUAGE_DB); };
  GameManager::Instance()->SetLanguageDB(language, nullptr, finish, Weakly(this, [this, loader] { DownloadLanguageDB(loader); }));
}

// What came with the game, so that a first start has less to download

void StartViewModel::CopyInitialBundle(const TaskLoader& loader) {
  const FileCopyJob& files = FileCopyJob::Instance();
  const auto finish = [loader] { loader.FinishTask("CopyInitialBundle"); };
  if (!needDownloadAppDB_ || !files.DirectoryExists(Bundle)) return finish();
  LoadingPicture::Unpack();  // seen before the rest is there
  OnPropertyChanged<&StartViewModel::LoadingImagePath>();
  const std::string folder = Folders::Instance().PersistentData.generic_string();
  files.CopyDirectory(ProjectPath::StreamingAssetPath(), folder, Bundle, {"LoadingScreenImage"},
                      [](float, float) {}, finish);
}

void StartViewModel::DecompressInitialBundle(const TaskLoader& loader) {
  const auto finish = [loader] { loader.FinishTask("DecompressInitialBundle"); };
  if (!needDownloadAppDB_) return finish();
  TaskPool::Shared().Run([finish] {
    std::error_code noRoom;
    std::filesystem::create_directories(UnzipPath(), noRoom);
    if (!noRoom && IsArchive(ZipPath())) Archiver::Decompress(ZipPath(), UnzipPath(), true, finish);
    else finish();
  });
}

void StartViewModel::DeleteInitialZip(const TaskLoader& loader) {
  TaskPool::Shared().Run([loader] {
    std::error_code error;
    std::filesystem::remove(ZipPath(), error);
    if (error) LogError("Asset.zip can't be deleted: " + error.message());
    loader.FinishTask("DeleteInitialZip");
  });
}

void StartViewModel::PreLoadOzu(const TaskLoader& loader) {
  AssetOzuManager::Instance()->Init({"Avatar/", "3DPackages/Animation/", "3DPackages/Material/"});
  const std::vector<std::string> names = FirstPackages();
  KeepOnlyFittingPackages(names, Weakly(this, [=] { LoadFirstPackages(loader, names); }));
}

// What isn't there after this comes when she wears it.
void StartViewModel::LoadFirstPackages(const TaskLoader& loader, const std::vector<std::string>& names) {
  const Ref<AssetOzuManager> packages = AssetOzuManager::Instance();
  const auto finish = [loader](bool success) {
    if (!success) LogError("fail to pre-load ozu");
    Finish(loader, "PreLoadOzu", Funnel::PRELOAD_OZU);
  };
  // The first frame that shows her would have to read what isn't read by then.
  ResourcesManager::Instance()->Load(names, [packages, names, finish](bool) {
    if (packages) packages->PreloadOzu(names, finish);
  }, [](std::int64_t, std::int64_t) {});
}
