#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <string_view>

#include "engine/graphics/GlContext.h"

namespace {

std::filesystem::path PicturesFolder(int count, char** arguments) {
  for (int i = 1; i + 1 < count; ++i)
    if (std::string_view(arguments[i]) == "--pictures") return arguments[i + 1];
  return "pictures";
}

void DrawFirstPicture(const std::filesystem::path& folder) {
  const Bytes png = EncodePng(GlContext(1080, 2340).Read());
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "first.png", std::ios::binary).write(reinterpret_cast<const char*>(png.data()), std::streamsize(png.size()));
  std::printf("The pictures are in %s\n", folder.c_str());
}

}  // namespace

int main(int count, char** arguments) {
  try {
    DrawFirstPicture(PicturesFolder(count, arguments));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
