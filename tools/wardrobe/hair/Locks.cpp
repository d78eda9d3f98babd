#include "wardrobe/hair/Locks.h"

#include "wardrobe/cloth/Motifs.h"

namespace {

constexpr int Width = 512, Height = 256;

// Fine lines that repeat sideways; -1 to 1.
float Line(float u, std::initializer_list<int> waves) {
  float sum = 0;
  for (const int wave : waves) sum += std::sin(2 * Pi * (u * float(wave) + float(wave * wave % 17) / 17));
  return sum / std::sqrt(float(waves.size()) * 2);
}

// How much single hairs cover, so far from where the first ones begin: each fades in at a place of its own.
float HairsAt(float u, float far, float longest) {
  constexpr int Count = 256;
  return std::clamp(far / longest * 1.8f - .8f * Chance(int(u * Count), 0, 3), 0.f, 1.f);
}

// The same at the tips of loose hair, where hairs lie together in points.
float PointsAt(float u, float far, float longest) {
  constexpr int Count = 19;
  const float place = u * Count + .25f * Line(u, {3, 5, 8}), fromMiddle = std::abs(place - std::floor(place) - .5f) * 2;
  const float own = .25f * Chance((int(std::floor(place)) + Count) % Count, 0, 7);
  return HairsAt(u, far - longest * (own + .35f * fromMiddle * fromMiddle), longest * .4f);
}

Fabric Strands(Color colour, Color tips, float tip, float root) {
  auto picture = std::make_shared<Picture>(Width, Height);
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Width; ++x) {
      const float u = (float(x) + .5f) / Width, t = (Roots - (float(y) + .5f) / Height) / (Roots - Tips);
      const float light = (1 + .20f * Line(u, {5, 13, 29, 61, 97, 149})) *
                          Lerp(root > 0 ? .76f : .60f, 1.f, SmoothStep(t, 0, root > 0 ? .2f : .1f));
      const Color shown = Lerp(colour, tips, SmoothStep(t, .25f, .95f));
      const bool isBetween = std::abs(t - .5f) > .516f;  // roots and tips, or one would shine through at the other's end
      const float alpha = isBetween ? 0 : (tip > 0 ? PointsAt(u, 1 - t, tip) : 1) * (root > 0 ? HairsAt(u, t, root) : 1);
      std::uint8_t* pixel = picture->At(x, y);
      for (const float part : {shown.r * light, shown.g * light, shown.b * light, alpha})
        *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255);
    }
  return {std::move(picture), 1, Sheen::Hair};
}

Vec3 DirectionAt(const Path& path, std::size_t i) { return Unit(path[std::min(i + 1, path.size() - 1)] - path[i > 0 ? i - 1 : 0]); }

}  // namespace

Fabric LooseHair(Color colour, Color tips) { return Strands(colour, tips, .07f, 0); }
Fabric CombedHair(Color colour, Color tips) { return Strands(colour, tips, 0, .035f); }

Fabric HairlineOf(Color colour) {
  const Color dark = colour * Color(.84f, .84f, .84f);  // like the roots that it leads to
  Fabric hairs = Strands(dark, dark, .3f, .6f);
  hairs.isSheer = true;
  return hairs;
}

Fabric Coils(Color colour, bool isThin) {
  const Scatter curls(110, 5);
  auto picture = std::make_shared<Picture>(Height, Height);
  for (int y = 0; y < Height; ++y)
    for (int x = 0; x < Height; ++x) {
      const Scatter::Near curl = curls.To({(float(x) + .5f) / Height, (float(y) + .5f) / Height});
      const float r = curl.at.Length(), wound = std::cos(r * 9 - std::atan2(curl.at.y, curl.at.x) + float(curl.number));
      const float light = 1.3f + .6f * wound - .4f * SmoothStep(r, .6f, 1.3f);
      const float alpha = isThin ? std::clamp(1.7f - r * 1.2f + .4f * wound, 0.f, 1.f) : 1;
      std::uint8_t* pixel = picture->At(x, y);
      for (const float part : {colour.r * light, colour.g * light, colour.b * light, alpha})
        *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255);
    }
  return {std::move(picture), 1, Sheen::Matte};
}

// Strands come from both sides in turn and go below each other in the middle.
Fabric Braided(Color colour) {
  constexpr int Size = 64, Turns = 2;
  auto picture = std::make_shared<Picture>(Size * 2, Size);
  for (int y = 0; y < Size; ++y)
    for (int x = 0; x < Size * 2; ++x) {
      const float around = (float(y) + .5f) / Size, side = std::min(around, 1 - around) * 2;
      const float along = (float(x) + .5f) / (Size * 2) * Turns - side * 1.1f + (around < .5f ? .5f : 0);
      const float light = .30f + 1.3f * std::pow(std::sin(Fraction(along) * Pi), .8f) * Lerp(.8f, 1.f, SmoothStep(side, 0, .2f));
      std::uint8_t* pixel = picture->At(x, y);
      for (const float part : {colour.r * light, colour.g * light, colour.b * light, 1.f})
        *pixel++ = std::uint8_t(std::clamp(part, 0.f, 1.f) * 255);
    }
  return {std::move(picture), 1, Sheen::Hair};
}

void Locks::AddGrid(std::vector<Point> points, const std::vector<Vec3>& normals, int rows) {
  for (Point& point : points) point.skin = point.position, point.weights = scalp_.WeightsAt(point.position);
  Surface grid = Grid(std::move(points), rows);
  std::size_t i = 0;
  grid.FaceAlong([&](const Point&) { return normals[i++]; });
  surface_.Add(grid);
  normals_.insert(normals_.end(), normals.begin(), normals.end());
  ++count_;
}

void Locks::AddStrip(const Path& line, const Width& width, float tilt, int steps) {
  const Path path = Even(Curved(line, 3), steps, .9f);
  const std::vector<float> lengths = Lengths(path);
  const float begin = float(count_ * 37 % 101) / 101;
  std::vector<Point> points;
  std::vector<Vec3> normals;
  for (std::size_t i = 0; i < path.size(); ++i) {
    const float t = lengths[i] / lengths.back(), half = width(t) / 2;
    const Vec3 along = DirectionAt(path, i), outward = scalp_.Outward(path[i]), out = Unit(outward - along * Dot(outward, along)),
               across = Cross(along, out);
    for (const float c : {-1.f, -.35f, .35f, 1.f}) {
      const float sink = half * .45f * SmoothStep(t, .05f, .45f) * c * c;
      points.push_back({.position = path[i] + across * (half * c) + out * (half * tilt * c - sink),
                        .uv = {begin + c * half * .55f, Lerp(Roots, Tips, t)}});
      normals.push_back(Unit(out + across * (c * (.10f + .32f * SmoothStep(t, .15f, .55f)))));
    }
  }
  AddGrid(std::move(points), normals, int(path.size()));
}

void Locks::AddRope(const Path& path, const Width& radius, int sides) {
  AddTube(path, radius, sides, [](float t, float turn) { return Vec2(turn * .5f + t, Lerp(.75f, .2f, t)); });
}

void Locks::AddBraid(const Path& path, float radius, int sides) {
  const float repeats = Lengths(path).back() / (radius * 9);
  const auto half = [=](float t) { return radius * Along({0, .06f, .9f, 1}, {.4f, 1, .9f, .35f}, t); };
  AddTube(path, half, sides, [=](float t, float turn) { return Vec2(t * repeats, turn); });
}

void Locks::AddTube(const Path& path, const Width& radius, int sides, const std::function<Vec2(float t, float turn)>& uv) {
  std::vector<Point> points;
  std::vector<Vec3> normals;
  for (std::size_t i = 0; i < path.size(); ++i) {
    const float t = float(i) / float(path.size() - 1);
    const Vec3 along = DirectionAt(path, i), outward = scalp_.Outward(path[i]), out = Unit(outward - along * Dot(outward, along)),
               across = Cross(along, out);
    for (const float angle : Steps(0, 2 * Pi, sides + 1)) {
      normals.push_back(out * std::cos(angle) + across * std::sin(angle));
      points.push_back({.position = path[i] + normals.back() * radius(t), .uv = uv(t, angle / (2 * Pi))});
    }
  }
  AddGrid(std::move(points), normals, int(path.size()));
}

// Three ropes on a figure of eight.
void Locks::AddPlait(const Path& path, const Width& half, float turns) {
  for (int strand = 0; strand < 3; ++strand) {
    Path rope;
    for (std::size_t i = 0; i < path.size(); ++i) {
      const float t = float(i) / float(path.size() - 1), a = 2 * Pi * (t * turns + float(strand) / 3), size = half(t);
      const Vec3 along = DirectionAt(path, i), outward = scalp_.Outward(path[i]), out = Unit(outward - along * Dot(outward, along));
      rope.push_back(path[i] + Cross(along, out) * (std::sin(a) * size * .92f) + out * (std::sin(2 * a) * size * .42f));
    }
    AddRope(rope, [&](float t) { return half(t) * .68f; }, 7);
  }
}

void Locks::AddShell(const std::vector<Path>& paths, float pictures) {
  std::vector<Point> points;
  std::vector<Vec3> normals;
  std::vector<std::vector<float>> lengths;
  for (const Path& path : paths) lengths.push_back(Lengths(path));
  const std::size_t rows = paths[0].size();
  for (std::size_t row = 0; row < rows; ++row)
    for (std::size_t i = 0; i < paths.size(); ++i) {
      const Vec3 place = paths[i][row], out = scalp_.Outward(place), across = Cross(DirectionAt(paths[i], row), out);
      const float around = float(i) / float(paths.size() - 1), t = lengths[i][row] / lengths[i].back();
      points.push_back({.position = place, .uv = {around * pictures, Lerp(Roots, Tips, t)}});
      normals.push_back(Unit(out + across * (.2f * SmoothStep(t, .05f, .4f) * Line(around, {11, 19, 31}))));
    }
  AddGrid(std::move(points), normals, int(rows));
}

void Locks::AddSheet(const Surface& surface, const std::function<Vec3(Vec3)>& out) {
  for (const Point& point : surface.points) normals_.push_back(out(point.position));
  surface_.Add(surface);
}

void Locks::AddTo(Garment& garment, const Fabric& fabric, const std::function<Vec3(Vec3)>& root) const {
  if (!surface_.points.empty()) garment.pieces.push_back({surface_, fabric, false, normals_, false, root});
}
