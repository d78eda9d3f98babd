#include "engine/graphics/Shape.h"

namespace {

// Radii that don't fit shrink together, so that a pill stays a pill.
Corners Fitting(const Corners& corners, Vec2 size) {
  const auto [tl, tr, br, bl] = corners;
  const float widest = std::max({(tl + tr) / size.x, (bl + br) / size.x, (tl + bl) / size.y, (tr + br) / size.y, 1.f});
  return {tl / widest, tr / widest, br / widest, bl / widest};
}

Vec2 DirectionTo(Side side) {
  switch (side) {
    case Side::Left: return {-1, 0};
    case Side::Bottom: return {0, -1};
    case Side::Right: return {1, 0};
    case Side::Top: break;
  }
  return {0, 1};
}

Vec2 Clockwise(Vec2 v) { return {v.y, -v.x}; }

void FillFrom(Shape& shape, const Fill& fill) {
  if (fill.way == Fill::Way::Whole || fill.amount >= 1) return;
  const Vec2 start = DirectionTo(fill.start);
  if (fill.way == Fill::Way::Linear) {
    const float half = start.x != 0 ? shape.half.x : shape.half.y;
    shape.edges = {start.x, start.y, start.x, start.y};
    shape.edgeDistance = half * (2 * fill.amount - 1);
    return;
  }
  const float sign = fill.clockwise ? 1.f : -1.f;
  const Vec2 end = Affine::Turn(-sign * 360 * fill.amount).Direction(start);
  const Vec2 inner = Clockwise(start) * sign, outer = Clockwise(end) * -sign;
  shape.edges = {inner.x, inner.y, outer.x, outer.y};
  shape.edgeDistance = 0;
  shape.isWide = fill.amount > 0.5f;
}

Vec2 GradientAlong(float angle, Vec2 size) {
  const Vec2 along = Affine::Turn(angle).Direction({0, -1});
  return along / std::max(1e-6f, std::abs(along.x) * size.x + std::abs(along.y) * size.y);
}

Shape ShapeOf(Shape::Kind kind, const Rect& rect, const Corners& corners) {
  Shape shape;
  shape.kind = float(kind);
  shape.half = rect.Size() / 2;
  shape.corners = Fitting(corners, rect.Size());
  return shape;
}

}  // namespace

Shape Shape::Of(const DrawnBox& box) {
  const BoxStyle& style = box.style;
  Shape shape = ShapeOf(Kind::Box, box.rect, style.corners);
  shape.gradient = GradientAlong(style.paint.angle, box.rect.Size());
  shape.from = Premultiplied(style.paint.from);
  shape.to = Premultiplied(style.paint.to);
  shape.middle = style.paint.middle ? Premultiplied(*style.paint.middle) : Lerp(shape.from, shape.to, 0.5f);
  shape.outline = Premultiplied(style.outline.color);
  shape.outlineWidth = style.outline.width;
  FillFrom(shape, style.fill);
  return shape;
}

Shape Shape::ShadowOf(const DrawnBox& box) {
  const Shadow& shadow = box.style.shadow;
  Shape shape = ShapeOf(Kind::Shadow, box.rect, box.style.corners);
  shape.gradient = shadow.offset;
  shape.blur = std::max(shadow.blur, 0.01f);
  shape.spread = shadow.spread;
  shape.from = Premultiplied(shadow.color);
  return shape;
}

Shape Shape::Of(const DrawnPicture& picture) {
  Shape shape = ShapeOf(Kind::Picture, picture.rect, picture.style.corners);
  shape.from = Premultiplied(picture.style.tint);
  shape.grey = picture.style.grey;
  shape.shine = picture.style.shine.value_or(-1.f);
  FillFrom(shape, picture.style.fill);
  return shape;
}

Shape Shape::OfLetters() {
  Shape shape;
  shape.kind = float(Kind::Letter);
  shape.half = {1e9f, 1e9f};
  return shape;
}

void Shape::ClipTo(const Clip& window) {
  clip = (window.placement * Affine::Move(window.rect.Center())).Inverse();
  clipHalf = window.rect.Size() / 2;
  clipCorners = Fitting(window.corners, window.rect.Size());
}
