#include "engine/ui/RawImage.h"

#include "engine/data/Texture.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/RectTransform.h"

void RawImage::SetNativeSize() {
  if (Texture) Rect().SetSize({float(Texture->Width()) * Part.width, float(Texture->Height()) * Part.height});
}

void RawImage::Draw(Painter& painter) const { painter.DrawTexture(Rect().Rect(), Texture, {Color, Radius}, Part); }
