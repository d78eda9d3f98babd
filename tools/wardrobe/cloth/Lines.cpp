#include "wardrobe/cloth/Cutting.h"

namespace {

// Which way a line runs at each of its places.
std::vector<Vec3> Directions(const Path& path, bool isClosed) {
  std::vector<Vec3> directions;
  const std::size_t last = path.size() - 1;
  for (std::size_t i = 0; i <= last; ++i) {
    const Vec3 before = i > 0 ? path[i - 1] : isClosed ? path[last - 1] : path[0];
    const Vec3 after = i < last ? path[i + 1] : isClosed ? path[1] : path[last];
    directions.push_back(Unit(after - before));
  }
  return directions;
}

Path WithEnd(Path path, bool isClosed) {
  if (isClosed) path.push_back(path.front());
  return path;
}

Weights WeightsOf(const DressForm& form, const Strip& strip, Vec3 place) {
  return strip.weights ? *strip.weights : strip.weightsAt ? strip.weightsAt(place) : form.WeightsNear(place);
}

// Sheets around a line look away from it.
void FaceAway(Surface& surface, const Path& path, std::size_t perPlace) {
  std::size_t i = 0;
  surface.FaceAlong([&](const Point& point) { return point.position - path[i++ / perPlace]; });
}

}  // namespace

Path Curved(const Path& through, int steps, bool isClosed) {
  const int count = int(through.size());
  const auto at = [&](int i) {
    if (isClosed) return through[std::size_t((i + count) % count)];
    return i < 0        ? through[0] * 2 - through[1]
           : i >= count ? through[std::size_t(count) - 1] * 2 - through[std::size_t(count) - 2]
                        : through[std::size_t(i)];
  };
  Path line;
  for (int i = 0; i < (isClosed ? count : count - 1); ++i)
    for (int step = 0; step < steps; ++step) {
      const float t = float(step) / float(steps);
      const Vec3 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
      line.push_back((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * .5f);
    }
  line.push_back(isClosed ? through.front() : through.back());
  return line;
}

std::vector<float> Lengths(const Path& path, float bend) {
  std::vector<float> lengths = {0};
  for (std::size_t i = 1; i < path.size(); ++i) {
    const Vec3 step = path[i] - path[i - 1], next = path[std::min(i + 1, path.size() - 1)] - path[i];
    lengths.push_back(lengths.back() + step.Length() + (bend > 0 ? bend * Cross(Unit(step), Unit(next)).Length() : 0));
  }
  return lengths;
}

Path Even(const Path& path, int count, float bend) {
  const std::vector<float> far = Lengths(path, bend);
  Path even;
  std::size_t i = 0;
  for (const float at : Steps(0, far.back(), count)) {
    while (i + 2 < path.size() && far[i + 1] < at) ++i;
    even.push_back(Lerp(path[i], path[i + 1], std::clamp((at - far[i]) / (far[i + 1] - far[i] + 1e-9f), 0.f, 1.f)));
  }
  return even;
}

Surface Band(const DressForm& form, const Path& open, const std::function<Vec3(std::size_t)>& across, float width, float thick,
             const Strip& strip) {
  const Path path = WithEnd(open, strip.isClosed);
  const std::vector<Vec3> directions = Directions(path, strip.isClosed);
  const std::vector<float> lengths = Lengths(path);
  constexpr Vec2 Outline[] = {{-1, -1}, {-1, .3f}, {-.8f, 1}, {.8f, 1}, {1, .3f}, {1, -1}};
  Vec3 middle;
  for (const Vec3 place : path) middle += place / float(path.size());
  float sense = 0;  // the rounded side looks away from the middle of a closed band
  for (std::size_t i = 0; i < path.size(); ++i) sense += Dot(Cross(across(i % open.size()), directions[i]), path[i] - middle);
  std::vector<Point> points;
  for (std::size_t i = 0; i < path.size(); ++i) {
    const Vec3 side = Unit(across(i % open.size())), out = Unit(Cross(side, directions[i])) * (strip.isClosed && sense < 0 ? -1 : 1);
    const Weights weights = WeightsOf(form, strip, path[i]);
    for (const Vec2 at : Outline)
      points.push_back({.position = path[i] + side * (at.x * width / 2) + out * (at.y * thick),
                        .skin = path[i],
                        .uv = {at.x * width / 2, lengths[i]},
                        .weights = weights});
  }
  Surface band = Grid(std::move(points), int(path.size()));
  FaceAway(band, path, std::size(Outline));
  return band;
}

Surface Band(const DressForm& form, const Path& path, Vec3 across, float width, float thick, const Strip& strip) {
  return Band(form, path, [across](std::size_t) { return across; }, width, thick, strip);
}

Surface Cord(const DressForm& form, const Path& open, const std::function<float(std::size_t)>& radius, int sides, const Strip& strip) {
  const Path path = WithEnd(open, strip.isClosed);
  const std::vector<Vec3> directions = Directions(path, strip.isClosed);
  const std::vector<float> lengths = Lengths(path);
  std::vector<Point> points;
  for (std::size_t i = 0; i < path.size(); ++i) {
    const Vec3 side = Unit(Cross(directions[i], {.13f, .31f, .94f})), up = Cross(directions[i], side);
    const Weights weights = WeightsOf(form, strip, path[i]);
    for (const float angle : Steps(0, 2 * Pi, sides + 1)) {
      const Vec3 out = (side * std::cos(angle) + up * std::sin(angle)) * radius(i % open.size());
      points.push_back({.position = path[i] + out, .skin = path[i], .uv = {angle * .1f, lengths[i]}, .weights = weights});
    }
  }
  Surface cord = Grid(std::move(points), int(path.size()));
  FaceAway(cord, path, std::size_t(sides) + 1);
  return cord;
}

Surface Cord(const DressForm& form, const Path& path, float radius, int sides, const Strip& strip) {
  return Cord(form, path, [radius](std::size_t) { return radius; }, sides, strip);
}

Surface Lathe(const DressForm& form, const std::vector<Vec2>& profile, const Turned& turned) {
  std::vector<Point> points;
  float widest = 0, length = 0;
  for (const Vec2 at : profile) widest = std::max(widest, at.x);
  Vec3 middle;
  for (std::size_t i = 0; i < profile.size(); ++i) {
    if (i > 0) length += (profile[i] - profile[i - 1]).Length();
    for (const float angle : Steps(0, 2 * Pi, turned.sides + 1)) {
      const Vec3 place(profile[i].x * std::sin(angle) * turned.squeeze.x, profile[i].y, profile[i].x * std::cos(angle) * turned.squeeze.y);
      points.push_back({.position = turned.centre + turned.turn * place, .uv = {angle * widest, length}, .angle = angle});
      middle += points.back().position;
    }
  }
  middle = middle / float(points.size());
  for (Point& point : points) {
    point.skin = point.position;
    point.weights = turned.weights ? *turned.weights : form.WeightsNear(point.position);
  }
  Surface surface = Grid(std::move(points), int(profile.size()));
  surface.FaceAlong([&](const Point& point) { return point.position - middle; });
  return surface;
}
