#include "wardrobe/cloth/Cutting.h"
#include "wardrobe/cloth/Prints.h"

namespace {

constexpr float Kept = .6f;  // of the ease, however taut the cloth is drawn

void Hang(const DressForm& form, std::vector<Vec3>& places, float ease, float slope, float from) {
  const DressForm::Hull hull = form.Hanging(ease, slope, {}, .08f + slope * 1.2f);  // from bust to hips nearly straight
  for (std::size_t i = 0; i < places.size(); ++i) {
    Vec3& p = places[i];
    const Vec3 skin = form.Suit().points[i].position;
    if (form.Armhole(skin) >= .05f || p.y <= form.crotch - .1f) continue;
    const Vec3 out(p.x, 0, p.z - form.Centre(p.y));
    const float taut = form.At(hull, std::atan2(out.x, out.z), p.y) / std::max(out.Length(), .05f) - 1;
    p += out * (SmoothStep(from - skin.y, -.6f, .4f) * std::max(0.f, taut));
  }
}

// What hangs over the hips goes with both legs, as a skirt does.
void FollowBothLegs(const DressForm& form, Surface& cloth) {
  for (Point& point : cloth.points) {
    const float low = form.Armhole(point.skin) < 0 ? SmoothStep(form.hip.y + 1.6f - point.position.y, 0, 1.2f) : 0;
    if (low == 0) continue;
    const float angle = form.AngleOf(point.position);
    Weights both;
    for (const float aside : Steps(-.7f, .7f, 7)) both.Add(form.WeightsAround(angle + aside, point.position.y), 1 / 7.f);
    point.weights = (point.weights * (1 - low)).Add(both, low);
  }
}

}  // namespace

Surface Fitted(const DressForm& form, float ease, int smooth, std::optional<float> hang, std::optional<float> from) {
  const Surface& suit = form.Suit();
  const std::vector<Vec3>& normals = form.SuitNormals();
  std::vector<Vec3> places;
  for (std::size_t i = 0; i < normals.size(); ++i) places.push_back(suit.points[i].position + normals[i] * ease);
  for (int round = 0; round < smooth; ++round) {
    const std::vector<Vec3> means = form.SuitNeighbours().Means(places);
    for (std::size_t i = 0; i < places.size(); ++i) {
      places[i] = Lerp(places[i], means[i], .6f);
      const float lift = Dot(places[i] - suit.points[i].position, normals[i]);
      places[i] += normals[i] * std::max(0.f, ease * Kept - lift);
    }
  }
  if (hang) Hang(form, places, ease, *hang, from.value_or(form.bust));
  Surface cloth = suit;
  for (std::size_t i = 0; i < places.size(); ++i) cloth.points[i].position = places[i];
  if (hang) FollowBothLegs(form, cloth);
  return cloth;
}

namespace {

constexpr float ClothPerTurn = TrunkCloth / (2 * Pi);

// The angle around a piece, and the length along it. "middle": the x of the whole piece, which tells for points between both legs whose
// they are.
std::pair<float, float> PlaceOn(const DressForm& form, Unrolling kind, Vec3 p, float middle) {
  const float side = (kind == Unrolling::Leg ? middle : p.x) < 0 ? -1 : 1;
  if (kind == Unrolling::Trunk) return {form.AngleOf(p), p.y};
  if (kind == Unrolling::Leg) {
    const Vec3 axis = form.LegAxis(p.y);
    return {std::atan2(p.x - axis.x * side, p.z - axis.z), p.y};
  }
  const auto [length, axis] = form.AlongArm(p);
  const float angle = std::atan2(p.z - axis.z, (p.x - axis.x) * side) - Pi / 2;  // the seam runs below the arm
  return {angle < -Pi ? angle + 2 * Pi : angle, -length};
}

// What crosses the seam takes its far corners from a second copy of all points, which lies one turn farther on the cloth.
void CloseSeam(Surface& cloth, const std::vector<float>& angles, float turn) {
  const int count = int(cloth.points.size());
  for (int i = 0; i < count; ++i) {
    cloth.points.push_back(cloth.points[std::size_t(i)]);
    cloth.points.back().uv.x += turn;
  }
  for (Triangle& t : cloth.triangles) {
    const float most = std::max({angles[std::size_t(t[0])], angles[std::size_t(t[1])], angles[std::size_t(t[2])]});
    for (int& corner : t)
      if (most - angles[std::size_t(corner)] > Pi) corner += count;
  }
}

// "isBack": flat cloth over the shoulder blades. Above the bust a trunk has a front and a back, which meet in a seam.
Surface Spread(const DressForm& form, const Surface& piece, Unrolling kind, bool isBack) {
  const float width = kind == Unrolling::Trunk ? ClothPerTurn : kind == Unrolling::Sleeve ? .5f : LegCloth / (2 * Pi);
  Surface result = piece;
  std::vector<float> angles;
  float middle = 0;
  for (const Point& point : piece.points) middle += point.position.x / float(piece.points.size());
  for (Point& point : result.points) {
    const auto [angle, length] = PlaceOn(form, kind, point.position, middle);
    angles.push_back(angle);
    point.uv = {angle * width, length};
    if (kind != Unrolling::Trunk) continue;
    const float flat = isBack ? (angle < 0 ? -Pi : Pi) * width - point.position.x : point.position.x;
    point.uv.x = Lerp(point.uv.x, flat, SmoothStep(length, form.bust, form.bust + .8f));
  }
  CloseSeam(result, angles, 2 * Pi * width);
  return result.Compact();
}

}  // namespace

Surface Unrolled(const DressForm& form, const Surface& piece, Unrolling kind) {
  if (kind != Unrolling::Trunk) return Spread(form, piece, kind, false);
  const auto front = [&](const Point& p) { return std::max(p.position.z - form.Centre(p.position.y), form.bust - p.position.y); };
  Surface whole = Spread(form, piece.Cut(front), kind, false);
  return whole.Add(Spread(form, piece.Cut([&](const Point& p) { return -front(p); }), kind, true));
}

void FitAround(Surface& leg, float repeat, float around) {
  const float fitting = std::max(1.f, std::round(around / repeat)) * repeat / LegCloth;
  for (Point& point : leg.points) point.uv.x *= fitting;
}

void RunOverInstep(const DressForm& form, Surface& leg) {
  for (Point& point : leg.points) {
    const float ahead = point.skin.y < form.ankle.y + .5f ? std::max(0.f, point.skin.z - .7f) : 0;
    point.uv = {point.uv.x * (1 + ahead * 1.2f), point.uv.y - ahead};
  }
}
