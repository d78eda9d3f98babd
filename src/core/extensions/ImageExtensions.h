#pragma once
#include <string_view>

#include "engine/data/SpriteAtlas.h"
#include "engine/data/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"

// Which side of a picture keeps the wanted length; the other one follows from its shape.
enum class ImageAnchor { NONE, WIDTH, HEIGHT };

namespace ImageExtensions {

// For images and raw images. With NONE, one unit for each pixel.
void SetNativeSize(auto& image, ImageAnchor anchor = ImageAnchor::NONE, float length = 0) {
  image.SetNativeSize();
  const Vec2 size = image.Rect().Size();
  const float kept = anchor == ImageAnchor::WIDTH ? size.x : size.y;
  if (anchor != ImageAnchor::NONE && kept > 0) image.Rect().SetSize(size * (length / kept));
}

// As wide as it is, and as high as the shape of its picture wants.
void KeepWidth(auto& image) { SetNativeSize(image, ImageAnchor::WIDTH, image.Rect().Size().x); }

// Shows as much of its picture as has the shape of the widget, whatever size that gets: from the middle, or from higher up where a
// smaller share is cut off above.
inline void Fill(RawImage& image, float cutAbove = 0.5f) { image.CutAbove = cutAbove; }

inline void SetSprite(Image& image, const SpriteAtlas& atlas, std::string_view spriteName) { image.SetSprite(atlas.GetSprite(spriteName)); }
inline void SetSprite(Image& image, const SpriteAtlas& atlas, std::string_view spriteName, const Color& color) {
  SetSprite(image, atlas, spriteName);
  image.Color = color;
}

}  // namespace ImageExtensions
