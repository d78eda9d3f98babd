#include "wardrobe/hair/Hairdresser.h"

// From all around the hairline to a knot. With two of them each half of the head goes to its own.
Hairdresser::Frame Hairdresser::AddSwept(Vec3 knot, bool isBoth) {
  AddCap(.28f, true);
  const Vec3 goal = scalp_.OnHead(knot);
  if (isBoth) AddCombed(0, 180, goal), AddCombed(-180, 0, goal * Vec3(-1, 1, 1));
  else AddCombed(-180, 180, goal);
  const Vec3 at = scalp_.On(scalp_.Toward(goal), .10f), away = scalp_.Outward(at);
  return {at, Cross(away, {1, 0, 0}), away};
}

void Hairdresser::AddCombed(float from, float to, Vec3 knot) {  // degrees around the hairline
  const Vec3 end = scalp_.Toward(knot);
  std::vector<Path> paths;
  for (const float degrees : Steps(from, to, int((to - from) / 3) + 1)) {
    const float a = degrees * Pi / 180;
    const Vec3 root = scalp_.Toward(scalp_.OnHead({std::sin(a) * .74f, Scalp::HairlineAt(degrees) + .01f, .35f + std::cos(a) * .93f}));
    const float over = std::clamp(root.z * 1.5f, 0.f, 2.f) * std::clamp(1 - end.y, 0.f, 1.3f);
    const float lift = .075f + .04f * SmoothStep(std::abs(degrees), 80, 95);  // below her ears her head falls back
    paths.push_back(scalp_.Arc(root, end, {.over = over, .lift = lift, .start = .027f / lift, .steps = 16}));
  }
  AddFromHairline(paths, (to - from) / 52);
}

namespace {

Path Part(const Path& path, float from, float to, int places) {  // by the way along it
  const std::vector<float> lengths = Lengths(path);
  Path part;
  for (const float length : Steps(from, std::min(to, lengths.back()), places)) {
    const std::size_t next = std::size_t(std::ranges::upper_bound(lengths, length) - lengths.begin()), i = std::min(next, path.size() - 1);
    part.push_back(Lerp(path[i - 1], path[i], (length - lengths[i - 1]) / (lengths[i] - lengths[i - 1])));
  }
  return part;
}

}  // namespace

void Hairdresser::AddFromHairline(const std::vector<Path>& paths, float pictures) {
  constexpr float Thick = .2f, Thin = .3f;  // where the one is closed, and the other one ends
  std::vector<Path> fine, rest;
  for (const Path& path : paths) {
    rest.push_back(Part(path, std::max(0.f, Thick - .035f * Lengths(path).back()), 99, int(path.size())));
    Path& below = fine.emplace_back(Part(path, 0, Thin, 5));
    for (std::size_t i = 0; i < below.size(); ++i) below[i] += scalp_.Outward(below[i]) * (-.012f * float(i));
  }
  hairline_.AddShell(fine, pictures);
  combed_.AddShell(rest, pictures);
}

// ---- knots

const Hairdresser::Knot* Hairdresser::KnotOfStyle() const {
  static const std::map<std::string_view, Knot> knots = {
      {"bun", {{0, 8.34f, -.38f}, .42f}}, {"chignon", {{0, 7.12f, -.62f}, .40f}}, {"topknot", {{0, 8.48f, .10f}, .27f, 1.7f}},
      {"beehive", {{0, 8.36f, -.22f}, .66f}}, {"crownbraid", {{0, 7.05f, -.62f}, .24f}}, {"wings", {{0, 8.28f, -.42f}, .40f}}};
  const auto knot = knots.find(order_.cut);
  return knot == knots.end() ? nullptr : &knot->second;
}

void Hairdresser::AddKnot(const Knot& knot) {
  const Frame frame = AddSwept(knot.place);
  if (order_.fringe == "side") AddSwoop();
  if (order_.Has("loose curl")) AddRinglets();
  Path coil;
  for (const float t : Steps(0, 1, 80)) {
    const float a = t * 2 * Pi * 2.6f, r = knot.size * Along({0, .35f, .75f, 1}, {.66f, .66f, .40f, .06f}, t);
    const float far = knot.size * knot.height * Along({0, .35f, .75f, 1}, {.18f, .30f, .62f, .80f}, t);
    coil.push_back(frame.Point(std::cos(a) * r, std::sin(a) * r, far));
  }
  Locks& locks = knot.place.y > 8 ? high_ : combed_;
  locks.AddRope(coil, [&](float t) { return knot.size * Along({0, .05f, .6f, 1}, {.30f, .40f, .36f, .22f}, t); }, 12);
  if (order_.Has("lacquer pin")) AddPin(frame, {-.62f, .06f}, {.66f, -.04f}, knot.size * .9f);
  if (order_.Has("two")) AddPin(frame, {-.50f, -.22f}, {.66f, .52f}, .16f), AddPin(frame, {.50f, -.22f}, {-.66f, .52f}, .22f);
  if (Is({"wings"})) AddWing(1), AddWing(-1), AddComb();
}

// Through a knot, so far from her head; its thick end is the second one.
void Hairdresser::AddPin(const Frame& knot, Vec2 from, Vec2 to, float far) {
  const Path path = Even({knot.Point(from.x, from.y, far), knot.Point(to.x, to.y, far)}, 30);
  metal_.AddRope(path, [](float t) { return .03f * Along({0, .08f, .9f, .92f, .96f, 1}, {.1f, 1, 1, 2.2f, 2.2f, .1f}, t); }, 6);
}

// A full roll from the crown to behind the ear.
void Hairdresser::AddWing(float side) {
  Path path;
  for (const float t : Steps(0, 1, 40)) {
    const float up = Along({0, .5f, 1}, {76, 40, -2}, t), lift = Along({0, .2f, .5f, .8f, 1}, {.02f, .20f, .34f, .22f, .02f}, t);
    path.push_back(scalp_.On(Scalp::Direction(side * Lerp(60, 112, t), up), lift));
  }
  high_.AddRope(path, [](float t) { return .29f * Along({0, .15f, .5f, .85f, 1}, {.25f, .8f, 1, .75f, .2f}, t); }, 12);
}

// Set into the hair above her forehead, with beads on its rim.
void Hairdresser::AddComb() {
  const float rise = 66 * Pi / 180;
  Path rim;
  for (const float degrees : Steps(-24, 24, 9)) {
    const float a = degrees * Pi / 180;
    const Vec3 out(std::sin(a), std::cos(a) * std::sin(rise), std::cos(a) * std::cos(rise));
    const float high = .16f + .12f * std::cos(a * 3.6f);
    rim.push_back(scalp_.On(out, high));
    metal_.AddRope({scalp_.On(out, .05f), rim.back()}, [](float) { return .016f; }, 5);
    metal_.AddRope(Even({rim.back(), scalp_.On(out, high + .09f)}, 7), [](float t) { return .045f * std::sin(Pi * t) + .002f; }, 6);
  }
  metal_.AddRope(rim, [](float) { return .024f; }, 6);
}

// From a parting on her left over the forehead and past the other temple.
void Hairdresser::AddSwoop() {
  std::vector<Path> paths;
  for (const float k : Steps(0, 1, 13)) {
    const Scalp::Bow bow{.over = -.25f * (1 - k), .lift = .09f + .03f * std::sin(k * Pi), .start = .5f, .steps = 18};
    paths.push_back(scalp_.Arc(Scalp::Direction(20 - 4 * k, 24 + 46 * k), Scalp::Direction(-90 - 22 * k, 18 * k - 6), bow));
  }
  combed_.AddShell(paths, 1.4f);
}

void Hairdresser::AddRinglets() {
  for (const float side : {1.f, -1.f}) {
    Path path;
    for (const float t : Steps(0, 1, 60)) {
      const float turn = 2 * Pi * 4 * t, wide = .07f * SmoothStep(t, 0, .2f);
      const Vec3 out(side * (.06f + wide * std::cos(turn)), 0, wide * std::sin(turn));
      path.push_back(scalp_.OnHead({side * .70f, Lerp(7.30f, 6.25f, t), .62f}) + out);
    }
    combed_.AddRope(path, [](float t) { return .045f * Along({0, .2f, .8f, 1}, {.5f, 1, .9f, .3f}, t); }, 5);
  }
}

// ---- tails and plaits

void Hairdresser::AddPonytail() {
  const Frame tail = AddSwept({0, 8.26f, -.46f});
  const float drop = tail.at.y - scalp_.Height(Tips() + .4f);
  const auto distance = [&](Vec3 p) { return .12f * SmoothStep((p - tail.at).Length(), .15f, .6f); };
  const auto width = [](float t) { return .22f * Along({0, .1f, .5f, .85f, 1}, {.5f, .8f, 1.1f, .8f, .35f}, t); };
  AddTie(tail);
  for (const float wide : {.55f, 1.f})
    for (int i = 0; i < 13; ++i) {
      const float a = 2 * Pi * float(i) / 13 + wide;
      Path path;
      for (const float t : Steps(0, 1, 40)) {
        const float r = wide * Along({0, .12f, .45f, .8f, 1}, {.09f, .13f, .26f, .19f, .05f}, t);
        const float rise = .42f * std::sin(std::min(t * 3.2f, 1.f) * Pi) * (1 - t), back = .62f * std::sqrt(std::min(t * 2.2f, 1.f));
        const Vec3 out(.55f * SmoothStep(t, .1f, .7f) + std::cos(a) * r * 1.15f, rise - drop * std::pow(t, 1.25f),
                       tail.away.z * back + std::sin(a) * r * .85f);
        path.push_back(tail.at - tail.away * .05f + out);
      }
      loose_.AddStrip(scalp_.Draped(path, distance), width);
    }
}

// A lock wound around where a tail begins.
void Hairdresser::AddTie(const Frame& tail) {
  Path ring;
  for (const float a : Steps(0, 2 * Pi, 17)) ring.push_back(tail.Point(std::cos(a) * .15f, std::sin(a) * .15f, .06f));
  combed_.AddRope(ring, [](float) { return .06f; }, 6);
}

void Hairdresser::AddPlaits() {
  const bool isBoth = Is({"pigtails"});
  AddSwept({isBoth ? .42f : .12f, 6.98f, -.62f}, isBoth);
  AddPlait(1, isBoth ? 4.2f : 3.4f);
  if (isBoth) AddPlait(-1, 4.2f);
}

void Hairdresser::AddPlait(float side, float low) {
  Path line;
  for (const Vec3 p : {Vec3(.16f, 7.02f, -.36f), Vec3(.40f, 6.66f, -.34f), Vec3(.70f, 6.24f, -.10f), Vec3(.88f, 5.95f, .25f)})
    line.push_back(scalp_.OnHead(p * Vec3(side, 1, 1)));
  for (const float t : Steps(0, 1, 5))
    line.push_back({side * Lerp(.86f, .78f, t), scalp_.Height(Lerp(5.62f, low, t)), Along({0, .5f, 1}, {.85f, 1.35f, 1.55f}, t)});
  const auto distance = [high = scalp_.Height(6.7f)](Vec3 p) { return p.y > high ? .07f : .20f; };
  const auto half = [](float t) { return .155f * Along({0, .08f, .5f, .88f, 1}, {.75f, 1, .92f, .62f, .3f}, t); };
  loose_.AddPlait(scalp_.Draped(Even(Curved(line), 90), distance), half, 5);
}

void Hairdresser::AddGarland(float from, float to, float high, float lift) {
  Path path;
  for (const float degrees : Steps(from, to, 110)) {
    const float a = degrees * Pi / 180;
    const Vec3 place = scalp_.OnHead({std::sin(a) * .82f, high + .06f * std::cos(a), .30f + std::cos(a) * .98f});
    path.push_back(scalp_.On(scalp_.Toward(place), lift));
  }
  const bool isClosed = to - from == 360;  // otherwise it grows out of the hair and ends in it
  const auto half = [=](float t) { return .125f * (isClosed ? 1 : Along({0, .12f, .88f, 1}, {.2f, 1, 1, .2f}, t)); };
  high_.AddPlait(path, half, std::round((to - from) / 360 * 11));
}

// ---- straight back from the forehead and down behind the shoulders; cornrows as ropes

void Hairdresser::AddBack() {
  AddCap(.2f);
  const bool isRopes = Is({"cornrows"});
  std::vector<Path> paths;
  for (const float k : Steps(-1, 1, isRopes ? 21 : 41)) paths.push_back(CombedBack(k));
  if (!isRopes) return AddFromHairline(paths, 5);
  for (const Path& path : paths) braids_.AddBraid(Even(path, 30), .048f, 5);
}

Path Hairdresser::CombedBack(float k) const {  // k runs from one temple to the other
  constexpr float Lift = .055f;
  const float a = k * 1.25f, high = Along({0, .2f, .5f, 1}, {7.86f, 7.83f, 7.66f, 7.34f}, std::abs(k));
  const Vec3 root = scalp_.OnHead({std::sin(a) * .70f, high, .35f + std::cos(a) * .92f});
  const Scalp::Bow bow{.over = 1.5f - std::abs(k) * .8f, .lift = Lift, .start = .2f};
  Path path = scalp_.Arc(scalp_.Toward(root), Scalp::Direction(180 - k * 78, -16), bow);
  const Vec3 last = path.back(), end(k * 1.02f, scalp_.Height(Tips()) + .5f * k * k * k * k, -.80f - Lift);  // rounded at both sides
  for (const float t : Steps(.04f, 1, 25)) {
    const float s = SmoothStep(t, 0, .6f);
    path.push_back({Lerp(last.x, end.x, s), Lerp(last.y, end.y, t), Lerp(last.z, end.z, s)});
  }
  const float back = scalp_.Height(5.4f), neck = scalp_.Height(6.1f);  // from there on it lies over jumpers and coats
  const float far = .5f - .2f * k * k * k * k;  // its sides would come through a veil
  return scalp_.Draped(Even(path, 50), [&](Vec3 p) { return Lift * .8f + far * (1 - SmoothStep(p.y, back, neck)); });
}
