#pragma once

struct Viewport;

// From one frame that can be drawn on to the same place of another one, which has one sample for each pixel.
void CopyPart(const Viewport& part, unsigned from, unsigned to);

// Remembers a part of what is drawn on, to lay it below what moves there.
class Underlay {
 public:
  Underlay() = default;
  ~Underlay();
  Underlay(const Underlay&) = delete;

  void Keep(const Viewport& part);
  void Lay(const Viewport& part) const;  // of what was kept, where it was

 private:
  void MakeRoom(int width, int height);

  unsigned frame_ = 0, color_ = 0;
  int width_ = 0, height_ = 0;
};
