#pragma once
#include <optional>

#include "engine/graphics/RenderTarget.h"
#include "engine/graphics/Renderer.h"

// Smooth edges where several samples for each pixel of every frame would take too long. A figure that moves is drawn into a picture of
// its own, and where that ends it runs out over two pixels of what lies behind. One that stands still has the samples, as on photos.
class Outlines {
 public:
  Outlines();
  ~Outlines();
  Outlines(const Outlines&) = delete;

  static inline bool AreSmooth = true;  // for developers, who want to see the difference

  static Viewport WithNeighbours(const Viewport& part) { return {part.x - 1, part.y - 1, part.width + 2, part.height + 2}; }

  // What is drawn until End belongs to the figure: what moves also on the part's neighbours, which End leaves as they were.
  void Begin(const Viewport& part, bool isStill);
  void End();
  void MakeRoom(int width, int height);  // for parts within that; takes long the first time

 private:
  void Lay(unsigned on, bool runsOut) const;

  unsigned program_, layout_ = 0, frame_ = 0, picture_ = 0, depth_ = 0, before_ = 0;
  int width_ = 0, height_ = 0;
  std::optional<RenderTarget> samples_;
  unsigned sampledFrame_ = 0;
  Viewport part_;
  bool isStill_ = false;
};
