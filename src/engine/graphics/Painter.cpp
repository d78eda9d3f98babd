#include "engine/graphics/Painter.h"

#include <algorithm>
#include <concepts>

#include "engine/data/Texture.h"

namespace {

Rect PartOf(const Sprite& sprite) {
  const float w = float(sprite.Texture->Width()), h = float(sprite.Texture->Height());
  return {sprite.Area.x / w, sprite.Area.y / h, sprite.Area.width / w, sprite.Area.height / h};
}

template <class T>
bool IsSame(const T& a, const T& b) {
  if constexpr (std::equality_comparable<T>) return a == b;
  else return false;
}

bool LooksSame(const DrawCommand& a, const DrawCommand& b) {
  if (a.placement != b.placement || a.opacity != b.opacity || a.clip != b.clip || a.what.index() != b.what.index()) return false;
  return std::visit([&](const auto& what) { return IsSame(what, std::get<std::decay_t<decltype(what)>>(b.what)); }, a.what);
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
  Add(DrawnPicture{rect, sprite.Texture, PartOf(sprite), border, {border.x / w, border.y / h, border.z / w, border.w / h}, style,
                   sprite.Texture->Version()});
}

void Painter::DrawTexture(const Rect& rect, std::shared_ptr<::Texture> texture, const PictureStyle& style, const Rect& part) {
  if (!IsLive(texture)) return;
  const int version = texture->Version();
  Add(DrawnPicture{rect, std::move(texture), part, {}, {}, style, version});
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

bool Painter::LooksLike(const Painter& other) const {
  return clips_ == other.clips_ && std::ranges::equal(commands_, other.commands_, LooksSame);
}

std::size_t Painter::SameBeginning(const Painter& other) const {
  if (clips_ != other.clips_) return 0;
  return std::size_t(std::ranges::mismatch(commands_, other.commands_, LooksSame).in1 - commands_.begin());
}

void Painter::MatchFigures(const Painter& before,
                           const std::function<void(DrawnFigures& now, const DrawnFigures& old, int number)>& visit) {
  auto old = before.commands_.begin();
  int number = 0;
  for (DrawCommand& command : commands_) {
    auto* now = std::get_if<DrawnFigures>(&command.what);
    if (!now) continue;
    old = std::find_if(old, before.commands_.end(), IsFigure);
    if (old == before.commands_.end()) return;
    const auto& seen = std::get<DrawnFigures>((old++)->what);
    if (seen.area == now->area) visit(*now, seen, number);
    ++number;
  }
}

bool Painter::VisitChanges(const Painter& before, const Visit& visit) const {
  if (clips_ != before.clips_) return false;
  std::span<const DrawCommand> now = commands_, old = before.commands_;
  const auto haveAlike = [&](auto end) { return !now.empty() && !old.empty() && LooksSame(end(now), end(old)); };
  while (haveAlike([](auto list) -> auto& { return list.front(); })) now = now.subspan(1), old = old.subspan(1);
  while (haveAlike([](auto list) -> auto& { return list.back(); })) now = now.first(now.size() - 1), old = old.first(old.size() - 1);
  const bool areInPairs = now.size() == old.size();
  for (std::size_t i = 0; i < std::max(now.size(), old.size()); ++i) {
    if (areInPairs && LooksSame(now[i], old[i])) continue;
    if (i < now.size()) visit(now[i], clips_);
    if (i < old.size()) visit(old[i], clips_);
  }
  return true;
}

void Painter::Clear() {
  commands_.clear();
  clips_.clear();
  now_ = {};
}
