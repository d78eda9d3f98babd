#include "wardrobe/studio/Studio.h"

#include "wardrobe/studio/DepthMap.h"
#include "wardrobe/studio/Light.h"

namespace {

constexpr int Fine = 2;  // pixels across for each one of the picture

// A picture and its halves, quarters, ...
class Levels {
 public:
  explicit Levels(const Picture& picture) : levels_{picture} {
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4) isSolid_ = isSolid_ && picture.pixels[i] == 255;
    while (levels_.back().width > 4 && levels_.back().height > 4)
      levels_.push_back(Scaled(levels_.back(), levels_.back().width / 2, levels_.back().height / 2));
  }

  bool IsSolid() const { return isSolid_; }
  // "reach": how much of the picture one pixel spans.
  Vec4 At(Vec2 uv, float reach) const {
    const float level = std::log2(std::max(1.f, reach * float(levels_[0].width)));
    const Picture& picture = levels_[std::min(levels_.size() - 1, std::size_t(level))];
    const float x = (uv.x - std::floor(uv.x)) * float(picture.width) - .5f, y = (uv.y - std::floor(uv.y)) * float(picture.height) - .5f;
    const int left = int(std::floor(x)), low = int(std::floor(y));
    const float u = x - float(left), v = y - float(low);
    const auto around = [](int i, int size) { return i < 0 ? i + size : i < size ? i : i - size; };
    Vec4 sum;
    for (const auto& [dx, dy, share] : {std::tuple{0, 0, (1 - u) * (1 - v)}, {1, 0, u * (1 - v)}, {0, 1, (1 - u) * v}, {1, 1, u * v}}) {
      const std::uint8_t* p = picture.At(around(left + dx, picture.width), around(low + dy, picture.height));
      const float part = share / 255;
      sum = {sum.x + float(p[0]) * part, sum.y + float(p[1]) * part, sum.z + float(p[2]) * part, sum.w + float(p[3]) * part};
    }
    return sum;
  }

 private:
  std::vector<Picture> levels_;
  bool isSolid_ = true;
};

// Draws a few rows at a time, since large pictures would take more memory than the processor has at hand.
class Shot {
 public:
  Shot(const std::vector<Shown>& things, const Camera& camera, int width, int height)
      : width_(width),
        height_(height),
        eye_(camera.eye),
        forward_((camera.target - camera.eye).Normalized()),
        right_(Cross(forward_, {0, 1, 0}).Normalized()),
        up_(Cross(right_, forward_)),
        scale_(float(height) / 2 / std::tan(camera.angle * Pi / 360)),
        shadows_({camera.target, MainLight(), (camera.eye - camera.target).Length() * std::tan(camera.angle * Pi / 360) * Wider,
                  std::min(1536, int(float(height) * Wider))}) {
    for (const Shown& thing : things) {
      if (!thing.isSheer) shadows_.Draw(thing.positions, thing.model->triangles);
      Seen& seen = things_.emplace_back(Seen{&thing, Levels(*thing.picture), {}});
      for (const Vec3 p : thing.positions) seen.places.push_back(Project(p));
    }
  }

  // Multiplied with their alpha. Valid until the next call.
  const std::vector<Vec4>& Rows(int from, int count) {
    from_ = from, count_ = count;
    depths_.assign(std::size_t(width_ * count), 1e9f);
    colours_.assign(depths_.size(), Vec4());
    DrawOpaque();
    for (const Seen& thing : things_)
      if (thing.shown->isSheer) DrawSheer(thing);
    return colours_;
  }

 private:
  struct Seen {
    const Shown* shown;
    Levels picture;
    std::vector<Vec3> places;  // in pixels, with their depth
  };

  Vec3 Project(Vec3 p) const {
    const Vec3 d = p - eye_;
    const float depth = std::max(Dot(d, forward_), .1f);
    return {float(width_) / 2 + Dot(d, right_) / depth * scale_, float(height_) / 2 + Dot(d, up_) / depth * scale_, depth};
  }

  static constexpr float Wider = 1.25f;  // than the picture, since shadows fall into it from outside
  enum class Faces { All, Away, Here };

  // Calls use(triangle, shares, depth, reach, pixel) wherever nothing lies before it.
  void EachSeen(const Seen& thing, Faces faces, const auto& use) {
    const Vec3 down(0, float(from_), 0);
    for (const Triangle& t : thing.shown->model->triangles) {
      const Vec3 corners[] = {thing.places[std::size_t(t[0])] - down, thing.places[std::size_t(t[1])] - down,
                              thing.places[std::size_t(t[2])] - down};
      const auto [low, high] = std::minmax({corners[0].y, corners[1].y, corners[2].y});
      if (high < 0 || low > float(count_)) continue;
      const auto uv = [&](int i) { return thing.shown->model->corners[std::size_t(t[std::size_t(i)])].uv; };
      const Vec2 u = uv(1) - uv(0), v = uv(2) - uv(0), a = (corners[1] - corners[0]).Flat(), b = (corners[2] - corners[0]).Flat();
      const bool isAway = a.x * b.y - a.y * b.x < 0;
      if (faces != Faces::All && isAway != (faces == Faces::Away)) continue;
      const float reach = std::sqrt(std::abs(u.x * v.y - u.y * v.x) / std::max(1e-6f, std::abs(a.x * b.y - a.y * b.x)));
      EachPixel(corners, width_, count_, [&](int x, int y, Vec3 s) {
        const Vec3 shares(s.x / corners[0].z, s.y / corners[1].z, s.z / corners[2].z);
        const float depth = 1 / (shares.x + shares.y + shares.z);
        const std::size_t at = std::size_t(y * width_ + x);
        if (depth < depths_[at]) use(t, shares * depth, depth, reach, at);
      });
    }
  }

  // Light is costly: it falls on what has turned out to be in front.
  void DrawOpaque() {
    struct Front {
      const Seen* thing = nullptr;
      const Triangle* triangle = nullptr;
      Vec3 shares;
      float reach = 0;
    };
    std::vector<Front> front(depths_.size());
    for (const Seen& thing : things_) {
      if (thing.shown->isSheer) continue;
      EachSeen(thing, Faces::All, [&](const Triangle& t, Vec3 shares, float depth, float reach, std::size_t at) {
        const auto cover = [&] { return thing.picture.At(PlaceIn(*thing.shown, t, shares), reach).w * thing.shown->colour.a; };
        if (!thing.picture.IsSolid() && cover() < LeastCover(*thing.shown, t, at)) return;
        depths_[at] = depth, front[at] = {&thing, &t, shares, reach};
      });
    }
    for (std::size_t at = 0; at < front.size(); ++at)
      if (const auto& [thing, triangle, shares, reach] = front[at]; thing)
        Paint(*thing->shown, *triangle, shares, thing->picture.At(PlaceIn(*thing->shown, *triangle, shares), reach), at);
  }

  void DrawSheer(const Seen& thing) {
    for (const Faces faces : {Faces::Away, Faces::Here})  // the far side shows through the near one
      EachSeen(thing, faces, [&](const Triangle& t, Vec3 shares, float depth, float reach, std::size_t at) {
        const Vec4 texel = thing.picture.At(PlaceIn(*thing.shown, t, shares), reach);
        const float alpha = texel.w * thing.shown->colour.a;
        if (alpha < .02f) return;
        Paint(*thing.shown, t, shares, texel, at);
        if (alpha > .1f) depths_[at] = depth;
      });
  }

  static Vec2 PlaceIn(const Shown& thing, const Triangle& t, Vec3 s) {
    const auto uv = [&](int i) { return thing.model->corners[std::size_t(t[std::size_t(i)])].uv; };
    return uv(0) * s.x + uv(1) * s.y + uv(2) * s.z;
  }

  // Where hair begins it covers a part of each pixel.
  float LeastCover(const Shown& thing, const Triangle& t, std::size_t pixel) const {
    constexpr float Least[] = {.1f, .55f, .75f, .3f};
    const int x = int(pixel) % width_, y = int(pixel) / width_;
    return thing.model->corners[std::size_t(t[0])].sheen > 1 ? Least[x % Fine + y % Fine * 2] : .25f;
  }

  void Paint(const Shown& thing, const Triangle& t, Vec3 s, Vec4 texel, std::size_t at) {
    const auto mix = [&](const auto& of) { return of(t[0]) * s.x + of(t[1]) * s.y + of(t[2]) * s.z; };
    const auto corner = [&](int i) -> const Corner& { return thing.model->corners[std::size_t(i)]; };
    const Vec3 place = mix([&](int i) { return thing.positions[std::size_t(i)]; });
    Surroundings here;
    here.toEye = (eye_ - place).Normalized();
    here.normal = Unit(mix([&](int i) { return thing.normals[std::size_t(i)]; }));
    const auto edge = [&](int i) { return thing.positions[std::size_t(t[i])] - thing.positions[std::size_t(t[0])]; };
    if (Dot(here.normal, here.toEye) < 0 && Dot(Cross(edge(1), edge(2)), here.toEye) < 0) here.normal = -here.normal;  // seen from behind
    const auto linear = [](float v, float by) { return std::pow(v * by, 2.2f); };
    here.albedo = {linear(texel.x, thing.colour.r), linear(texel.y, thing.colour.g), linear(texel.z, thing.colour.b)};
    here.open = 1 - mix([&](int i) { return corner(i).hidden; });
    here.sheen = corner(t[0]).sheen;
    here.lit = thing.isWet ? 1 : Lit(place + here.normal * .04f, at);
    const Vec3 light = LightOf(here);
    Vec4& colour = colours_[at];
    const float over = thing.isSheer ? texel.w * thing.colour.a : 1, rest = 1 - over;
    colour = {light.x * over + colour.x * rest, light.y * over + colour.y * rest, light.z * over + colour.z * rest, over + colour.w * rest};
  }

  // The rim of a shadow is soft: a few looks around, turned from pixel to pixel.
  float Lit(Vec3 place, std::size_t pixel) const {
    constexpr int Looks = 8, Turns = 64;
    static const std::vector<Vec3> around = [] {
      std::vector<Vec3> all;
      for (int i = 0; i < Looks * Turns; ++i) {
        const float angle = float(i % Looks) * 2.39996f + float(i / Looks) / Turns * 2 * Pi,
                    r = std::sqrt((float(i % Looks) + .5f) / Looks) * 4;
        all.push_back({std::cos(angle) * r, std::sin(angle) * r, 0});
      }
      return all;
    }();
    const Vec3 seen = shadows_.View().Project(place);
    const float soft = float(shadows_.View().size) / 1536;  // as wide on her, however fine the shadows are
    const std::size_t turn = (pixel + std::size_t(from_ * width_)) * 2654435761u / 16 % Turns;
    int lit = 0;
    for (std::size_t i = 0; i < Looks; ++i) lit += shadows_.Sees(seen + around[turn * Looks + i] * soft, .06f);
    return float(lit) / Looks;
  }

  std::vector<Seen> things_;
  int width_, height_;
  int from_ = 0, count_ = 0;  // of the rows that are drawn now
  Vec3 eye_, forward_, right_, up_;
  float scale_;
  DepthMap shadows_;
  std::vector<float> depths_;
  std::vector<Vec4> colours_;
};

}  // namespace

Camera WholeFigure() { return {{5, 2.1f, 62}, {0, .95f, 0}, 21.2f}; }

Shown AtRest(const Model& model, const Picture& picture) {
  Shown shown{{}, {}, &model, &picture};
  for (const Corner& corner : model.corners) shown.positions.push_back(corner.position), shown.normals.push_back(corner.normal);
  return shown;
}

Shown Posed(const Model& model, const Picture& picture, const std::vector<Matrix4>& moves) {
  Shown shown{{}, {}, &model, &picture};
  for (const Corner& corner : model.corners) {
    Vec3 position, normal;
    for (std::size_t i = 0; i < 4; ++i) {
      const Matrix4& move = moves[std::size_t(corner.bones.bones[i])];
      position += move.Point(corner.position) * corner.bones.weights[i];
      normal += move.Direction(corner.normal) * corner.bones.weights[i];
    }
    shown.positions.push_back(position);
    shown.normals.push_back(Unit(normal));
  }
  return shown;
}

Picture Draw(const std::vector<Shown>& things, const Camera& camera, int width, int height, const std::optional<Backdrop>& backdrop) {
  constexpr float Part = 1.f / (Fine * Fine);
  constexpr int Band = 64;
  Shot shot(things, camera, width * Fine, height * Fine);
  Picture picture(width, height);
  const std::vector<Vec4>* rows = nullptr;
  for (int y = 0; y < height; ++y) {
    if (y % Band == 0) rows = &shot.Rows(y * Fine, std::min(Band, height - y) * Fine);
    for (int x = 0; x < width; ++x) {
      Vec4 sum;
      for (int i = 0; i < Fine * Fine; ++i) {
        const Vec4& c = (*rows)[std::size_t((y % Band * Fine + i / Fine) * width * Fine + x * Fine + i % Fine)];
        sum = {sum.x + c.x * Part, sum.y + c.y * Part, sum.z + c.z * Part, sum.w + c.w * Part};
      }
      Color colour{sum.x, sum.y, sum.z, 1};
      if (backdrop) {
        const Color behind = Lerp(backdrop->bottom, backdrop->top, float(y) / float(height));
        colour = {sum.x + behind.r * (1 - sum.w), sum.y + behind.g * (1 - sum.w), sum.z + behind.b * (1 - sum.w), 1};
      } else if (sum.w > 0) {
        colour = {sum.x / sum.w, sum.y / sum.w, sum.z / sum.w, sum.w};
      } else {
        colour.a = 0;
      }
      std::uint8_t* pixel = picture.At(x, y);
      for (const float part : {colour.r, colour.g, colour.b, colour.a}) *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255 + .5f);
    }
  }
  return picture;
}
