#include <cstdio>
#include <exception>

#include "Program.h"
#include "engine/graphics/Window.h"

int main(int count, char** arguments) {
  try {
    Options options = Options::Read(count, arguments);
    const bool inWindow = options.pictures.empty() && Window::HasDisplay();
    options.isEvening = !inWindow && !options.isGallery;
    if (options.pictures.empty()) options.pictures = "pictures";
    Program program(options);
    if (inWindow) program.RunInWindow();
    else if (options.isEvening) program.DrawEvening();
    else program.DrawPictures();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
