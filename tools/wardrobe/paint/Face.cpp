#include "wardrobe/paint/Face.h"

#include <random>

#include "wardrobe/Order.h"
#include "wardrobe/geometry/Point.h"
#include "wardrobe/paint/Relief.h"

const Area FaceArea{1024, 512, {-.8f, 6.25f}, {1.6f, 1.6f}, true};

namespace {

const Shape UpperEye = {{.1841f, 7.2785f}, {.2166f, 7.2934f}, {.2374f, 7.3094f}, {.2766f, 7.3228f}, {.318f, 7.3296f},
                        {.3525f, 7.3292f}, {.3878f, 7.322f},  {.4121f, 7.3136f}, {.4296f, 7.2985f}, {.4354f, 7.2879f}};
const Shape LowerEye = {{.1994f, 7.2652f}, {.2265f, 7.2544f}, {.2465f, 7.2495f}, {.2793f, 7.2442f}, {.3118f, 7.242f},
                        {.3489f, 7.2433f}, {.3841f, 7.2515f}, {.4041f, 7.2588f}, {.4195f, 7.2672f}, {.4312f, 7.275f}};

const Shape& UpperLip() {
  static const Shape lip = Curve({{-.252f, 6.613f}, {-.17f, 6.667f}, {-.080f, 6.712f}, {-.035f, 6.706f}, {0, 6.694f}, {.035f, 6.706f},
                                  {.080f, 6.712f}, {.17f, 6.667f}, {.252f, 6.613f}});
  return lip;
}
const Shape& LowerLip() {
  static const Shape lip =
      Curve({{.252f, 6.611f}, {.19f, 6.556f}, {.10f, 6.503f}, {0, 6.494f}, {-.10f, 6.503f}, {-.19f, 6.556f}, {-.252f, 6.611f}});
  return lip;
}
const Shape& Mouth() {
  static const Shape line = Curve({{-.250f, 6.613f}, {-.13f, 6.613f}, {0, 6.606f}, {.13f, 6.613f}, {.250f, 6.613f}});
  return line;
}

Mask Soft(std::vector<Shape> shapes, float blur) { return {FaceArea, OnBothSides(std::move(shapes)), blur}; }

// Thicknesses along a line, by place.
auto Swelling(std::vector<float> places, std::vector<float> halves) {
  return [places = std::move(places), halves = std::move(halves)](float t) {
    std::size_t i = 1;
    while (i + 1 < places.size() && t > places[i]) ++i;
    return Lerp(halves[i - 1], halves[i], std::clamp((t - places[i - 1]) / (places[i] - places[i - 1]), 0.f, 1.f));
  };
}

struct Spot {
  Color SkinTone::*tone;
  float strength, blur;
  Shape shape;
};

// Where skin differs from its plain colour: blood shines through, bones catch the light, hollows lie in the shade.
std::vector<Spot> Spots() {
  const auto at = [](float x, float y, float rx, float ry, float turn = 0) { return Ellipse({x, y}, {rx, ry}, turn); };
  using T = SkinTone;
  return {
      {&T::blood, .42f, .075f, at(.43f, 6.97f, .13f, .085f, .4f)},
      {&T::blood, .42f, .035f, at(0, 6.925f, .085f, .045f)},
      {&T::blood, .22f, .05f, at(0, 6.40f, .10f, .05f)},
      {&T::blood, .16f, .07f, at(0, 7.66f, .30f, .06f)},
      {&T::shade, .26f, .055f, at(.60f, 6.72f, .05f, .17f, -.55f)},
      {&T::shade, .16f, .024f, Stroke(Curve({{.105f, 7.38f}, {.082f, 7.26f}, {.075f, 7.12f}, {.085f, 7.02f}}), .014f)},
      {&T::shade, .22f, .022f, at(.30f, 7.375f, .15f, .026f, .03f)},
      {&T::blood, .30f, .030f, at(.31f, 7.32f, .15f, .055f)},
      {&T::shade, .14f, .020f, at(.165f, 7.32f, .025f, .035f)},
      {&T::light, .30f, .034f, at(.31f, 7.190f, .14f, .034f, .06f)},
      {&T::light, .30f, .030f, at(0, 7.14f, .022f, .17f)},
      {&T::light, .60f, .012f, at(0, 6.955f, .020f, .014f)},
      {&T::light, .28f, .050f, at(.50f, 7.09f, .11f, .035f, .55f)},
      {&T::light, .35f, .07f, at(0, 7.60f, .20f, .07f)},
      {&T::light, .35f, .012f, at(.35f, 7.415f, .10f, .010f, -.06f)},
      {&T::light, .30f, .025f, at(0, 6.36f, .05f, .025f)},
      {&T::shade, .30f, .012f, Stroke(Curve({{.150f, 6.975f}, {.178f, 6.93f}, {.170f, 6.872f}}), .004f)},
      {&T::shade, .42f, .018f, at(0, 6.462f, .115f, .015f)},
      {&T::shade, .18f, .012f, at(0, 6.765f, .012f, .035f)},
      {&T::blood, .60f, .005f, at(.185f, 7.273f, .012f, .010f)},
      {&T::shade, .34f, .045f,
       Stroke(Curve({{0, 7.91f}, {.15f, 7.89f}, {.28f, 7.81f}, {.41f, 7.64f}, {.53f, 7.48f}, {.62f, 7.35f}, {.69f, 7.22f}, {.73f, 7.05f}}),
              .045f)}};
}

}  // namespace

const SkinTone& HoneyTone() {
  static const SkinTone honey{ColourOf("#CB9068"), ColourOf("#BE6B4E"), ColourOf("#95583E"),
                              ColourOf("#E4AC7E"), ColourOf("#AD5C4E"), ColourOf("#3D281E")};
  return honey;
}

namespace Makeup {

Mask Lips(float blur) { return {FaceArea, {Joined(UpperLip(), LowerLip())}, blur}; }

Mask Stain() {
  const Mask inside(FaceArea, {Stroke(Mouth(), Swelling({0, .2f, .8f, 1}, {0, .03f, .03f, 0}))}, .02f);
  return Either(Lips(.016f) * .35f, Lips(.016f) * (inside * 1.25f));
}

Mask EyeShadow(Shadow kind) {
  const Shape root = Curve(UpperEye);
  if (kind == Shadow::Lid)
    return Soft({Joined(Curve({{.16f, 7.29f}, {.20f, 7.352f}, {.29f, 7.392f}, {.39f, 7.386f}, {.48f, 7.335f}}), root, true)}, .011f);
  if (kind == Shadow::Corner)
    return Soft({Joined(Curve({{.34f, 7.362f}, {.41f, 7.392f}, {.50f, 7.375f}, {.535f, 7.345f}}), {{.455f, 7.283f}, {.40f, 7.325f}})},
                .017f);
  const Shape top = Curve({{.15f, 7.29f}, {.19f, 7.36f}, {.29f, 7.400f}, {.42f, 7.396f}, {.54f, 7.355f}});
  const Shape under = Stroke(Moved(Curve(Shape(LowerEye.begin() + 2, LowerEye.end())), {0, -.012f}), .014f);
  return Either(Soft({Joined(top, root, true)}, .024f), Soft({under}, .012f) * .6f);
}

Mask Liner(const Line& line) {
  const float thick = line.thickness;
  const Shape whole = Moved(Curve(Joined(UpperEye, line.tail)), {0, thick * .45f}), edge = Curve(UpperEye);
  const Mask stroke =
      Soft({Stroke(whole, Swelling({0, .25f, .6f, .8f, .9f, 1}, {.0015f, thick * .5f, thick * .85f, thick * .9f, thick * .55f, .0004f}))},
           .0022f);
  // The edge of the lid itself, down to the eyeball: a pale rim would show between lashes and eye.
  const auto drop = Swelling({0, .12f, .28f, .85f, 1}, {0, .004f, .024f, .024f, .003f});
  Shape lower;
  for (std::size_t i = 0; i < edge.size(); ++i) lower.push_back(edge[i] - Vec2(0, drop(float(i) / float(edge.size() - 1))));
  return Either(stroke, Soft({Joined(Moved(edge, {0, .003f}), lower, true)}, .002f));
}

// Few and long, each apart from the next.
Mask LowerLashes() {
  std::vector<Shape> lashes;
  const Shape edge = Curve(LowerEye);
  for (const float t : Steps(.3f, .97f, 8)) {
    const Vec2 root = edge[std::size_t(t * float(edge.size() - 1))] + Vec2(0, .004f);
    lashes.push_back(Stroke(Shape{root, root + Vec2(Lerp(-.004f, .022f, t), -.036f)}, [](float s) { return .0034f * (1 - s); }));
  }
  return Soft(std::move(lashes), .0015f);
}

Mask Blush(Cheek kind) {
  switch (kind) {
    case Cheek::Apple: return Soft({Ellipse({.455f, 6.985f}, {.120f, .070f}, .45f)}, .055f);
    case Cheek::High: return Soft({Ellipse({.54f, 7.06f}, {.13f, .045f}, .62f)}, .055f);
    case Cheek::Round: return Soft({Ellipse({.42f, 6.98f}, {.085f, .08f})}, .036f);
    case Cheek::Sun: break;
  }
  return Either(Soft({Ellipse({.38f, 7.03f}, {.17f, .05f}, .15f)}, .055f), Soft({Ellipse({0, 7}, {.09f, .035f})}, .035f) * .7f);
}

// A soft body that fades in from the nose, and single hairs.
Mask Brows(const BrowShape& shape) {
  const Shape arch = Curve(shape.arch);
  const auto width =
      Swelling({0, .12f, .55f, .85f, 1}, {shape.start * .7f, shape.start, (shape.start + shape.late) / 2, shape.late * .75f, .002f});
  const Mask body = Soft({Stroke(arch, width)}, .007f) *
                    Either(Soft({Box({.19f, 7}, {.6f, .8f})}, .04f), Soft({Box({0, 7}, {.8f, .8f})}, 0) * .42f) * .9f;
  std::minstd_rand random(5);
  const auto between = [&](float from, float to) { return from + (to - from) * float(random() % 10'000) / 10'000; };
  std::vector<Shape> hairs;
  for (int i = 0; i < 190; ++i) {
    const std::size_t at = random() % (arch.size() - 2);
    const Vec2 step = arch[at + 1] - arch[at], along = step / step.Length();
    const float t = float(at) / float(arch.size() - 1), size = between(.7f, 1.1f);
    const Vec2 root = arch[at] + Vec2(-along.y, along.x) * (between(-1, .55f) * width(t));
    const Vec2 lean = along * (.45f + t * .9f) + Vec2(0, (1 - t) * .8f - .35f * t);
    hairs.push_back(Stroke(Shape{root, root + lean * (.016f * size), root + lean * (.030f * size) + along * .005f},
                           Swelling({0, .5f, 1}, {.0016f, .0014f, .0003f})));
  }
  return Either(body, Either(body * .35f, Soft(hairs, .0011f) * .85f));
}

Mask Freckles(float many) {
  std::minstd_rand random(11);
  const auto spread = [&] { return float(random() % 1000 + random() % 1000 + random() % 1000) / 1500 - 1; };
  std::vector<Shape> spots;
  for (int i = 0; i < int(170 * many); ++i) {
    const float radius = (.0042f + .0018f * spread()) * std::sqrt(many);
    spots.push_back(Ellipse({spread() * .5f, 7.03f + spread() * .1f * many}, {radius, radius * .85f}));
  }
  return Mask(FaceArea, spots, .0022f) * .7f;
}

// From the nose to the corners of the mouth, below the eyes and beside them, and across the forehead.
Mask LaughLines() {
  const auto line = [](const Shape& through, float half) { return Stroke(Curve(through), Swelling({0, .4f, 1}, {0, half, 0})); };
  const Mask folds =
      Soft({line({{.155f, 6.95f}, {.235f, 6.84f}, {.295f, 6.70f}}, .009f), line({{.20f, 7.205f}, {.30f, 7.175f}, {.41f, 7.195f}}, .006f)},
           .010f);
  const Mask fine =
      Soft({line({{.49f, 7.305f}, {.53f, 7.325f}, {.575f, 7.355f}}, .004f), line({{.495f, 7.28f}, {.54f, 7.28f}, {.59f, 7.285f}}, .004f),
            line({{.49f, 7.255f}, {.53f, 7.24f}, {.575f, 7.215f}}, .004f), line({{0, 7.62f}, {.16f, 7.63f}, {.33f, 7.61f}}, .004f),
            line({{0, 7.69f}, {.15f, 7.70f}, {.29f, 7.68f}}, .004f)},
           .004f);
  return Either(folds * .55f, fine * .42f);
}

}  // namespace Makeup

void ShapeLips(Canvas& canvas, bool isMadeUp) {
  const Mask whole = Makeup::Lips(.004f), lower(FaceArea, {Joined(Mouth(), LowerLip())}, .004f);
  const Mask upper = whole * Mask(FaceArea, {Joined(UpperLip(), Moved(Mouth(), {0, -.004f}), true)}, .010f);
  canvas.Tint(upper * .3f, {.8f, .8f, .8f});
  canvas.Tint(lower * Mask(FaceArea, {Stroke(LowerLip(), .012f)}, .012f) * .45f, {.8f, .8f, .8f});
  canvas.Tint(Mask(FaceArea, {Stroke(Mouth(), Swelling({0, .15f, .5f, .85f, 1}, {.0008f, .0035f, .0055f, .0035f, .0008f}))}, .0032f) * .72f,
              {.34f, .20f, .22f});
  const float power = isMadeUp ? .31f : .19f;
  canvas.Lay(lower * Mask(FaceArea, {Ellipse({.015f, 6.56f}, {.085f, .012f})}, .014f), {1, 1, 1}, power);
  canvas.Lay(whole * Soft({Ellipse({.075f, 6.69f}, {.03f, .005f}, -.25f)}, .007f), {1, 1, 1}, power * .7f);
}

Canvas BareFace(const SkinTone& tone) {
  Canvas canvas(FaceArea, tone.base);
  for (const Spot& spot : Spots()) canvas.Lay(Soft({spot.shape}, spot.blur), tone.*spot.tone, spot.strength);
  const Color deep = tone.shade * Color{.50f, .36f, .36f}, lips = tone.lips;
  const Shape lid = Moved(Curve(UpperEye), {0, .030f}), lower = Moved(Curve(LowerEye), {0, -.001f});
  canvas.Lay(Soft({Ellipse({.092f, 6.862f}, {.030f, .0095f}, .2f)}, .0075f), deep, .72f);  // nostrils
  canvas.Lay(Soft({Stroke(lid, Swelling({0, .3f, .8f, 1}, {0, .0035f, .0035f, 0}))}, .0055f), deep, .35f);
  canvas.Lay(Soft({Stroke(lower, Swelling({0, .6f, 1}, {.002f, .003f, .005f}))}, .004f), deep, .30f);
  canvas.Lay(Mask(FaceArea, {Stroke(Shape(UpperLip().begin() + 30, UpperLip().end() - 30), .0035f)}, .006f), tone.light, .5f);
  canvas.Lay(Makeup::Lips(.011f), lips, .82f);
  canvas.Lay(Makeup::Stain() * Makeup::Lips(.011f), lips * Color{.90f, .74f, .76f}, .55f);
  canvas.Lay(Makeup::Liner({.0080f, {{.450f, 7.292f}, {.462f, 7.297f}}}), tone.brows * Color{.4f, .4f, .4f}, .92f);
  canvas.Lay(Makeup::Brows({{{.128f, 7.410f}, {.20f, 7.432f}, {.30f, 7.455f}, {.40f, 7.457f}, {.49f, 7.420f}}, .021f, .0145f}), tone.brows,
             .82f);
  ShapeLips(canvas, false);
  return canvas;
}

// Lips with their creases, the folds of lids and nostrils, the groove below her nose, brows and pores.
Relief FaceRelief() {
  Relief relief(FaceArea);
  const Mask lips = Makeup::Lips(.010f), eyes = Soft({Ellipse({.31f, 7.285f}, {.15f, .06f})}, .02f);
  relief.Roughen(Soft({Ellipse({0, 7.1f}, {.7f, .85f})}, .08f) * Either(lips, eyes).Inverted(), .0003f);
  relief.Raise(lips, .007f);
  std::vector<Shape> creases;
  for (int i = -12; i <= 12; ++i) {
    const float x = .019f * float(i), lean = x * .12f;
    creases.push_back(Stroke(Shape{{x + lean, 6.71f}, {x - lean * .3f, 6.61f}, {x + lean * .6f, 6.50f}}, .0016f));
  }
  relief.Raise(Mask(FaceArea, creases, .0025f) * lips, -.0035f);
  relief.Raise(Mask(FaceArea, {Stroke(Mouth(), .004f)}, .006f), -.010f);
  relief.Raise(Mask(FaceArea, {Stroke(Shape{{0, 6.72f}, {0, 6.83f}}, .014f)}, .014f), -.008f);
  relief.Raise(Soft({Stroke(Moved(Curve(UpperEye), {0, .030f}), .003f)}, .005f), -.006f);
  relief.Raise(Soft({Stroke(Curve({{.150f, 6.975f}, {.178f, 6.93f}, {.170f, 6.872f}}), .004f)}, .007f), -.006f);
  relief.Raise(Makeup::Brows({{{.128f, 7.410f}, {.20f, 7.432f}, {.30f, 7.455f}, {.40f, 7.457f}, {.49f, 7.420f}}, .021f, .0145f}), .0025f);
  return relief;
}
