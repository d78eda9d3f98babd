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

void Add(zip_t* zip, zip_source_t* source, const std::string& name, const std::filesystem::path& file) {
  if (source && zip_file_add(zip, name.c_str(), source, ZIP_FL_ENC_UTF_8) >= 0) return;
  zip_source_free(source);
  Fail(file, zip_strerror(zip));
}

void Close(Archive zip, const std::filesystem::path& archive) {
  if (zip_close(zip.get()) != 0) Fail(archive, zip_strerror(zip.get()));
  zip.release();  // closing has freed it
}

}  // namespace

void WriteZip(const std::filesystem::path& archive, const std::vector<FileToPack>& files) {
  Archive zip = Create(archive);
  for (const auto& [file, name] : files) Add(zip.get(), zip_source_file(zip.get(), file.c_str(), 0, 0), name, file);
  Close(std::move(zip), archive);
}

void WriteZip(const std::filesystem::path& archive, const std::vector<DataToPack>& entries) {
  constexpr zip_uint16_t FirstDay = 1 << 5 | 1;  // of January 1980, as archives write it
  Archive zip = Create(archive);
  for (zip_uint64_t i = 0; i < entries.size(); ++i) {
    const auto& [name, data] = entries[i];
    Add(zip.get(), zip_source_buffer(zip.get(), data.data(), data.size(), 0), name, archive);
    zip_file_set_dostime(zip.get(), i, 0, FirstDay, 0);
    zip_set_file_compression(zip.get(), i, ZIP_CM_DEFLATE, 9);
  }
  Close(std::move(zip), archive);
}
