#pragma once
#include <memory>
#include <optional>

#include "engine/ui/Graphic.h"

class Texture;

// A texture as it is: a photo, a thumbnail, the picture of a camera.
class RawImage : public Graphic {
 public:
  std::shared_ptr<::Texture> Texture;
  ::Rect Part{0, 0, 1, 1};  // of the texture, in fractions
  std::optional<float> CutAbove;  // as much as fills the widget, in place of the part; so great a share of the rest lies above
  float Radius = 0;
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&RawImage::Texture, &RawImage::Part, &RawImage::CutAbove, &RawImage::Radius>> {};

  void SetTexture(std::shared_ptr<::Texture> texture) { Texture = std::move(texture); }
  void SetNativeSize();
  void Draw(Painter& painter) const override;

 private:
  ::Rect PartThatFills(Vec2 box) const;
};
