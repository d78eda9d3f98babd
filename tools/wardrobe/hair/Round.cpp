#include "wardrobe/cloth/Solids.h"
#include "wardrobe/hair/Hairdresser.h"

void Hairdresser::AddPixie() {
  AddCap();
  AddSweptFringe();
  constexpr int Count = 420;
  for (int i = 0; i < Count; ++i) {
    const float up = std::asin(1 - 2 * (float(i) + .5f) / Count * .72f) * 180 / Pi, around = std::fmod(float(i) * 137.508f, 360.f) - 180;
    const Vec3 from = Scalp::Direction(around, up);
    if (scalp_.On(from, 0).y >= scalp_.Height(Scalp::HairlineAt(around) + .05f)) AddTuft(from);
  }
}

// Away from the crown, and in front to her right. Only the fringe passes the hairline, and ears stay free.
void Hairdresser::AddTuft(Vec3 from) {
  const float front = SmoothStep(from.z, .15f, .75f);
  const Vec3 crown = Scalp::Direction(150, 66), flow = Unit(Unit(from - crown) + Vec3(-.95f, .10f, .10f) * front);
  const Vec3 step = flow - from * Dot(flow, from);
  const auto isTooLow = [&](Vec3 end) {
    const float hairline = Scalp::HairlineAt(std::atan2(end.x, end.z) * 180 / Pi);
    return scalp_.On(end, 0).y < scalp_.Height(end.z > 0 ? hairline + .06f : 7.1f);
  };
  float far = front > .3f ? .55f : .7f;
  while (far > .1f && isTooLow(Unit(from + step * far))) far -= .05f;
  if (far < .12f) return;
  const Path path = scalp_.Arc(from, Unit(from + step * far), {.lift = .08f, .start = .3f, .steps = 8});
  loose_.AddStrip(path, [](float t) { return .17f * Along({0, .3f, .7f, 1}, {.7f, 1.1f, .85f, .12f}, t); }, .05f, 5);
}

// One soft sheet from a parting on her left, longest on the other side.
void Hairdresser::AddSweptFringe() {
  const float low = order_.fringe == "full" ? 7.44f : 7.52f;
  for (const float lift : {.085f, .115f}) {  // the upper one is a little shorter
    const Scalp::Bow bow{.lift = lift, .start = .5f, .steps = 14};
    std::vector<Path> paths;
    for (const float a : Steps(-1, 1, 21)) {
      const float angle = (a * 62 - 2) * Pi / 180, shorter = (lift - .085f) * 2;
      const float high = low + shorter + .16f * SmoothStep(a, -.2f, .5f) - .30f * SmoothStep(a, .5f, 1) - .20f * SmoothStep(-a, .3f, 1);
      const Vec3 tip = scalp_.OnHead({std::sin(angle) * .95f, high, .35f + std::cos(angle) * .98f});
      paths.push_back(scalp_.Arc(Scalp::Direction(34 + a * 26, 66 - 10 * a), scalp_.Toward(tip), bow));
    }
    loose_.AddShell(paths, 1.6f);
  }
}

// One shell around a middle, so much of the way to where the hair ends.
void Hairdresser::AddCurls(Locks& locks, Surface shell, Vec3 middle, const Growth& grown, float part) {
  const auto bump = [](Vec3 ray) { return std::sin(ray.x * 15 + 1) * std::sin(ray.y * 14 + 2) * std::sin(ray.z * 16 + 3); };
  const auto uneven = [=](Vec3 p) {  // no smooth light on curls
    const Vec3 ray = Unit(p - middle);
    return Unit(ray + Vec3(bump(ray * 1.3f), bump(ray * 1.6f + Vec3(1, 0, 0)), bump(ray * 1.4f + Vec3(0, 1, 0))) * .55f);
  };
  for (Point& point : shell.points) {
    const Vec3 ray = Unit(point.position - middle);
    point.position += ray * (grown(point, ray) * (part + .06f * bump(ray)));
    point.uv = {std::abs(std::atan2(ray.x, ray.z)) / Pi * 3 + part * 5, std::asin(ray.y) + part * 3};
  }
  locks.AddSheet(shell, uneven);
}

void Hairdresser::AddCloud(const Surface& within, Vec3 middle, const Growth& grown) {  // the outer shells are thin
  for (const float part : {.93f, .955f, .98f, 1.f}) AddCurls(part < .94f ? coils_ : thinCoils_, within, middle, grown, part);
}

void Hairdresser::AddAfro() {
  AddCap();
  const Surface cap = scalp_.Cap(0);
  const Vec3 middle = scalp_.Centre() + Vec3(0, .10f, -.05f);
  AddCloud(cap, middle, [](const Point& p, Vec3 ray) {
    const float uneven = .05f * std::sin(ray.x * 7 + ray.y * 5) * std::sin(ray.z * 6 - ray.y * 4);
    return .60f * Along({0, .06f, .25f, .6f}, {.03f, .20f, .64f, 1}, p.along) * (1 + uneven);
  });
  const auto pressed = [](const Point& p, Vec3 ray) {  // what a hat or a tiara leaves of it; around her ears it stands off
    const float behind = SmoothStep(-ray.z, .3f, .9f), low = SmoothStep(7.75f - .35f * behind - p.skin.y, 0, .5f);
    const float beside = SmoothStep(p.along, 0, .6f) * low * (1 - .6f * behind);
    return Along({0, .06f, .25f}, {.03f, .10f, .14f}, p.along) + .42f * beside;
  };
  AddCurls(pressed_, cap, middle, pressed, .9f);
  for (const float part : {.95f, 1.f}) AddCurls(thinPressed_, cap, middle, pressed, part);
}

void Hairdresser::AddPuff() {
  const Vec3 at = AddSwept({0, 8.30f, -.30f}).at, centre = at + Unit(at - scalp_.Centre()) * .42f;
  Surface ball = Placed(Ball(.3f, 40), centre);
  for (Point& point : ball.points) point.weights = OnlyBone("Bip01 Head");
  AddCloud(ball, centre, [](const Point&, Vec3 ray) { return .42f * (1 + .06f * std::sin(ray.x * 7 + ray.y * 5)); });
}
