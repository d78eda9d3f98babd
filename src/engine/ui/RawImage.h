#pragma once
#include <memory>

#include "engine/ui/Graphic.h"

class Texture;

// A texture as it is: a photo, a thumbnail, the picture of a camera.
class RawImage : public Graphic {
 public:
  std::shared_ptr<::Texture> Texture;
  ::Rect Part{0, 0, 1, 1};  // of the texture, in fractions
  float Radius = 0;
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&RawImage::Texture, &RawImage::Part, &RawImage::Radius>> {};

  void SetTexture(std::shared_ptr<::Texture> texture) { Texture = std::move(texture); }
  void SetNativeSize();
  void Draw(Painter& painter) const override;
};
