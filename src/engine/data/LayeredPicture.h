#pragma once
#include <utility>

#include "engine/data/Math.h"
#include "engine/data/Picture.h"

// A picture to lay on top of others. Each point of the result reads it at uv x tiling + offset, turned around its middle; beyond
// its edges it goes on as its border is.
struct PictureLayer {
  const Picture& picture;
  Color color;  // multiplies it and may exceed 1: only the product is cut
  Vec2 tiling{1, 1}, offset;
  float degrees = 0;
};

// Layers put together from the bottom up: skin, then make-up, then a tattoo.
class LayeredPicture {
 public:
  LayeredPicture(int width, int height, Color ground);

  void Add(const PictureLayer& layer);
  const Picture& Result() const { return picture_; }
  Picture Take() { return std::move(picture_); }

 private:
  void AddPlaced(const PictureLayer& layer);

  Picture picture_;
};
