#pragma once

struct Viewport;

// Smooth outlines where several samples for each pixel would take too long. A figure is drawn into a picture of its own, and where that
// ends it runs out over two pixels of what lies behind.
class Outlines {
 public:
  Outlines();
  ~Outlines();
  Outlines(const Outlines&) = delete;

  static inline bool AreSmooth = true;  // for developers, who want to see the difference

  // From now on everything is drawn there. The part is one pixel wider on each side than what End lays over the rest.
  void Begin(const Viewport& part);
  void End(const Viewport& part);
  void MakeRoom(int width, int height);  // for parts within that; takes long the first time

 private:
  unsigned program_, layout_ = 0, frame_ = 0, picture_ = 0, depth_ = 0, before_ = 0;
  int width_ = 0, height_ = 0;
};
