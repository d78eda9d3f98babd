#include "server/Files.h"

#include <sys/stat.h>

#include "base/DateTime.h"
#include "base/io/WholeFile.h"
#include "server/Call.h"

namespace {

DateTime LastWrite(const std::filesystem::path& file) {
  struct stat facts {};
  return ::stat(file.c_str(), &facts) == 0 ? DateTime::FromUnixSeconds(facts.st_mtime) : DateTime::Min();
}

}  // namespace

Answer SendFile(const Call& call, const std::filesystem::path& folder, std::string_view name) {
  const auto file = PathInside(folder, name);
  if (!file) return ErrorAnswer(404, "no such file");
  const DateTime written = LastWrite(*file);  // before the content: a change in between is then sent again, not lost
  const char* kind = name.ends_with(".html") ? "text/html; charset=utf-8" : "application/octet-stream";  // a page is read in a browser
  HttpHeaders headers = {{"Content-Type", kind}, {"Last-Modified", written.ToHttp()}};
  const auto known = DateTime::Parse(call.Header("If-Modified-Since"));
  if (known && written != DateTime::Min() && written <= *known) return {.Status = 304, .Headers = std::move(headers)};
  OpenFile open(*file);
  if (!open) return ErrorAnswer(404, "no such file");
  return {.Headers = std::move(headers), .File = std::move(open)};
}
