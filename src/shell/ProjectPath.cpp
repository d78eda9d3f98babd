#include "shell/ProjectPath.h"

#include <algorithm>
#include <filesystem>

#include "base/Log.h"
#include "engine/files/Folders.h"
#include "shell/BuildManager.h"

namespace {

std::string FolderText(const std::filesystem::path& folder) { return folder.generic_string() + "/"; }

}  // namespace

std::string ProjectPath::SAVE_PATH() { return FolderText(Folders::Instance().PersistentData); }
std::string ProjectPath::StreamingAssetPath() { return Folders::Instance().StreamingAssets.generic_string(); }
std::string ProjectPath::CSVPath() { return FolderText(Folders::Instance().ProjectData); }

std::string ProjectPath::GENERATED_PATH() {
  const std::string folder = SAVE_PATH() + "Generated/";
  CreateFolders({folder});
  return folder;
}

bool ProjectPath::IsAWS(LoadLocation location) {
  return location == LoadLocation::AWS_DEV || location == LoadLocation::AWS_STAGE || location == LoadLocation::AWS_PRODUCTION;
}

std::string ProjectPath::STORAGE_PATH() {
  const BuildInfo& build = BuildManager::Info();
  switch (build.LoadLocation) {
    case LoadLocation::ACP: return build.Endpoints.ACP_STORAGE_PATH;
    case LoadLocation::FIREBASE: return build.Endpoints.FIREBASE_STORAGE_PATH;
    case LoadLocation::FIREBASE_TEST: return "";
    default: return build.Endpoints.AWS_STORAGE_PATH;
  }
}

std::string ProjectPath::CONTEST_SERVER_PATH() {
  const BuildInfo& build = BuildManager::Info();
  switch (build.ContestServerLocation) {
    case LoadLocation::ACP: return build.Endpoints.ACP_CONTEST_SERVER_PATH;
    case LoadLocation::AWS_DEV: return build.Endpoints.AWS_DEV_CONTEST_SERVER_PATH;
    case LoadLocation::AWS_STAGE: return build.Endpoints.AWS_STAGE_CONTEST_SERVER_PATH;
    case LoadLocation::AWS_PRODUCTION: return build.Endpoints.AWS_PRODUCTION_CONTEST_SERVER_PATH;
    case LoadLocation::FIREBASE: LogError("FIREBASE PATH NOT SET."); return "";
    case LoadLocation::FIREBASE_TEST: break;
  }
  return "";
}

std::string ProjectPath::PathCombine(std::string_view basePath, std::initializer_list<std::string_view> parts) {
  std::string path(basePath);
  for (const std::string_view part : parts) {
    path = (std::filesystem::path(path) / part).string();
    std::ranges::replace(path, '\\', '/');
  }
  return path;
}

void ProjectPath::CreateFolders(std::initializer_list<std::string_view> folders) {
  for (const std::string_view folder : folders) {
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) LogError("Exception creating folders:" + error.message());
  }
}
