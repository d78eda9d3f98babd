#include "base/io/ZipSource.h"

#include <zip.h>

#include <memory>

#include "base/io/Stream.h"

namespace {

struct Source {
  Stream& stream;
  zip_error_t error{};
};

zip_int64_t Describe(Stream& stream, void* data, zip_uint64_t length) {
  if (length < sizeof(zip_stat_t)) return -1;
  auto* status = static_cast<zip_stat_t*>(data);
  zip_stat_init(status);
  status->size = zip_uint64_t(stream.Length());
  status->valid = ZIP_STAT_SIZE;
  return sizeof(zip_stat_t);
}

zip_int64_t Seek(Source& source, void* data, zip_uint64_t length) {
  const auto target = zip_source_seek_compute_offset(zip_uint64_t(source.stream.Position()), zip_uint64_t(source.stream.Length()),
                                                     data, length, &source.error);
  if (target >= 0) source.stream.Seek(target);
  return target < 0 ? -1 : 0;
}

zip_int64_t Serve(Source& source, void* data, zip_uint64_t length, zip_source_cmd_t command) {
  switch (command) {
    case ZIP_SOURCE_OPEN: return source.stream.Seek(0);
    case ZIP_SOURCE_READ: return zip_int64_t(source.stream.Read({static_cast<std::uint8_t*>(data), std::size_t(length)}));
    case ZIP_SOURCE_SEEK: return Seek(source, data, length);
    case ZIP_SOURCE_TELL: return source.stream.Position();
    case ZIP_SOURCE_STAT: return Describe(source.stream, data, length);
    case ZIP_SOURCE_ERROR: return zip_error_to_data(&source.error, data, length);
    case ZIP_SOURCE_CLOSE: return 0;
    case ZIP_SOURCE_SUPPORTS:
      return zip_source_make_command_bitmap(ZIP_SOURCE_OPEN, ZIP_SOURCE_READ, ZIP_SOURCE_CLOSE, ZIP_SOURCE_STAT, ZIP_SOURCE_ERROR,
                                            ZIP_SOURCE_FREE, ZIP_SOURCE_SEEK, ZIP_SOURCE_TELL, ZIP_SOURCE_SUPPORTS, -1);
    default: zip_error_set(&source.error, ZIP_ER_OPNOTSUPP, 0); return -1;
  }
}

// No exception may cross the library.
zip_int64_t Answer(void* user, void* data, zip_uint64_t length, zip_source_cmd_t command) {
  auto* source = static_cast<Source*>(user);
  if (command == ZIP_SOURCE_FREE) return delete source, 0;
  try {
    return Serve(*source, data, length, command);
  } catch (const std::exception&) {
    zip_error_set(&source->error, ZIP_ER_READ, 0);
    return -1;
  }
}

}  // namespace

zip_source* ZipSourceOf(Stream& stream, zip_error* error) {
  auto source = std::make_unique<Source>(Source{stream});
  zip_source_t* made = zip_source_function_create(Answer, source.get(), error);
  if (made) source.release();
  return made;
}
