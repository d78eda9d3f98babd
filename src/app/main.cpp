#include <cstdio>
#include <exception>
#include <filesystem>
#include <string_view>

#include "Showcase.h"
#include "base/io/WholeFile.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Window.h"

namespace {

std::filesystem::path PicturesFolder(int count, char** arguments) {
  for (int i = 1; i + 1 < count; ++i)
    if (std::string_view(arguments[i]) == "--pictures") return arguments[i + 1];
  return "pictures";
}

void DrawPictures(const std::filesystem::path& folder) {
  const std::pair<const char*, void (*)(Painter&)> screens[] = {
      {"contests.png", DrawContests}, {"dressing.png", DrawDressing}, {"popup.png", DrawPopup}};
  for (const auto& [name, draw] : screens) {
    Painter painter;
    draw(painter);
    const Bytes png = EncodePng(Render(painter, int(ReferenceScreen.x), int(ReferenceScreen.y)));
    WriteWholeFile(folder / name, {reinterpret_cast<const char*>(png.data()), png.size()});
  }
  std::printf("The pictures are in %s\n", folder.c_str());
}

void ShowWindow() {
  Window window("Atelier");
  Renderer renderer;
  Painter painter;
  DrawContests(painter);
  while (window.Poll([](const SDL_Event&) {})) {
    renderer.Clear({0.1f, 0.08f, 0.11f, 1});
    renderer.Draw(painter, window.View());
    window.Present();
  }
}

}  // namespace

int main(int count, char** arguments) {
  try {
    if (Window::HasDisplay()) ShowWindow();
    else DrawPictures(PicturesFolder(count, arguments));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
