#pragma once
#include "engine/data/Picture.h"

// A surface in memory that is drawn on in place of the window while it lives.
class RenderTarget {
 public:
  // Several samples for each pixel smooth the edges of figures; the driver may have fewer than asked for. Throws
  // std::runtime_error when it has no room for the picture.
  RenderTarget(int width, int height, int samples = 1);
  ~RenderTarget();  // what was drawn on before is drawn on again
  RenderTarget(const RenderTarget&) = delete;

  int Samples() const { return samples_; }
  void Wait() const;  // until all is drawn
  Picture Read() const;

 private:
  void Attach(unsigned format, unsigned place, unsigned& buffer) const;
  Picture ReadPixels() const;
  void Release();

  int width_, height_, samples_, before_ = 0;
  unsigned frame_ = 0, color_ = 0, depth_ = 0;
};
