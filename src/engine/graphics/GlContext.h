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

// Whether the driver in use has no graphics chip to draw with.
bool DrawsOnCpu();

unsigned FrameDrawnOn();  // the window's, or that of a target

inline constexpr int SmoothSamples = 4;  // for each pixel; on a processor only photos have them, and windows have Outlines
