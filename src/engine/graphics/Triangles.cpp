#include "engine/graphics/Triangles.h"

#include <algorithm>
#include <array>

#include "engine/data/Texture.h"

namespace {

std::uint32_t Pack(const Color& c) {
  const auto byte = [](float part) { return std::uint32_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
  return byte(c.r) | byte(c.g) << 8 | byte(c.b) << 16 | byte(c.a) << 24;
}

std::uint32_t Veil(float opacity) { return Pack({opacity, opacity, opacity, opacity}); }

Rect Grown(const Rect& rect, float by) { return {rect.x - by, rect.y - by, rect.width + 2 * by, rect.height + 2 * by}; }

// The same growth for the place in the texture, so that the picture stays where it is.
Rect GrownAlike(const Rect& part, const Rect& rect, float by) {
  const Vec2 per{part.width / rect.width * by, part.height / rect.height * by};
  return {part.x - per.x, part.y - per.y, part.width + 2 * per.x, part.height + 2 * per.y};
}

Triangles::Vertex Between(const Triangles::Vertex& a, const Triangles::Vertex& b, float t) {
  return {Lerp(a.at, b.at, t), Lerp(a.local, b.local, t), Lerp(a.texture, b.texture, t), a.tint, a.shape};
}

bool IsUpright(const Affine& p) {
  const float skew = std::abs(p.x.y) + std::abs(p.y.x) + std::abs(p.x.x - p.y.y);
  return p.x.x > 0 && skew < p.x.x * 1e-5f;
}

// Where the lines between border and middle run: on the shape, or in the texture.
std::array<float, 4> Cuts(float begin, float size, float before, float after) {
  return {begin, begin + before, begin + size - after, begin + size};
}

struct Slices {
  std::array<float, 4> x, y, u, v;
  explicit Slices(const DrawnPicture& picture) {
    const auto& [rect, texture, part, border, inset, style, version] = picture;
    const float wide = rect.width / std::max(1e-6f, border.x + border.z), high = rect.height / std::max(1e-6f, border.y + border.w);
    const float fit = std::min({1.f, wide, high});
    x = Cuts(rect.x, rect.width, border.x * fit, border.z * fit);
    y = Cuts(rect.y, rect.height, border.y * fit, border.w * fit);
    u = Cuts(part.x, part.width, inset.x, inset.z);
    v = Cuts(part.y, part.height, inset.y, inset.w);
  }
};

}  // namespace

void Triangles::BeginFrame(bool hasFrameBefore) {
  scalesBefore_.swap(scales_);
  scales_.clear();
  if (!hasFrameBefore) scalesBefore_.clear();
}

bool Triangles::IsStill(float scale) {
  const auto knows = [&](const std::vector<float>& scales) {
    return std::ranges::any_of(scales, [&](float known) { return std::abs(known - scale) < scale * 1e-4f; });
  };
  if (!knows(scales_)) scales_.push_back(scale);
  return scalesBefore_.empty() || knows(scalesBefore_);
}

void Triangles::Clear(float pixelsPerUnit) {
  pixelsPerUnit_ = pixelsPerUnit;
  vertices_.clear();
  indices_.clear();
  shapes_.clear();
  batches_.assign(1, {});
}

void Triangles::Add(const DrawCommand& command, std::span<const Clip> clips) {
  placement_ = command.placement;
  opacity_ = command.opacity;
  if (placement_.Determinant() == 0 || !EnterClips(command.clip, clips)) return;
  std::visit([&](const auto& drawn) { Put(drawn); }, command.what);
}

Rect Triangles::Around() const {
  if (vertices_.empty()) return {};
  Vec2 low = vertices_.front().at, high = low;
  for (const Vertex& v : vertices_) {
    low = {std::min(low.x, v.at.x), std::min(low.y, v.at.y)};
    high = {std::max(high.x, v.at.x), std::max(high.y, v.at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Triangles::EnterClips(int clip, std::span<const Clip> clips) {
  edges_.clear();
  roundedClip_ = nullptr;
  for (; clip >= 0; clip = clips[std::size_t(clip)].parent) {
    const Clip& window = clips[std::size_t(clip)];
    const Rect& r = window.rect;
    const float turn = window.placement.Determinant();
    if (turn == 0 || r.IsEmpty()) return false;
    if (!roundedClip_ && window.corners != Corners()) roundedClip_ = &window;
    const Vec2 corners[] = {{r.x, r.y}, {r.Right(), r.y}, {r.Right(), r.Top()}, {r.x, r.Top()}};
    for (std::size_t i = 0; i < 4; ++i) {
      const Vec2 from = window.placement.Point(corners[i]), along = window.placement.Point(corners[(i + 1) % 4]) - from;
      const Vec2 normal = Vec2{-along.y, along.x} * (turn > 0 ? 1.f : -1.f);
      edges_.push_back({normal, -(normal.x * from.x + normal.y * from.y)});
    }
  }
  return true;
}

void Triangles::Put(const DrawnBox& box) {
  if (box.rect.IsEmpty()) return;
  BeginKind(false);
  const Shadow& shadow = box.style.shadow;
  if (shadow.color.a > 0) {
    AddShape(Shape::ShadowOf(box));
    const float reach = shadow.blur * 1.5f + shadow.spread + std::max(std::abs(shadow.offset.x), std::abs(shadow.offset.y));
    AddQuad(placement_, Grown(box.rect, reach), box.rect.Center(), {}, Veil(opacity_));
  }
  AddShape(Shape::Of(box));
  AddQuad(placement_, Grown(box.rect, PixelOf(placement_)), box.rect.Center(), {}, Veil(opacity_));
}

void Triangles::Put(const DrawnPicture& picture) {
  if (!IsLive(picture.texture) || picture.rect.IsEmpty()) return;
  UsePicture(picture.texture, picture.part);
  AddShape(Shape::Of(picture));
  if (picture.border == Vec4()) {
    const float pixel = PixelOf(placement_);
    AddQuad(placement_, Grown(picture.rect, pixel), picture.rect.Center(), GrownAlike(picture.part, picture.rect, pixel),
            Veil(opacity_));
    return;
  }
  const Slices cuts(picture);
  for (std::size_t row = 0; row < 3; ++row)
    for (std::size_t column = 0; column < 3; ++column)
      AddQuad(placement_, {cuts.x[column], cuts.y[row], cuts.x[column + 1] - cuts.x[column], cuts.y[row + 1] - cuts.y[row]},
              picture.rect.Center(),
              {cuts.u[column], cuts.v[row], cuts.u[column + 1] - cuts.u[column], cuts.v[row + 1] - cuts.v[row]}, Veil(opacity_));
}

void Triangles::Put(const DrawnParticles& drawn) {
  if (!IsLive(drawn.texture)) return;
  UsePicture(drawn.texture, drawn.part);
  Shape shape = Shape::OfLetters();
  shape.kind = float(Shape::Kind::Picture);
  AddShape(shape);
  for (const Particle& one : drawn.particles)
    AddQuad(placement_ * Affine::Move(one.at) * Affine::Turn(one.angle), {-one.size / 2, -one.size / 2, one.size, one.size}, {},
            drawn.part, Pack(Premultiplied(one.color, opacity_)));
}

void Triangles::Put(const DrawnText& text) {
  AddShape(Shape::OfLetters());
  for (const TextLayout::Run& run : text.layout->Runs()) PutRun(run, text);
}

// Text that stands still is drawn at its exact size and on whole pixels. While it grows, shrinks or turns, a few sizes serve
// for all, or each frame would need letters of its own.
void Triangles::PutRun(const TextLayout::Run& run, const DrawnText& text) {
  const float scale = placement_.Zoom() * pixelsPerUnit_, exact = run.size * scale;
  if (!(exact > 0.5f)) return;
  const bool isStill = IsUpright(placement_) && IsStill(scale);
  const float pixels = std::min(400.f, isStill ? exact : std::exp2(std::ceil(std::log2(exact) * 4) / 4));
  const Color color = run.color && !text.onlyThatColor ? run.color->WithAlpha(run.color->a * text.color.a) : text.color;
  const LetterStyle style{run.face, pixels, run.slanted, Pack(Premultiplied(color, opacity_))};
  const Affine fromPixels = Affine::Scale({run.size / pixels, run.size / pixels});
  for (const TextLayout::Glyph& glyph : run.glyphs) {
    const Vec2 at = text.at + glyph.at;
    if (isStill && pixels == exact) PutOnPixels(style, glyph.index, placement_.Point(at) * pixelsPerUnit_);
    else PutLetter(style, glyph.index, 0, placement_ * Affine::Move(at) * fromPixels);
  }
}

void Triangles::PutOnPixels(const LetterStyle& style, unsigned glyph, Vec2 at) {
  constexpr float Large = 48;  // from here on nobody sees a quarter of a pixel
  const float steps = style.pixels < Large ? 4 : 1;
  const float x = std::floor(at.x * steps + 0.5f) / steps, whole = std::floor(x);
  const float unit = 1 / pixelsPerUnit_;
  PutLetter(style, glyph, int((x - whole) * 4), Affine{{unit, 0}, {0, unit}, Vec2{whole, std::round(at.y)} * unit});
}

void Triangles::PutLetter(const LetterStyle& style, unsigned glyph, int shift, const Affine& fromPixels) {
  const GlyphAtlas::Spot& spot = letters_.Find(*style.face, glyph, style.pixels, shift, style.slanted);
  if (spot.width == 0) return;
  UsePage(spot.page);
  const Rect& part = spot.part;
  AddQuad(fromPixels, {float(spot.left), float(spot.top - spot.height), float(spot.width), float(spot.height)}, {},
          {part.x, part.Top(), part.width, -part.height}, style.tint);
}

void Triangles::AddShape(Shape shape) {
  if (roundedClip_) shape.ClipTo(*roundedClip_);
  shapes_.push_back(shape);
}

void Triangles::UsePicture(const std::shared_ptr<::Texture>& picture, const Rect& part) {
  BeginKind(true);
  const bool repeats = part.x < 0 || part.y < 0 || part.Right() > 1.001f || part.Top() > 1.001f;
  if (batches_.back().picture && (batches_.back().picture != picture || batches_.back().repeats != repeats)) BeginBatch();
  batches_.back().picture = picture;
  batches_.back().repeats = repeats;
}

void Triangles::UsePage(int page) {
  BeginKind(true);
  if (batches_.back().page >= 0 && batches_.back().page != page) BeginBatch();
  batches_.back().page = page;
}

void Triangles::BeginKind(bool hasTextures) {
  if (separatesShapes_ && batches_.back().HasTextures() != hasTextures) BeginBatch();
}

void Triangles::BeginBatch() { batches_.push_back({nullptr, false, -1, std::uint32_t(indices_.size()), 0}); }

void Triangles::AddQuad(const Affine& placement, const Rect& rect, Vec2 center, const Rect& texture, std::uint32_t tint) {
  const auto shape = std::uint32_t(shapes_.size() - 1);
  const auto corner = [&](float x, float y) {
    const Vec2 at{rect.x + x * rect.width, rect.y + y * rect.height};
    return Vertex{placement.Point(at), at - center, {texture.x + x * texture.width, texture.y + y * texture.height}, tint, shape};
  };
  polygon_ = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
  for (const Edge& edge : edges_) CutBy(edge);
  if (polygon_.size() < 3) return;
  const auto first = std::uint32_t(vertices_.size());
  vertices_.insert(vertices_.end(), polygon_.begin(), polygon_.end());
  for (std::uint32_t i = 2; i < polygon_.size(); ++i) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
  batches_.back().count = std::uint32_t(indices_.size()) - batches_.back().first;
}

void Triangles::CutBy(const Edge& edge) {
  const auto depth = [&](const Vertex& v) { return edge.normal.x * v.at.x + edge.normal.y * v.at.y + edge.distance; };
  if (std::ranges::all_of(polygon_, [&](const Vertex& v) { return depth(v) >= 0; })) return;
  cut_.clear();
  for (std::size_t i = 0; i < polygon_.size(); ++i) {
    const Vertex &a = polygon_[i], &b = polygon_[(i + 1) % polygon_.size()];
    const float from = depth(a), to = depth(b);
    if (from >= 0) cut_.push_back(a);
    if ((from >= 0) != (to >= 0)) cut_.push_back(Between(a, b, from / (from - to)));
  }
  polygon_.swap(cut_);
}

float Triangles::PixelOf(const Affine& placement) const { return 1 / (pixelsPerUnit_ * std::max(1e-4f, placement.Zoom())); }
