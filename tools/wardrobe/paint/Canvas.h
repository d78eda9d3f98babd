#pragma once
#include "engine/data/Picture.h"
#include "wardrobe/paint/Shapes.h"

// Which part of a drawing a picture shows, and how fine.
struct Area {
  int width = 0, height = 0;  // in pixels
  Vec2 corner, span;          // of the drawing: the lower left one, and how far it reaches
  bool isOnItsSide = false;   // the picture's x goes up the drawing, its y to the right

  Vec2 PixelOf(Vec2 place) const;
  Vec2 PixelsPer(float length) const;
};

// Where paint goes: shapes with smooth rims, blurred if need be.
class Mask {
 public:
  Mask(const Area& area, const std::vector<Shape>& shapes, float blur = 0);  // in the drawing's lengths
  float& At(int x, int y) { return values_[std::size_t(y * area_.width + x)]; }
  float At(int x, int y) const { return values_[std::size_t(y * area_.width + x)]; }
  const Area& Where() const { return area_; }

  friend Mask operator*(Mask mask, const Mask& other);
  friend Mask operator*(Mask mask, float by);
  friend Mask Either(Mask mask, const Mask& other);  // the stronger one
  Mask Inverted() const;

 private:
  void Fill(const Shape& shape);
  void Blur(Vec2 pixels);
  Area area_;
  std::vector<float> values_;
};
std::vector<Shape> OnBothSides(std::vector<Shape> shapes);  // and mirrored at x = 0

// Paint on a clear or coloured ground, one layer over the other. Colours are the screen's.
class Canvas {
 public:
  explicit Canvas(const Area& area, Color ground = {0, 0, 0, 0});
  Canvas(const Area& area, Color top, Color bottom);

  const Area& Where() const { return area_; }
  void Lay(const Mask& mask, Color colour, float strength = 1);
  void Lay(const Shape& shape, Color colour) { Lay(Mask(area_, {shape}), colour, colour.a); }
  void Lay(const Picture& picture, int left, int bottom, float opacity = 1);  // in pixels
  void Tint(Color by);                   // multiplies what is there
  void Tint(const Mask& mask, Vec3 by);  // in places
  void Keep(const Mask& mask, float strength = 1);  // and clears the rest

  Vec4& At(int x, int y) { return colours_[std::size_t(y * area_.width + x)]; }  // multiplied with its alpha
  Picture Painted() const;

 private:
  Area area_;
  std::vector<Vec4> colours_;
};
