#include "Options.h"

#include <stdexcept>

#include "base/Parse.h"

namespace {

void ReadSize(const std::string& text, Options& options) {
  const std::size_t x = text.find('x');
  const auto width = ParseInt(text.substr(0, x)), height = x == std::string::npos ? std::nullopt : ParseInt(text.substr(x + 1));
  if (!width || !height || *width < 100 || *height < 100 || *width > 8000 || *height > 8000) throw std::runtime_error(Options::Usage);
  options.width = *width;
  options.height = *height;
}

}  // namespace

Options Options::Read(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string name = arguments[i];
    if (name == "--gallery") {
      options.isGallery = true;
      continue;
    }
    const std::string value = ++i < count ? arguments[i] : "";
    if (value.empty()) throw std::runtime_error(Usage);
    if (name == "--pictures") options.pictures = value;
    else if (name == "--screen") options.screen = value;
    else if (name == "--language") options.language = value;
    else if (name == "--size") ReadSize(value, options);
    else throw std::runtime_error(Usage);
  }
  options.isGallery = options.isGallery || !options.pictures.empty() || !options.screen.empty();
  return options;
}
