#include "wardrobe/garments/Stitches.h"

#include "wardrobe/cloth/Badges.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Hems.h"
#include "wardrobe/garments/Trinkets.h"

Surface SawTeeth(const Ground& ground, float height, float length) {
  constexpr int Count = 30;
  const Surface tooth = Solid(Shape{{-.15f, 0}, {.15f, 0}, {0, length}}, {.03f, .008f});
  Surface teeth;
  for (int i = 0; i < Count; ++i) teeth.Add(Pinned(tooth, ground.At({-Pi + 2 * Pi * (float(i) + .5f) / Count, height}, .02f)));
  return teeth;
}

void Baste(Garment& garment, const Ground& ground, const Ground::Line& line, const Fabric& thread) {
  Surface stitches;
  for (std::size_t i = 0; i + 1 < line.size(); i += 2)
    stitches.Add(ground.Seam({line[i], (line[i] + line[i + 1]) / 2, line[i + 1]}, .03f, .015f));
  garment.Add(std::move(stitches), thread);
}

void FrameIn(Garment& garment, const Ground& ground, float from, float to, const Fabric& fabric) {
  for (const Vec2 line : {Vec2(.92f, .042f), Vec2(.81f, .022f)}) {  // how far aside, and how thick
    const float end = to + (to > from ? 1 : -1) * (line.x - .81f) * 1.3f;
    Ground::Line frame = Upright(-line.x, from, end, 24);
    for (const float angle : Steps(-line.x, line.x, 24)) frame.push_back({angle, end});
    const Ground::Line back = Upright(line.x, end, from, 24);
    frame.insert(frame.end(), back.begin(), back.end());
    garment.Add(ground.Seam(frame, line.y, .025f), fabric);
  }
}

Surface BraidDown(const Ground& ground, float from, float to) {
  const Ground::Line line = Upright(0, from, to, 24);
  Surface braid = ground.Strap(line, BraidWidth, .1f);
  for (Point& point : braid.points) point.uv = {point.uv.y / BraidWidth, std::clamp(point.uv.x / BraidWidth + .5f, 0.f, 1.f)};
  return braid;
}

Fabric DenimThread() { return MakeFabric("cotton", "plain", ColourOf("#C88B3E"), {}); }

Garment Strewn(const Surface& cloth, const DressForm& form, const Order& order, int count) {
  Garment strewn;
  if (!order.HasAny({"crystals", "discs"})) return strewn;
  const Ground ground(form, cloth);
  const auto [low, high] = std::ranges::minmax(cloth.points, {}, [](const Point& p) { return p.position.y; });
  Surface all;
  for (int i = 0; i < count; ++i) {  // evenly: each a golden angle on from the one before
    const float y = Lerp(low.position.y + .15f, high.position.y - .15f, std::pow((float(i) + .5f) / float(count), 1.3f));
    const Ground::Spot spot = ground.At({std::remainder(float(i) * 2.39996f, 2 * Pi), y});
    all.Add(order.Has("discs") ? Disc(spot, .12f, .03f) : Star(spot, .09f + .05f * std::sin(float(i) * 5), 6));
  }
  const Color silver = ColourOf("#F4F7FB");
  return strewn.Add(std::move(all), Plain("crystal", silver));
}
