#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/data/Texture.h"
#include "engine/graphics/Painter.h"
#include "engine/loop/Engine.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Theme.h"

namespace {

Vec2 NativeSize(const Sprite& sprite) { return sprite.Area.Size() * (100 / sprite.PixelsPerUnit); }

float ScaleToFit(Vec2 size, Vec2 room) { return size.x > 0 && size.y > 0 ? std::min(room.x / size.x, room.y / size.y) : 1; }

}  // namespace

void Image::SetNativeSize() {
  if (Sprite) Rect().SetSize(NativeSize(*Sprite));
}

void Image::RestartShine(float seconds) {
  shineSince_ = Engine::Instance().Time.real;
  shineSeconds_ = seconds;
}

SizeWish Image::Wish(Axis axis) const { return Sprite ? SizeWish{-1, Along(NativeSize(*Sprite), axis)} : SizeWish(); }

Fill Image::PartShown() const { return {FillWay, std::clamp(FillAmount, 0.f, 1.f), FillStart, FillClockwise}; }

std::optional<float> Image::Shine() const {
  const double part = (Engine::Instance().Time.real - shineSince_) / shineSeconds_;
  return part < 1 ? std::optional(float(part)) : std::nullopt;
}

BoxStyle Image::TintedBox() const {
  BoxStyle box = *Box;
  box.fill = PartShown();
  if (Color == ::Color()) return box;
  for (::Color* color : {&box.paint.from, &box.paint.to, &box.outline.color}) *color = *color * Color;
  if (box.paint.middle) *box.paint.middle = *box.paint.middle * Color;
  box.shadow.color.a *= Color.a;
  return box;
}

Rect Image::PictureRect() const {
  const ::Rect all = Rect().Rect(), rect{all.x + Inset, all.y + Inset, all.width - 2 * Inset, all.height - 2 * Inset};
  if (!PreserveAspect) return rect;
  const Vec2 size = NativeSize(*Sprite) * ScaleToFit(NativeSize(*Sprite), rect.Size()), low = rect.Center() - size / 2;
  return {low.x, low.y, size.x, size.y};
}

void Image::SetStyle(std::string_view box) { Box = Theme::Instance().Box(box); }

void Image::Draw(Painter& painter) const {
  if (Box && (!Sprite || Inset > 0)) painter.DrawBox(Rect().Rect(), TintedBox());
  if (Sprite) painter.DrawSprite(PictureRect(), *Sprite, {Color, Radius, PartShown(), IsGrey ? 1.f : 0.f, Shine()});
}
