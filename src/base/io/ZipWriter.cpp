#include "base/io/ZipWriter.h"

#include <zip.h>

#include <memory>
#include <stdexcept>

namespace {

using Archive = std::unique_ptr<zip_t, void (*)(zip_t*)>;

[[noreturn]] void Fail(const std::filesystem::path& file, const char* why) {
  throw std::runtime_error(file.string() + " was not packed: " + why);
}

Archive Create(const std::filesystem::path& path) {
  int error = 0;
  if (zip_t* made = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error)) return Archive(made, zip_discard);
  zip_error_t text;
  zip_error_init_with_code(&text, error);
  const std::string why = zip_error_strerror(&text);
  zip_error_fini(&text);
  Fail(path, why.c_str());
}

}  // namespace

void WriteZip(const std::filesystem::path& archive, const std::vector<FileToPack>& files) {
  Archive zip = Create(archive);
  for (const auto& [file, name] : files) {
    zip_source_t* source = zip_source_file(zip.get(), file.c_str(), 0, 0);
    if (source && zip_file_add(zip.get(), name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0) continue;
    zip_source_free(source);
    Fail(file, zip_strerror(zip.get()));
  }
  if (zip_close(zip.get()) != 0) Fail(archive, zip_strerror(zip.get()));
  zip.release();  // closing has freed it
}
