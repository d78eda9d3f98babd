#include "wardrobe/garments/Collars.h"

namespace {

// Where a collar is sewn on, and which way is out: a level frame, so that collars stand upright.
struct Place {
  Vec3 base, out;
  float side;  // from -1 in front on her right over 0 behind to 1
  float far;   // from the first place
};

// From behind to her left side's end.
Path HalfOf(const DressForm& form, const Collar& collar) {
  constexpr float Side = 1.75f;  // an angle: 0 is behind
  const bool isOpen = !collar.front.empty();
  Path path;
  for (const float angle : Steps(0, isOpen ? Side : Pi - collar.gap, isOpen ? 13 : 21)) {
    const float up = -.13f + .25f * std::cos(angle) + .12f * Square(std::sin(angle));  // the neck grows out of the shoulders, higher behind
    path.push_back({std::sin(angle) * .72f, form.neck + up, -std::cos(angle) * .62f + .12f});
  }
  path.insert(path.end(), collar.front.begin(), collar.front.end());
  return path;
}

std::vector<Place> Around(const DressForm& form, const Collar& collar) {
  const Path half = HalfOf(form, collar);
  const int last = int(half.size()) - 1;
  std::vector<Place> places;
  for (int i = -last; i <= last; ++i) {
    const Vec3 guide = half[std::size_t(std::abs(i))] * Vec3(i < 0 ? -1 : 1, 1, 1);
    const auto [base, normal] = form.OnBody(guide, collar.lift);
    const float far = places.empty() ? 0 : places.back().far + (base - places.back().base).Length();
    places.push_back({base, Unit({normal.x, 0, normal.z}), float(i) / float(last), far});
  }
  return places;
}

// `profile` gives for each place the rows of the collar as (out, up).
Surface Raised(const DressForm& form, const std::vector<Place>& places, int rows, const std::function<Vec2(float side, int row)>& profile) {
  std::vector<Point> points;
  std::vector<float> fall(places.size());
  for (int row = 0; row < rows; ++row)
    for (std::size_t i = 0; i < places.size(); ++i) {
      const auto& [base, out, side, far] = places[i];
      const Vec2 at = profile(side, row);
      if (row > 0) fall[i] += (at - profile(side, row - 1)).Length();
      const Vec3 position = base + out * at.x + Vec3(0, at.y, 0);
      points.push_back({.position = position, .skin = base, .uv = {far, fall[i]}, .weights = form.WeightsNear(base)});
    }
  return Grid(std::move(points), rows);
}

}  // namespace

Surface StandCollar(const DressForm& form, const Collar& collar, float tall, float thick) {
  const std::vector<Place> places = Around(form, collar);
  Surface stand = Raised(form, places, 4, [=](float side, int row) {
    const float height = tall * (1 - .25f * std::pow(std::abs(side), 8.f));  // rounded off in front
    const Vec2 rows[] = {{thick, -.08f}, {thick, height * .9f}, {0, height}, {-.01f, -.05f}};
    return rows[row];
  });
  stand.FaceAlong([](const Point& p) { return p.position - p.skin; });
  return stand;
}

// It stands up around the neck, folds, and lies on the shoulders.
Surface TurnedCollar(const DressForm& form, const Collar& collar, float leaf, float point) {
  const std::vector<Place> places = Around(form, collar);
  constexpr int Standing = 4, Lying = 4;
  std::vector<Point> points;
  const auto add = [&](const Place& at, Vec3 position, float fall, float along = 0) {
    points.push_back({.position = position, .skin = at.base, .uv = {at.far, fall}, .along = along, .weights = form.WeightsNear(at.base)});
  };
  const float neck = collar.front.empty() ? 1 : .55f;  // how far around it stands
  for (int row = 0; row < Standing; ++row)
    for (const Place& at : places) {
      const float tall = .3f * (1 - SmoothStep(std::abs(at.side), neck * .6f, neck)) + .05f;
      const Vec2 rows[] = {{0, -.06f}, {.02f, tall * .7f}, {.05f, tall}, {.1f, tall * .92f}};
      add(at, at.base + at.out * rows[row].x + Vec3(0, rows[row].y, 0), rows[row].y);
    }
  for (int row = 1; row <= Lying; ++row)
    for (const Place& at : places) {
      const float k = float(row) / Lying, tip = std::pow(std::abs(at.side), 6.f);
      const Vec3 aside(at.side < 0 ? -1 : 1, 0, 0), out = Unit(at.out + aside * (.9f * SmoothStep(std::abs(at.side), .4f, .9f)));
      const Vec3 guide = at.base + out * (leaf * k) + Vec3(0, (-.35f * leaf - point * tip) * k, 0);
      add(at, form.OnBody(guide, collar.lift + .05f + .12f * (1 - k)).position, .3f + leaf * k, k);
    }
  Surface turned = Grid(std::move(points), Standing + Lying);
  turned.FaceAlong([](const Point& p) { return Vec3(p.position.x, .5f, p.position.z); });
  return turned;
}

Path RimOf(const Surface& collar) {
  Path rim;
  for (const Point& point : collar.points)
    if (point.along == 1) rim.push_back(point.position);
  return rim;
}

Surface HoodDown(const DressForm& form, const Collar& collar) {
  Surface hood = Raised(form, Around(form, collar), 9, [](float side, int row) {
    const float back = SmoothStep(1 - std::abs(side), 0, .75f);
    const Vec2 ahead[] = {{.02f, -.05f}, {.05f, .12f}, {.1f, .2f}, {.17f, .2f}, {.23f, .12f}, {.24f, .03f}, {.2f, -.05f}, {.14f, -.1f},
                          {.05f, -.12f}};
    const Vec2 behind[] = {{.02f, -.05f}, {.08f, .3f}, {.25f, .5f}, {.5f, .48f}, {.72f, .2f}, {.74f, -.3f}, {.6f, -.85f}, {.4f, -1.25f},
                           {.1f, -1.4f}};
    return ahead[row] * (1 - back) + behind[row] * back;
  });
  hood.FaceAlong([](const Point& p) { return p.position - p.skin; });
  return hood;
}
