#pragma once
#include <functional>
#include <string>

// Unpacks archives in the background, one entry after another.
class Archiver {
 public:
  static constexpr const char* Extension = ".zip";

  // Returns at once. An entry that can't be written is logged and counts as done; nothing is left of it, and what stood
  // there before stays. When the archive can't be read or an argument is wrong, that is logged and nobody is called back.
  // Without overwrite, the first file that exists ends the job, and no progress is told.
  static void Decompress(const std::string& source, const std::string& destination, bool overwrite,
                         std::function<void()> onComplete = {}, std::function<void(int done, int count)> onProgress = {});

  // A folder becomes an archive, a single file a gzip stream. Throws where a file stands that isn't to be replaced.
  static void Compress(const std::string& source, const std::string& destination, bool replaceExisting);
};
