#include "wardrobe/paint/Limbs.h"

#include "wardrobe/paint/Relief.h"

const SkinSheet TrunkSheet{{1024, 512, {0, -2.13f}, {7.8f, 8.51f}}, 4.255f}, ArmSheet{{1024, 512, {0, -.64f}, {7.2f, 5.1f}}, 1.277f},
    LegSheet{{1024, 512, {0, -1.06f}, {11.6f, 8.5f}}, 2.128f};

namespace {

// The same on all four sides of the limbs.
void LayAround(Canvas& canvas, const SkinSheet& sheet, const Shape& shape, float blur, Color colour, float strength) {
  std::vector<Shape> shapes;
  for (int side = 0; side < 4; ++side) shapes.push_back(Moved(shape, {0, sheet.step * float(side)}));
  canvas.Lay(Mask(sheet.area, shapes, blur), colour, strength);
}

Shape Collarbone(float side) { return Stroke(Curve({{6.05f, .22f * side}, {6.2f, .6f * side}, {6.3f, 1.15f * side}}), .05f); }

}  // namespace

Canvas BareTrunk(const SkinTone& tone) {
  Canvas canvas(TrunkSheet.area, tone.base);
  const auto lay = [&](std::vector<Shape> shapes, float blur, Color colour, float strength) {
    canvas.Lay(Mask(TrunkSheet.area, shapes, blur), colour, strength);
  };
  lay({Moved(Collarbone(1), {-.1f, 0}), Moved(Collarbone(-1), {-.1f, 0})}, .07f, tone.shade, .22f);
  lay({Collarbone(1), Collarbone(-1)}, .05f, tone.light, .4f);
  lay({Ellipse({5.3f, 0}, {.6f, .7f})}, .35f, tone.blood, .14f);
  lay({Ellipse({2.35f, 0}, {.07f, .04f})}, .025f, tone.shade, .7f);  // the navel
  lay({Stroke(Shape{{1, 4.255f}, {5.6f, 4.255f}}, .06f)}, .12f, tone.shade, .2f);  // along the spine
  return canvas;
}

// Collarbones with the hollows above them, the navel and the line up to her breastbone, shoulder blades and spine.
Relief TrunkRelief() {
  Relief relief(TrunkSheet.area);
  const auto raise = [&](const std::vector<Shape>& shapes, float blur, float by) { relief.Raise(Mask(TrunkSheet.area, shapes, blur), by); };
  const float back = TrunkSheet.step;
  raise({Collarbone(1), Collarbone(-1)}, .05f, .05f);
  raise({Moved(Collarbone(1), {.16f, 0}), Moved(Collarbone(-1), {.16f, 0})}, .07f, -.05f);
  raise({Ellipse({2.35f, 0}, {.07f, .04f})}, .03f, -.09f);
  raise({Stroke(Shape{{2.6f, 0}, {4.2f, 0}}, .04f)}, .09f, -.03f);
  raise({Stroke(Shape{{1, back}, {5.6f, back}}, .06f)}, .12f, -.09f);
  raise({Ellipse({5.1f, back + .75f}, {.55f, .32f}, .25f), Ellipse({5.1f, back - .75f}, {.55f, .32f}, -.25f)}, .12f, .05f);
  return relief;
}

Canvas BareArms(const SkinTone& tone) {
  Canvas canvas(ArmSheet.area, tone.base);
  LayAround(canvas, ArmSheet, Ellipse({2.6f, -.42f}, {.28f, .22f}), .1f, tone.blood, .42f);
  LayAround(canvas, ArmSheet, Ellipse({6.05f, 0}, {.14f, .34f}), .06f, tone.blood, .3f);
  LayAround(canvas, ArmSheet, Ellipse({7, 0}, {.2f, .4f}), .09f, tone.blood, .3f);
  LayAround(canvas, ArmSheet, Ellipse({.5f, 0}, {.5f, .3f}), .2f, tone.light, .22f);
  return canvas;
}

Canvas BareLegs(const SkinTone& tone) {
  Canvas canvas(LegSheet.area, tone.base);
  LayAround(canvas, LegSheet, Ellipse({5.95f, .7f}, {.36f, .3f}), .34f, tone.blood, .26f);
  LayAround(canvas, LegSheet, Ellipse({6.2f, .72f}, {.16f, .2f}), .16f, tone.light, .25f);
  LayAround(canvas, LegSheet, Stroke(Shape{{1.6f, .3f}, {5.1f, .42f}}, .06f), .09f, tone.light, .35f);
  LayAround(canvas, LegSheet, Ellipse({.25f, 1}, {.16f, .5f}), .1f, tone.blood, .34f);
  return canvas;
}
