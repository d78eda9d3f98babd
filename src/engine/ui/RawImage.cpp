#include "engine/ui/RawImage.h"

#include "engine/data/Texture.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/RectTransform.h"

void RawImage::SetNativeSize() {
  if (Texture) Rect().SetSize({float(Texture->Width()) * Part.width, float(Texture->Height()) * Part.height});
}

::Rect RawImage::PartThatFills(Vec2 box) const {
  const float wanted = box.x / box.y, shape = float(Texture->Width()) / float(Texture->Height());
  const Vec2 size = shape > wanted ? Vec2{wanted / shape, 1} : Vec2{1, shape / wanted};
  return {(1 - size.x) / 2, (1 - size.y) * (1 - *CutAbove), size.x, size.y};
}

void RawImage::Draw(Painter& painter) const {
  const ::Rect place = Rect().Rect();
  const bool isCut = Texture && CutAbove && !place.IsEmpty();
  painter.DrawTexture(place, Texture, {Color, Radius}, isCut ? PartThatFills(place.Size()) : Part);
}
