#include "shell/LoadingPicture.h"

#include "base/Log.h"
#include "core/io/FileCopyJob.h"
#include "engine/files/Folders.h"
#include "shell/ProjectPath.h"

void LoadingPicture::Unpack() {
  const std::string bundle = "InitialBundle";
  const FileCopyJob& files = FileCopyJob::Instance();
  if (!files.DirectoryExists(bundle)) return;
  Safely("copying the loading picture", [&] {
    files.CopyFile(bundle + "/" + Name, ProjectPath::StreamingAssetPath(), Folders::Instance().PersistentData.generic_string(), true);
  });
}
