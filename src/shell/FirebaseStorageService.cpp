#include "shell/FirebaseStorageService.h"

#include "platform/Platform.h"
#include "shell/GameManager.h"

void FirebaseStorageService::Download(const std::string& reference, const std::string& localFile,
                                      CloudFiles::OnProgress onProgress, CloudFiles::OnDone onDone) const {
  const auto done = [onDone = std::move(onDone)](const std::string& error) {
    if (!error.empty()) GameManager::Log(error);
    onDone(error);
  };
  Platform::Instance().CloudFiles->Download(reference, localFile, std::move(onProgress), done);
}
