#pragma once
#include <memory>

#include "engine/data/Picture.h"

// Where OpenGL ES 3 draws: here a surface in memory, without any window.
class GlContext {
 public:
  // Throws std::runtime_error when the machine has no such driver.
  GlContext(int width, int height);
  ~GlContext();

  int Width() const { return width_; }
  int Height() const { return height_; }
  Picture Read() const;  // what was drawn last

 private:
  struct Driver;
  std::unique_ptr<Driver> driver_;
  int width_, height_;
};
