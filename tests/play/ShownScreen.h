#pragma once
#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/ScreenPicture.h"

// What a window would show that keeps its picture and gets only what has changed.
class ShownScreen {
 public:
  void Follow(const Ui& ui);  // after each frame
  bool IsWhole(const Ui& ui);  // the same, point for point, as if all of it had just been drawn

 private:
  static constexpr Viewport View{0, 0, 270, 585};

  Renderer& renderer_ = Renderer::Current();
  const RenderTarget target_{View.width, View.height};
  ScreenPicture picture_;
};
