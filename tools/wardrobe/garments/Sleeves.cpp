#include "wardrobe/garments/Bodice.h"

namespace {

float LengthOf(const DressForm& form, std::string_view kind) {  // along the arm; 0 for what is no sleeve
  const float arm = form.ArmLength();
  const std::pair<std::string_view, float> lengths[] = {
      {"cap", .42f}, {"short", 1.25f}, {"puff", 1.45f}, {"elbow", 2.75f}, {"long", arm - .08f},
      {"bell", arm - .1f}, {"kimono", arm - .9f}, {"flutter", .8f}, {"curved", arm - .1f}};
  const auto length = std::ranges::find(lengths, kind, &std::pair<std::string_view, float>::first);
  return length == std::end(lengths) ? 0 : length->second;
}

// A place on a sleeve: how it lies around the arm, how far down from 0 to 1, and how much of its width it has there.
struct Spot {
  Vec3 fromAxis, out;
  float down = 0, away = 0;
};

Vec3 Puffed(const Spot& at) {
  const float grow = .42f * std::pow(std::max(0.f, std::sin(Pi * std::clamp(at.down * .92f + .08f, 0.f, 1.f))), .7f) * at.away;
  return at.out * (grow * (1 + .10f * std::sin(std::atan2(at.fromAxis.z, at.fromAxis.x) * 13))) + Vec3(0, grow * .25f, 0);
}

Vec3 Bowed(const Spot& at) {  // its lower edge swings out
  const float bow = std::pow(std::max(0.f, std::sin(Pi * std::clamp(at.down * 1.05f, 0.f, 1.f))), .8f);
  return at.out * ((.1f + .62f * SmoothStep(-at.out.y, -.2f, .9f) * bow) * at.away);
}

Vec3 Widened(const Spot& at, float wide, bool isRight) {
  const float grow = wide * std::pow(std::clamp((at.down - .3f) / .7f, 0.f, 1.f), 1.5f) * at.away;
  const float fold = std::sin(std::atan2(at.fromAxis.z, at.fromAxis.x * (isRight ? -1.f : 1.f)) * 4);
  return at.out * Vec3(1, .8f, 1) * (grow * (1 + .22f * fold)) + Vec3(0, .14f * grow * fold, 0);  // no edge is straight
}

// Below the elbow, when the arm is raised.
void LetFall(const DressForm& form, Surface& sleeves, float end) {
  const Weights falls[] = {OnlyBone("sleeve_L"), OnlyBone("sleeve_R")};
  for (Point& point : sleeves.points) {
    const float share = SmoothStep(form.AlongArm(point.skin).length / end, .5f, .85f);
    point.weights = (point.weights * (1 - share)).Add(falls[point.skin.x < 0], share);
  }
}

}  // namespace

std::optional<Surface> Sleeves(const DressForm& form, const Surface& shell, std::string_view kind, std::string_view neckline) {
  const float end = LengthOf(form, kind);
  if (end == 0) return {};
  Surface sleeves = shell.Cut([&](const Point& p) { return SleeveSeam(form, p.skin); });
  sleeves = sleeves.Cut([&](const Point& p) { return end - form.AlongArm(p.skin).length; });
  if (neckline == "off-shoulder") sleeves = sleeves.Carved([&](const Point& p) { return Neckline(form, neckline, p.skin); });
  const float wide = kind == "bell" ? .62f : kind == "kimono" ? .75f : kind == "flutter" ? .35f : 0;
  sleeves.Move([&](const Point& p) {
    const auto [length, axis] = form.AlongArm(p.skin);
    const Spot at{p.position - axis, Unit(p.position - axis), std::clamp(length / end, 0.f, 1.f), SmoothStep(form.Armhole(p.skin), 0, .5f)};
    return p.position + (kind == "puff" ? Puffed(at) : kind == "curved" ? Bowed(at) : Widened(at, wide, p.skin.x < 0));
  });
  if (wide > .5f) LetFall(form, sleeves, end);
  return Unrolled(form, sleeves, Unrolling::Sleeve);
}
