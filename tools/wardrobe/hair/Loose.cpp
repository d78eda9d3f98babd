#include "wardrobe/hair/Hairdresser.h"

namespace {

constexpr float Behind = .31f;  // the shoulder, from here on along the parting

// In front bobs are longest, and no two locks end at the same height.
float ShorterInBob(float k, float lift) { return .07f * k + (lift > .08f ? .035f * std::sin(k * 41) : 0); }

}  // namespace

void Hairdresser::AddLong() {
  const bool isBraided = Is({"boxbraids"});
  hidesEars_ = !isBraided;
  AddCap(.07f);
  for (const float side : {-1.f, 1.f}) {
    if (isBraided) {
      AddBraids(side, .05f, 13, 14, 3);
      AddBraids(side, .10f, 17, 20, 4);
      continue;
    }
    AddCurtain(side, 0, Behind - .001f);
    AddCurtain(side, Behind, 1);
    AddLocks(side, .13f, .10f, 9);
    AddLocks(side, .20f, .14f, 7);
  }
}

// Over the rest, from a place along the parting on.
void Hairdresser::AddLocks(float side, float from, float lift, int count) {
  const auto width = [tip = Is({"bob"}) ? 1 : .40f](float t) {
    return .34f * Along({0, .15f, .55f, .85f, 1}, {.55f, 1, 1.15f, 1.05f, tip}, t);
  };
  for (const float k : Steps(from, .96f, count))
    loose_.AddStrip(Waved(Fallen(side, k, lift), k), width, -.12f * side, order_.fabric == "curly" ? 40 : 24);
}

void Hairdresser::AddBraids(float side, float lift, int count, int places, int sides) {
  for (const float k : Steps(0, 1, count)) {
    const Path path = Even(Fallen(side, k, lift), places);
    braids_.AddBraid(path, .052f, sides);
    if (order_.Has("cuffs") && sides > 3) AddCuff(path, .70f + .20f * std::sin(k * 50));
  }
}

void Hairdresser::AddCuff(const Path& braid, float far) {
  const std::size_t at = std::size_t(far * float(braid.size() - 1));
  const Vec3 start = braid[at], along = Unit(braid[at + 1] - start);
  metal_.AddRope({start, start + along * .12f}, [](float) { return .066f; }, 6);
}

// All that falls on one side before the shoulder, or behind it, as one piece. It lies close to the forehead.
void Hairdresser::AddCurtain(float side, float from, float to) {
  const bool isCurly = order_.fabric == "curly";
  std::vector<Path> paths;
  for (const float k : Steps(from, to, 5 + int((to - from) * (isCurly ? 14 : 24)))) {
    const Path path = Even(Curved(Waved(Fallen(side, k, .03f + .03f * SmoothStep(k, 0, .1f)), k), 4), 201);
    Path& rows = paths.emplace_back();  // more of them on the head, which is round
    for (const float t : Steps(0, 1, isCurly ? 52 : 32)) rows.push_back(path[std::size_t(200 * std::pow(t, isCurly ? 1.1f : 1.5f))]);
  }
  loose_.AddShell(paths, (to - from) * 3.5f);
}

// One strand of a half of the head; k runs along the parting, from the forehead to the crown.
Path Hairdresser::Fallen(float side, float k, float lift) const {
  const float rise = Along({0, .12f, .5f, 1}, {28, 40, 84, 116}, k) * Pi / 180, part = (order_.fringe == "side" ? 24.f : 4.f) * Pi / 180;
  const Vec3 start = Unit({std::sin(part), std::cos(part) * std::sin(rise), std::cos(rise) * std::cos(part)});
  const float around = 50 + 130 * std::pow(k, .95f);
  const Scalp::Bow bow{.over = .5f * std::pow(1 - k, 1.5f), .lift = lift, .start = .028f / lift};
  Path path = scalp_.Arc(start, Scalp::Direction(side * around, Along({0, .3f, 1}, {-6, -4, -10}, k)), bow);
  const Vec3 last = path.back();
  const bool isBob = Is({"bob"}), isBefore = k < Behind && !(Is({"side"}) && side < 0);  // or all of it in one lane
  const float above = isBob ? ShorterInBob(k, lift) : isBefore ? .5f * Square((around - 71) / 21) : .3f * std::cos(k * Pi);
  const float tip = scalp_.Height(Tips()) + above, shoulder = scalp_.Height(5.62f);
  const Vec3 lane = isBefore ? Vec3(side * Along({50, 92}, {.62f, 1.02f}, around), 0, Along({50, 92}, {1.05f, .95f}, around))
                             : Vec3(side * Along({92, 180}, {1.05f, 0}, around), 0, Along({92, 130}, {-.62f, -.80f}, around));
  const Vec3 gathered = isBefore ? Vec3(side * .78f, 0, 1.04f) : lane * Vec3(.45f, 1, 1);
  const Vec3 curled(last.x * .8f, 0, Lerp(last.z, scalp_.Centre().z, .2f));
  for (const float t : Steps(1 / 30.f, 1, 30)) {
    const float y = Lerp(last.y, tip, t);
    const float s = isBob ? std::pow(t, 2.6f) : SmoothStep((last.y - y) / std::max(.3f, last.y - shoulder), .30f, 1);
    const float close = isBefore ? .85f * SmoothStep(t, .1f, .7f) : .70f * SmoothStep(t, .45f, 1);  // her breast would spread the ends
    const Vec3 at = Lerp(last, isBob ? curled : Lerp(lane, gathered, close), s);
    path.push_back({at.x, y, at.z});
  }
  const float chest = scalp_.Height(5.4f), neck = scalp_.Height(5.9f);
  // Below what stands off at the parting of long hair one would see through. At her crown she shows its other side.
  const float atParting = isBob ? 1 : Lerp(.25f, .6f, SmoothStep(k, .4f, .8f));
  const auto distance = [&, root = path.front()](Vec3 p) {
    return lift * Lerp(atParting, 1.f, SmoothStep((p - root).Length(), 0, .4f)) + .4f * (1 - SmoothStep(p.y, chest, neck));
  };
  return scalp_.Draped(Even(path, 44), distance);
}

// Soft waves that neighbours share.
Path Hairdresser::Waved(Path path, float k) const {
  const auto [size, turns] = order_.fabric == "wavy" ? Vec2(.11f, 3) : order_.fabric == "curly" ? Vec2(.10f, 6.5f) : Vec2(0, 0);
  if (size == 0) return path;
  const Path straight = path;
  for (std::size_t i = 0; i < path.size(); ++i) {
    const float t = float(i) / float(path.size() - 1), a = 2 * Pi * turns * t + k * 1.6f, grown = SmoothStep(t, .25f, .6f) * size;
    const Vec3 out = scalp_.Outward(straight[i]), across = Unit(Cross({0, -1, 0}, out));
    path[i] += across * (std::sin(a) * grown) + out * ((std::cos(a) * .5f + .5f) * grown);
  }
  return path;
}
