#pragma once
#include <memory>

// OpenGL ES 3 without any window: what is drawn goes into a RenderTarget.
class GlContext {
 public:
  GlContext();  // and uses it. Throws std::runtime_error when the machine has no such driver
  ~GlContext();

  void Use();  // for all drawing that follows

 private:
  struct Driver;
  std::unique_ptr<Driver> driver_;
};
