#pragma once
#include <memory>

#include "engine/data/Math.h"
#include "engine/data/Picture.h"

class Painter;
struct DrawnFigures;
struct Shader;

inline constexpr Vec2 ReferenceScreen{1080, 2340};

// A part of the window or target, in pixels from its lower left corner.
struct Viewport {
  int x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Viewport&, const Viewport&) = default;
};

// Draws what a painter took down, with the OpenGL context that was current when the renderer was made.
class Renderer {
 public:
  Renderer();
  ~Renderer();
  static Renderer& Current();  // the window's, or one that needs no window

  // Makes what draws such surfaces ready, so that their first frame takes no longer than the next. Draws nothing, but may take
  // long for each of the kinds that differ in their pictures.
  static constexpr int KindsOfSurfaces = 4;
  void Prepare(const Shader& shader, int kind);
  void Prepare(const DrawnFigures& figures);  // the same for these, with their meshes and pictures
  // The same for pictures on screens, of which drivers tell sides that are a power of two from others.
  static constexpr int KindsOfPictures = 4;
  void PreparePictures(int kind);
  void Clear(const Color& color);
  // Over what is there already: a camera's picture may lie below.
  void Draw(const Painter& painter, const Viewport& view, Vec2 canvas = ReferenceScreen);
  // The same for the next frame of a window, in which the first so many commands look as they did before.
  void DrawAgain(const Painter& painter, std::size_t still, const Viewport& view, Vec2 canvas = ReferenceScreen);
  struct Difference {
    Rect area;     // of the canvas, in which two lists look different
    Rect unsharp;  // the part of it that looks better when it is drawn once more: all but figures
  };
  Difference Changed(const Painter& now, const Painter& before, const Viewport& view, Vec2 canvas = ReferenceScreen);
  // How much of a figure has come to lie elsewhere since then, by more than so many pixels: from 0 to 1.
  float Moved(const DrawnFigures& now, const DrawnFigures& before, float pixels, const Viewport& view, Vec2 canvas = ReferenceScreen);
  // Keeps everything outside that part as it is, until the whole is named again.
  void DrawWithin(const Rect& part, const Viewport& view, Vec2 canvas = ReferenceScreen);
  // Into a picture of its own, whatever is drawn on at the moment.
  Picture ToPicture(const Painter& painter, int width, int height, Vec2 canvas = ReferenceScreen,
                    const Color& background = {0, 0, 0, 0});

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
  Renderer* before_;
};

// The same with the current renderer: for photos, tests, the gallery and headless runs.
Picture Render(const Painter& painter, int width, int height, Vec2 canvas = ReferenceScreen,
               const Color& background = {0, 0, 0, 0});
