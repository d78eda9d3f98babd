#pragma once
#include "engine/data/Picture.h"

// A surface in memory that is drawn on in place of the window while it lives.
class RenderTarget {
 public:
  RenderTarget(int width, int height);  // throws std::runtime_error when the driver has no room for it
  ~RenderTarget();                      // what was drawn on before is drawn on again
  RenderTarget(const RenderTarget&) = delete;

  Picture Read() const;

 private:
  void Release();

  int width_, height_, before_ = 0;
  unsigned frame_ = 0, color_ = 0, depth_ = 0;
};
