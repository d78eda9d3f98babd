#include "engine/graphics/Painter.h"

#include "engine/data/Texture.h"

namespace {

Rect PartOf(const Sprite& sprite) {
  const float w = float(sprite.Texture->Width()), h = float(sprite.Texture->Height());
  return {sprite.Area.x / w, sprite.Area.y / h, sprite.Area.width / w, sprite.Area.height / h};
}

}  // namespace

void Painter::Add(decltype(DrawCommand::what) what) {
  if (now_.opacity > 0) commands_.push_back({now_.placement, now_.opacity, now_.clip, std::move(what)});
}

void Painter::DrawBox(const Rect& rect, const BoxStyle& style) { Add(DrawnBox{rect, style}); }

void Painter::DrawSprite(const Rect& rect, const Sprite& sprite, const PictureStyle& style) {
  if (!IsLive(sprite.Texture)) return;
  const float w = float(sprite.Texture->Width()), h = float(sprite.Texture->Height());
  const Vec4& border = sprite.Border;
  Add(DrawnPicture{rect, sprite.Texture, PartOf(sprite), border, {border.x / w, border.y / h, border.z / w, border.w / h}, style});
}

void Painter::DrawTexture(const Rect& rect, std::shared_ptr<::Texture> texture, const PictureStyle& style, const Rect& part) {
  if (IsLive(texture)) Add(DrawnPicture{rect, std::move(texture), part, {}, {}, style});
}

void Painter::DrawText(Vec2 at, std::shared_ptr<const TextLayout> layout, Color color) {
  if (layout) Add(DrawnText{at, std::move(layout), color});
}

void Painter::DrawTextShadow(Vec2 at, std::shared_ptr<const TextLayout> layout, Color color) {
  if (layout) Add(DrawnText{at, std::move(layout), color, true});
}

void Painter::DrawParticles(const Sprite& sprite, std::vector<Particle> particles) {
  if (IsLive(sprite.Texture) && !particles.empty()) Add(DrawnParticles{sprite.Texture, PartOf(sprite), std::move(particles)});
}

void Painter::DrawFigures(DrawnFigures figures) {
  if (!figures.surfaces.empty()) Add(std::move(figures));
}

Painter::Scope Painter::Placed(const Affine& placement) {
  Scope scope(*this);
  now_.placement = now_.placement * placement;
  return scope;
}

Painter::Scope Painter::Faded(float opacity) {
  Scope scope(*this);
  now_.opacity *= opacity;
  return scope;
}

Painter::Scope Painter::Clipped(const Rect& rect, const Corners& corners) {
  Scope scope(*this);
  clips_.push_back({now_.clip, now_.placement, rect, corners});
  now_.clip = int(clips_.size()) - 1;
  return scope;
}

void Painter::Clear() {
  commands_.clear();
  clips_.clear();
  now_ = {};
}
