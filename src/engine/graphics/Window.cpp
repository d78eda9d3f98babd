#include "engine/graphics/Window.h"

#include <EGL/egl.h>
#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/graphics/GlContext.h"

namespace {

constexpr float PartOfDisplay = 0.9f;  // leaves room for the desktop's own bars

struct Area {
  int width = 0, height = 0;
};

// The largest view of that shape in the middle of an area.
Viewport Fit(Vec2 shape, Area area) {
  const float scale = std::min(float(area.width) / shape.x, float(area.height) / shape.y);
  const int width = std::max(1, int(std::lround(shape.x * scale))), height = std::max(1, int(std::lround(shape.y * scale)));
  return {(area.width - width) / 2, (area.height - height) / 2, width, height};
}

Area FirstSize(Vec2 shape) {
  SDL_Rect display{0, 0, 1280, 1024};
  SDL_GetDisplayUsableBounds(0, &display);
  const Viewport view = Fit(shape, {int(float(display.w) * PartOfDisplay), int(float(display.h) * PartOfDisplay)});
  return {std::min(view.width, int(shape.x)), std::min(view.height, int(shape.y))};
}

[[noreturn]] void Fail(const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); }

}  // namespace

struct Window::Driver {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  bool keepsPicture = false;

  ~Driver() {
    Close();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  void Close() {
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    context = nullptr;
    window = nullptr;
  }

  void Open(const std::string& title, Vec2 shape) {
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) Fail("there is no display");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    // Which driver it is shows only afterwards, and one that draws with the processor is too slow for smooth edges.
    const bool isSmooth = OpenWith(SmoothSamples, title, shape) && !DrawsOnCpu();
    if (!isSmooth) Close();
    if (!isSmooth && !OpenWith(0, title, shape)) Fail(window ? "the display can't show OpenGL ES 3" : "no window opens");
    SDL_ShowWindow(window);
    SDL_SetWindowMinimumSize(window, int(shape.x) / 4, int(shape.y) / 4);
    SDL_GL_SetSwapInterval(1);
    keepsPicture = DrawsOnCpu() && KeepPicture();  // a graphics chip draws everything faster than it finds the old picture
  }

  static bool KeepPicture() {
    return eglSurfaceAttrib(eglGetCurrentDisplay(), eglGetCurrentSurface(EGL_DRAW), EGL_SWAP_BEHAVIOR, EGL_BUFFER_PRESERVED);
  }

  bool OpenWith(int samples, const std::string& title, Vec2 shape) {
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    const Area size = FirstSize(shape);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width, size.height,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    return context;
  }

  Area Pixels() const {
    Area area;
    SDL_GL_GetDrawableSize(window, &area.width, &area.height);
    return area;
  }
  Area Points() const {
    Area area;
    SDL_GetWindowSize(window, &area.width, &area.height);
    return area;
  }
};

namespace {

void MoveIntoView(SDL_Event& event, const Viewport& view, Area window) {
  const auto move = [&](int& x, int& y) { x -= view.x, y -= view.y; };
  switch (event.type) {
    case SDL_MOUSEMOTION: move(event.motion.x, event.motion.y); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: move(event.button.x, event.button.y); break;
    case SDL_MOUSEWHEEL: move(event.wheel.mouseX, event.wheel.mouseY); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      event.tfinger.x = (event.tfinger.x * float(window.width) - float(view.x)) / float(view.width);
      event.tfinger.y = (event.tfinger.y * float(window.height) - float(view.y)) / float(view.height);
      break;
    default: break;
  }
}

}  // namespace

bool Window::HasDisplay() {
  const auto isSet = [](const char* name) { return SDL_getenv(name) && *SDL_getenv(name); };
  return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

Window::Window(const std::string& title, Vec2 shape) : driver_(new Driver), shape_(shape) { driver_->Open(title, shape); }
Window::~Window() = default;

bool Window::Poll(const std::function<void(const SDL_Event&)>& handle) {
  const Area points = driver_->Points();
  const Viewport view = Fit(shape_, points);
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    if (event.type == SDL_QUIT) return false;
    hasLostPicture_ |= event.type == SDL_WINDOWEVENT;
    MoveIntoView(event, view, points);
    handle(event);
  }
  return true;
}

bool Window::IsHidden() const { return SDL_GetWindowFlags(driver_->window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN); }

Viewport Window::View() const { return Fit(shape_, driver_->Pixels()); }

Vec2 Window::ViewInPoints() const {
  const Viewport view = Fit(shape_, driver_->Points());
  return {float(view.width), float(view.height)};
}

Picture Window::Read() const {
  const Viewport view = View();
  Picture picture(view.width, view.height);
  glReadPixels(view.x, view.y, view.width, view.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
  return picture;
}

bool Window::KeepsPicture() const { return driver_->keepsPicture; }

void Window::Present() { SDL_GL_SwapWindow(driver_->window); }
