#include "wardrobe/garments/Collars.h"

namespace {

// Where a collar is sewn on, and which way is out: a level frame, so that collars stand upright.
struct Place {
  Vec3 base, out;
  float side;  // from -1 in front on her right over 0 behind to 1
};

std::vector<Place> Around(const DressForm& form, const Collar& collar, int count = 41) {
  std::vector<Place> places;
  for (const float side : Steps(-1, 1, count)) {
    const float angle = side * (Pi - collar.gap);  // 0 is behind
    const float up = -.13f + .25f * std::cos(angle) + .12f * Square(std::sin(angle));  // the neck grows out of the shoulders, higher behind
    const Vec3 guide(std::sin(angle) * .72f, form.neck + collar.height + up, -std::cos(angle) * .62f + .12f);
    const auto [base, normal] = form.OnBody(guide, collar.lift);
    places.push_back({base, Unit({normal.x, 0, normal.z}), side});
  }
  return places;
}

// `profile` gives for each place the rows of the collar as (out, up).
Surface Raised(const DressForm& form, const std::vector<Place>& places, int rows, const std::function<Vec2(float side, int row)>& profile) {
  std::vector<Point> points;
  std::vector<float> fall(places.size());
  for (int row = 0; row < rows; ++row)
    for (std::size_t i = 0; i < places.size(); ++i) {
      const auto& [base, out, side] = places[i];
      const Vec2 at = profile(side, row);
      if (row > 0) fall[i] += (at - profile(side, row - 1)).Length();
      const Vec3 position = base + out * at.x + Vec3(0, at.y, 0);
      points.push_back({.position = position, .skin = base, .uv = {side * 2.2f, fall[i]}, .weights = form.WeightsNear(base)});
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

Surface TurnedCollar(const DressForm& form, const Collar& collar, float leaf, float point) {
  Surface turned = Raised(form, Around(form, collar), 6, [=](float side, int row) {
    const float tip = std::pow(std::abs(side), 5.f), tall = .3f - .12f * tip, low = tall - leaf - point * tip;
    const Vec2 rows[] = {{0, -.06f}, {.01f, tall * .85f}, {.05f, tall}, {.09f, tall * .85f}, {.13f + .04f * tip, (tall + low) / 2}, {.15f + .06f * tip, low}};
    return rows[row];
  });
  turned.FaceAlong([](const Point& p) { return Vec3(p.position.x, .5f, p.position.z); });
  return turned;
}

Surface HoodDown(const DressForm& form, const Collar& collar) {
  Surface hood = Raised(form, Around(form, collar), 9, [](float side, int row) {
    const float back = SmoothStep(1 - std::abs(side), 0, .75f);
    const Vec2 ahead[] = {{.02f, -.05f}, {.05f, .12f}, {.1f, .2f}, {.17f, .2f}, {.23f, .12f}, {.24f, .03f}, {.2f, -.05f}, {.14f, -.1f}, {.05f, -.12f}};
    const Vec2 behind[] = {{.02f, -.05f}, {.08f, .3f}, {.25f, .5f}, {.5f, .48f}, {.72f, .2f}, {.74f, -.3f}, {.6f, -.85f}, {.4f, -1.25f}, {.1f, -1.4f}};
    return ahead[row] * (1 - back) + behind[row] * back;
  });
  hood.FaceAlong([](const Point& p) { return p.position - p.skin; });
  return hood;
}
