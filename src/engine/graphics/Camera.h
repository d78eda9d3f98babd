#pragma once
#include <cstdint>
#include <optional>

#include "engine/data/Math.h"
#include "engine/data/Picture.h"
#include "engine/scene/Component.h"

class Canvas;
class Graphic;
class Painter;

// Looks along its object's forward axis, without perspective. What it sees, and the canvases that hang on it, appear on
// its part of the screen or in a picture. Its depth is its place among the canvases' sorting orders.
class Camera : public Component {
 public:
  float Size = 1;                   // half the height of what it sees
  float Near = 0.3f, Far = 1000;
  Rect View{0, 0, 1, 1};            // its part of the screen, in fractions. What lies outside is cut off, and the middle moves with it
  float Depth = 0;
  std::uint32_t Layers = ~0u;       // one bit for each layer that it sees
  std::optional<Color> Background;  // none lets what was drawn before shine through
  struct Fields : FieldList<&Camera::Size, &Camera::Near, &Camera::Far, &Camera::View, &Camera::Depth, &Camera::Layers,
                            &Camera::Background> {};

  Rect AreaOn(Vec2 screen) const;  // its part of a screen or picture, in pixels; empty when it has none
  Matrix4 Projection(float aspect) const;  // from the camera's own space: what it sees comes to lie within -1 to 1
  Matrix4 WorldToView(float aspect) const;  // the same from the world
  bool Sees(const Object& object) const;   // as far as layers go

  void Draw(Painter& painter) const;  // on its part of the screen
  // Drawn anew for the picture's own shape: nothing is squeezed, and what fills the screen fills the picture.
  Picture ToPicture(int width, int height) const;
  Ref<Graphic> GraphicAt(Vec2 screen) const;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void DrawOn(Vec2 screen, Painter& painter) const;
};
