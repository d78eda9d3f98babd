#include "shell/EventFiles.h"

#include <filesystem>

#include "base/Log.h"
#include "base/io/WholeFile.h"
#include "data/LocalizationService.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"
#include "shell/FirebaseStorageService.h"
#include "shell/GameManager.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"

using Tovani::KIV::Localization::LocalizationService;

namespace {

std::filesystem::path LocalPath(const std::string& name) { return std::filesystem::path(ProjectPath::SAVE_PATH()) / name; }

}  // namespace

// The files of one question, side by side.
class EventFiles::Batch : public std::enable_shared_from_this<Batch> {
 public:
  Batch(std::vector<File> files, std::function<void(bool)> done) : files_(std::move(files)), done_(std::move(done)), left_(files_.size()) {}

  void Begin() {
    for (const File& file : files_) {
      if (GameManager::DebugMode || !std::filesystem::exists(LocalPath(file.Name))) Download(file);
      else Read(file, true);
    }
  }

 private:
  void Download(const File& file) {
    const auto answered = [self = shared_from_this(), &file](const std::string& error) {
      if (!error.empty()) LogWarning(Format("{0}: {1}", file.Name, error));
      self->Read(file, false);  // in debug mode the old one is still there
    };
    try {
      Service<FirebaseStorageService>()->Download(file.Name, LocalPath(file.Name), {}, answered);
    } catch (const std::exception& error) {
      answered(error.what());
    }
  }

  void Read(const File& file, bool mayFetch) {
    TaskPool::Shared().Run([self = shared_from_this(), &file, mayFetch] {
      const auto text = ReadWholeFile(LocalPath(file.Name));
      const bool isRead = text && file.Read(JsonText(*text).Root());
      MainThread::Post([self, &file, mayFetch, isRead] { self->OnRead(file, mayFetch, isRead); });
    });
  }

  void OnRead(const File& file, bool mayFetch, bool isRead) {
    if (isRead) return Finish(true);
    std::error_code ignored;
    std::filesystem::remove(LocalPath(file.Name), ignored);
    if (mayFetch) return Download(file);
    LogError(Format("{0} can't be read", file.Name));
    Finish(false);
  }

  void Finish(bool isHere) {
    areHere_ &= isHere;
    if (--left_ == 0) Safely("an event's files", [this] { done_(areHere_); });
  }

  const std::vector<File> files_;
  const std::function<void(bool)> done_;
  std::size_t left_;
  bool areHere_ = true;
};

int EventFiles::Version(Setting released, Setting makers) { return Version(released, makers, GameManager::DebugMode); }
int EventFiles::Version(Setting released, Setting makers, bool isForMakers) {
  return Service<FirebaseRemoteConfigService>()->GetConfigNumberByTag(isForMakers ? makers : released);
}

std::string EventFiles::LanguageTag() { return LocalizationService::SelectedLanguage().Tag; }

void EventFiles::FetchAll(std::vector<File> files, std::function<void(bool areHere)> done) {
  std::make_shared<Batch>(std::move(files), std::move(done))->Begin();
}
