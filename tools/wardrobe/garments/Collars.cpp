#include "wardrobe/garments/Collars.h"

namespace {

// Where a collar is sewn on, and which way is out: a level frame, so that collars stand upright.
struct Place {
  Vec3 base, out;
  float side;  // from -1 in front on her right over 0 behind to 1
  float far;   // from the first place
};

Mould::Laid Lay(const DressForm& form, const Collar& collar, Vec3 guide, float lift) {
  return collar.over ? collar.over->Lay(guide, collar.lift + lift) : form.OnBody(guide, collar.lift + lift);
}

// With a broad piece of skin, or its rim would be notched when she raises her arms.
Weights Moves(const DressForm& form, Vec3 base) { return form.WeightsNear(base, 40); }

constexpr int AroundNeck = 13;  // places of an open collar from behind to her left side

// From behind to her left side's end.
Path HalfOf(const DressForm& form, const Collar& collar) {
  constexpr float Side = 1.75f;  // an angle: 0 is behind
  const bool isOpen = !collar.front.empty();
  const float room = isOpen ? 1 : SmoothStep(collar.lift, .05f, .12f);  // coats have some for another collar
  Path path;
  for (const float angle : Steps(0, isOpen ? Side : Pi - collar.gap, isOpen ? AroundNeck : 21)) {
    const float up = -.13f + .25f * std::cos(angle) + .12f * Square(std::sin(angle));  // the neck grows out of the shoulders, higher behind
    path.push_back({std::sin(angle) * Lerp(.57f, .71f, room), form.neck + up + .07f * (1 - room),
                    -std::cos(angle) * Lerp(.54f, .61f, room) + .12f});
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
    const auto [base, normal] = Lay(form, collar, guide, 0);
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
      points.push_back({.position = position, .skin = base, .uv = {far, fall[i]}, .weights = Moves(form, base)});
    }
  return Grid(std::move(points), rows);
}

}  // namespace

Surface StandCollar(const DressForm& form, const Collar& collar, float tall, float thick) {
  const std::vector<Place> places = Around(form, collar);
  const float low = -.08f - .14f * SmoothStep(collar.lift, .05f, .12f);  // coats are cut lower
  Surface stand = Raised(form, places, 4, [=](float side, int row) {
    const float height = tall * (1 - .25f * std::pow(std::abs(side), 8.f));  // rounded off in front
    const Vec2 rows[] = {{thick, low}, {thick, height * .9f}, {0, height}, {-.01f, -.05f}};
    return rows[row];
  });
  stand.FaceAlong([](const Point& p) { return p.position - p.skin; });
  return stand;
}

Surface RolledCollar(const DressForm& form, float lift) {
  constexpr int Columns = 49;
  constexpr Vec2 Rows[] = {{0, 1}, {.03f, 1.05f}, {.06f, 1}, {.07f, .75f}, {.075f, .4f}, {.07f, .05f}, {.045f, 0}, {0, .04f}};  // out, up
  std::vector<Point> points;
  for (const Vec2 row : Rows)
    for (const float angle : Steps(-Pi, Pi, Columns)) {
      const float behind = .5f + .5f * std::cos(angle), low = form.neck + Lerp(-.02f, .16f, behind), y = Lerp(low, form.neck + .47f, row.y);
      const Vec3 guide(std::sin(angle) * .6f, y, -std::cos(angle) * .55f + .1f);
      const Vec3 skin = form.OnBody(guide, 0).position, place = form.OnBody(guide, lift + row.x).position;
      points.push_back({.position = place, .skin = skin, .uv = {angle * .6f, y - row.x}, .weights = Moves(form, skin)});
    }
  Surface roll = Grid(std::move(points), int(std::size(Rows)));
  roll.FaceAlong([](const Point& p) { return p.position - p.skin; });
  return roll;
}

namespace {

// How a turned collar lies at one place. Those of an open coat go on over the chest, where nothing stands.
struct Turn {
  float tall;  // from its seam up to the fold
  float flat;  // 1 on the chest
  Vec3 leaf;   // from the fold to the rim
};

Turn TurnAt(const Place& at, const Collar& collar, float leaf, float point) {
  const float side = std::abs(at.side);
  const Vec3 aside(at.side < 0 ? -1 : 1, 0, 0);
  if (collar.front.empty()) {
    const Vec3 out = Unit(at.out + aside * (.9f * SmoothStep(side, .4f, .9f)));
    return {.35f - .3f * SmoothStep(side, .6f, 1), 0, out * leaf - Vec3(0, .35f * leaf + point * std::pow(side, 6.f), 0)};
  }
  const float neck = float(AroundNeck - 1) / float(AroundNeck - 1 + int(collar.front.size()));
  const float chest = std::clamp((side - neck) / (1 - neck), 0.f, 1.f);
  if (collar.isShawl) leaf *= 1 - .95f * SmoothStep(chest, .3f, 1);
  const Vec3 out = Unit(Lerp(at.out, aside, SmoothStep(side, neck * .5f, neck)));
  return {.35f - .3f * SmoothStep(side, neck * .6f, neck), SmoothStep(chest, -.1f, .5f),
          out * leaf - Vec3(0, .35f * leaf * (1 - chest), 0)};
}

}  // namespace

// It stands up around the neck, folds, and lies on the shoulders.
Surface TurnedCollar(const DressForm& form, const Collar& collar, float leaf, float point) {
  const std::vector<Place> places = Around(form, collar);
  constexpr int Standing = 4, Lying = 4;
  std::vector<Point> points;
  const auto add = [&](const Place& at, Vec3 position, float fall, float along = 0) {
    const Vec3 moves = along > 0 ? position : at.base;  // what lies goes with the cloth below
    points.push_back({.position = position, .skin = at.base, .uv = {at.far, fall}, .along = along, .weights = Moves(form, moves)});
  };
  for (int row = 0; row < Standing; ++row)
    for (const Place& at : places) {
      const Turn turn = TurnAt(at, collar, leaf, point);
      const Vec2 rows[] = {{0, -.06f}, {.02f, turn.tall * .7f}, {.05f, turn.tall}, {.1f, turn.tall * .92f}};
      add(at, at.base + at.out * rows[row].x + Vec3(0, rows[row].y * (1 - turn.flat), 0), rows[row].y);
    }
  for (int row = 1; row <= Lying; ++row)
    for (const Place& at : places) {
      const Turn turn = TurnAt(at, collar, leaf, point);
      const float k = float(row) / Lying, lift = .05f + .12f * (1 - k) * (1 - .6f * turn.flat);
      add(at, Lay(form, collar, at.base + turn.leaf * k, lift).position, .3f + leaf * k, k);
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

Piece HoodDown(const DressForm& form, const Collar& collar, const Fabric& fabric) {
  Surface hood = Raised(form, Around(form, collar), 9, [](float side, int row) {
    const float back = SmoothStep(1 - std::abs(side), 0, .75f);
    const Vec2 ahead[] = {{.02f, -.05f}, {.05f, .12f}, {.1f, .2f}, {.17f, .2f}, {.23f, .12f}, {.24f, .03f}, {.2f, -.05f}, {.14f, -.1f},
                          {.05f, -.12f}};
    const Vec2 behind[] = {{.02f, -.05f}, {.08f, .3f}, {.25f, .5f}, {.5f, .48f}, {.72f, .2f}, {.74f, -.3f}, {.6f, -.85f}, {.4f, -1.25f},
                           {.1f, -1.4f}};
    return ahead[row] * (1 - back) + behind[row] * back;
  });
  hood.FaceAlong([](const Point& p) { return p.position - p.skin; });
  const auto belowChin = [place = Vec3(0, form.neck + .38f, .84f)](Vec3) { return place; };  // where no scarf covers her
  return {.surface = std::move(hood), .fabric = fabric, .root = belowChin};
}
