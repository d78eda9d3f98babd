#pragma once
#include <string>

#include "platform/CloudFiles.h"

// Downloads files that the makers publish in the cloud.
class FirebaseStorageService {
 public:
  // By the file's path there, such as "appdb/1/app.db". After a failure, which has a text, the local file is what it was.
  void Download(const std::string& reference, const std::string& localFile, CloudFiles::OnProgress onProgress,
                CloudFiles::OnDone onDone) const;
};
