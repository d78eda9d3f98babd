#include "wardrobe/garments/Bodice.h"
#include "wardrobe/garments/Wraps.h"

namespace {

// Along the collar, which crosses in front: so much of the jacket from its edge on.
Surface Band(const DressForm& form, Surface jacket, float width, float lift) {
  jacket.MoveOut(lift);
  return jacket.Carved([&](const Point& p) { return width - Neckline(form, "crossed", p.skin); });
}

// Two ribbons, tied so that one loop points to her left and both ends hang down long.
Garment Ribbons(const DressForm& form, const Ground& cloth, const Fabric& fabric) {
  const float knot = form.bust + .3f;
  Garment ribbons;
  for (const auto& [aside, end] : {std::pair{-.05f, form.crotch - .4f}, {.13f, form.crotch + .3f}}) {
    const Ground::Line down = {{-.06f, knot}, {aside, knot - .8f}, {aside * 1.1f, form.waist}, {aside * 1.2f, end}};
    ribbons.Add(cloth.Strap(Curved(down, 10), .36f, .12f), fabric, true);
  }
  const Ground::Line loop = {{-.06f, knot}, {.2f, knot + .24f}, {.52f, knot + .14f}, {.54f, knot - .12f}, {.2f, knot - .1f}, {-.06f, knot}};
  ribbons.Add(cloth.Strap(Curved(loop), .26f, .08f), fabric);
  return ribbons.Add(cloth.Button({-.06f, knot}, .13f, .13f), fabric);
}

}  // namespace

// A short jacket in the second colour, and below it a wide skirt that hangs from the breast.
Garment MakeHanbok(const DressForm& form, const Order& order) {
  Order jacket = order;
  jacket.cut = "tunic", jacket.neckline = "crossed", jacket.sleeve = "curved", jacket.pattern = "plain", jacket.trim = "";
  jacket.mainColour = order.secondColour;
  const float seam = form.bust - .45f;
  auto [hanbok, cloth, sleeves] = MakeUpper(form, jacket, seam);
  const ColumnCut cut{
      .slope = 0, .flare = 2.5f, .power = .85f, .folds = 26, .depth = .15f, .start = .01f, .columns = 208, .rows = 34, .follow = &cloth};
  Surface skirt = Column(form, seam + .06f, form.HemHeight(order.length), cut);
  skirt.Move([&](const Point& p) {  // its top lies below the jacket
    return p.position - Vec3(std::sin(p.angle), 0, std::cos(p.angle)) * (.06f * (1 - SmoothStep(seam - p.position.y, -.02f, .25f)));
  });
  const Color white = ColourOf("#FBFAF6"), ribbon = ColourOf("#A5203A");
  const Fabric trim = Plain("silk", ribbon);
  Surface cuffs = sleeves.Cut([&](const Point& p) { return form.AlongArm(p.skin).length - form.ArmLength() + .75f; });
  cuffs.MoveOut(.015f);
  hanbok.Add(std::move(cuffs), trim).Add(Band(form, cloth, .36f, .02f), trim).Add(Band(form, cloth, .13f, .04f), Plain("cotton", white));
  hanbok.Add(Ribbons(form, Ground(form, cloth.Add(skirt)), trim));
  return hanbok.Add(Wrap(form, order, skirt).Skirt());
}
