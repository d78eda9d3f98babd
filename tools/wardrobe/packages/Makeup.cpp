#include "wardrobe/packages/Makeup.h"

#include "base/Format.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/packages/Package.h"
#include "wardrobe/packages/SkinPictures.h"
#include "wardrobe/paint/Limbs.h"

namespace {

using namespace Makeup;

// A thinner layer of stronger paint: it looks like that colour on light skin, and lets dark skin shine through, where paint would lie
// as a pale patch.
struct Layer {
  float opacity = 1, sheer = 1;  // as the colour is meant, and as it is laid
  Color below = ColourOf("#E5B9A0");

  Color Pigment(Color shown) const {
    const auto part = [&](float wanted, float under) { return std::clamp(under + (wanted - under) * opacity / sheer, 0.f, 1.f); };
    return {part(shown.r, below.r), part(shown.g, below.g), part(shown.b, below.b)};
  }
};

Canvas Blusher(const Order& order) {
  const Layer layer{.62f, .30f};
  Canvas canvas(FaceArea);
  const Cheek kind = order.length == "across"   ? Cheek::Sun
                     : order.length == "high"   ? Cheek::High
                     : order.length == "circle" ? Cheek::Round
                                                : Cheek::Apple;
  canvas.Lay(Blush(kind), layer.Pigment(order.mainColour), layer.sheer);
  return canvas;
}

// Hairs stand on her upper lids only: those below are painted.
Canvas LashesBelow(const Order& order) {
  Canvas canvas(FaceArea);
  canvas.Lay(LowerLashes(), order.mainColour, .9f);
  return canvas;
}

// Small lights, as glitter and shimmer have them.
void Sparkle(Canvas& canvas, const Mask& where, Color colour, unsigned every) {
  std::uint32_t random = 7;
  for (int y = 0; y < FaceArea.height; ++y)
    for (int x = 0; x < FaceArea.width; x += 2) {  // the picture is twice as fine this way
      random = random * 1664525 + 1013904223;
      const float share = (random >> 8) % every == 0 ? where.At(x, y) : 0;
      for (int k = 0; k < 2; ++k) {
        Vec4& c = canvas.At(x + k, y);
        c = {Lerp(c.x, colour.r, share), Lerp(c.y, colour.g, share), Lerp(c.z, colour.b, share), Lerp(c.w, 1, share)};
      }
    }
}

Canvas EyeMakeup(const Order& order) {
  Canvas canvas(FaceArea);
  if (order.cut == "wing") {
    const bool isThick = order.length == "thick";
    const Shape tail = isThick ? Shape{{.468f, 7.306f}, {.520f, 7.346f}, {.570f, 7.382f}} : Shape{{.462f, 7.302f}, {.508f, 7.334f}};
    canvas.Lay(Liner({isThick ? .019f : .0105f, tail}), order.mainColour, .95f);
    if (isThick)
      canvas.Lay(
          Mask(FaceArea, OnBothSides({Stroke(Curve({{.30f, 7.398f}, {.42f, 7.396f}, {.52f, 7.372f}, {.585f, 7.41f}}), .006f)}), .002f),
          order.mainColour, .95f);
    return canvas;
  }
  const Mask lid = EyeShadow(order.cut == "smoky" || order.length == "wide" ? Shadow::Smoky : Shadow::Lid),
             corner = EyeShadow(Shadow::Corner);
  const Layer soft{.74f, .46f};
  if (order.length == "soft" && order.cut == "lid") canvas.Lay(lid, soft.Pigment(order.mainColour), soft.sheer);
  else if (order.cut != "corner") canvas.Lay(lid, order.mainColour, soft.opacity);
  canvas.Lay(corner, order.cut == "corner" ? order.mainColour : order.secondColour, order.cut == "corner" ? .8f : .5f);
  if (order.fabric == "glitter") Sparkle(canvas, lid, order.secondColour, 5);
  if (order.fabric == "shimmer") Sparkle(canvas, lid, Lerp(order.mainColour, {1, 1, 1}, .6f), 9);
  if (order.cut == "smoky") canvas.Lay(Liner({.012f, {{.462f, 7.302f}}}), order.secondColour, .9f);
  return canvas;
}

Canvas BrowPowder(const Order& order) {
  const bool isThin = order.length == "thin";
  BrowShape shape{{{.112f, 7.405f}, {.20f, 7.430f}, {.30f, 7.451f}, {.40f, 7.450f}, {.495f, 7.408f}}, .025f, .016f};
  if (order.cut == "arch") shape = {{{.118f, 7.424f}, {.21f, 7.449f}, {.31f, 7.472f}, {.39f, 7.476f}, {.51f, 7.422f}}, .023f, .020f};
  if (order.cut == "straight")
    shape = {
        {{.112f, 7.436f}, {.20f, 7.450f}, {.30f, 7.460f}, {.40f, 7.454f}, {.49f, 7.425f}}, isThin ? .020f : .026f, isThin ? .013f : .015f};
  Canvas canvas(FaceArea);
  canvas.Lay(Brows(shape), order.mainColour);
  return canvas;
}

// Pale ones let more of her own lips through than dark ones.
Layer LayerOfLips(const Order& order) {
  const Color lips = ColourOf("#C37678");  // on light skin
  if (order.fabric == "gloss") return {.72f, .46f, lips};
  if (order.fabric == "balm") return {.55f, .30f, lips};
  const float pale = SmoothStep((order.mainColour.r + order.mainColour.g + order.mainColour.b) / 3, .42f, .62f);
  return {.94f, order.fabric == "metallic" ? .94f : Lerp(.94f, .74f, pale), lips};
}

Canvas Lipstick(const Order& order) {
  const Layer layer = LayerOfLips(order);
  Canvas canvas(FaceArea, layer.Pigment(order.mainColour));
  ShapeLips(canvas, true);
  const Mask lips = Lips();
  if (order.fabric == "gloss" || order.fabric == "metallic") {
    const Mask light(
        FaceArea,
        {Ellipse({0, 6.56f}, {.12f, .016f}), Ellipse({-.07f, 6.685f}, {.05f, .008f}, .25f), Ellipse({.07f, 6.685f}, {.05f, .008f}, -.25f)},
        .01f);
    canvas.Lay(lips * light, order.secondColour, .7f);
  }
  canvas.Keep(order.cut == "stain" ? Stain() : lips, layer.sheer);
  return canvas;
}

Canvas Marks(const Order& order) {
  Canvas canvas(FaceArea);
  if (order.cut == "mole")
    canvas.Lay(Mask(FaceArea, {Ellipse({.235f, 6.735f}, {.011f, .011f})}, .002f), order.mainColour, .9f);  // on her left
  else if (order.cut == "lines") canvas.Lay(LaughLines(), order.mainColour);
  else canvas.Lay(Freckles(order.length == "all over" ? 1.6f : 1), order.mainColour);
  return canvas;
}

// Below her eye skin is drawn flat, and leans outward on her cheek. What lies there is painted the other way, so that stars and pearls
// come out round.
Shape OnCheek(Shape shape, Vec2 middle) {
  const float lean = .36f * SmoothStep(middle.x, .36f, .48f) * SmoothStep(7.32f - middle.y, 0, .12f);
  const float tall = 1 + .75f * SmoothStep(middle.x, .23f, .29f) * SmoothStep(.52f - middle.x, 0, .1f);
  for (Vec2& p : shape) {
    const Vec2 d = (p - middle) * Vec2(1, tall);
    p = middle + Vec2(d.x - lean * d.y, d.y - lean * d.x) / (1 - lean * lean);
  }
  return shape;
}

Canvas FaceArt(const Order& order) {
  Canvas canvas(FaceArea);
  const auto lay = [&](std::vector<Shape> shapes, Color colour) { canvas.Lay(Mask(FaceArea, shapes, .0012f), colour, .96f); };
  const Color rim = order.mainColour * Color{.48f, .45f, .46f};  // or nobody would see silver and pearls on fair skin
  if (order.cut == "stars")
    for (const auto& [at, radius, turn] : {std::tuple(Vec2(.50f, 7.17f), .034f, .2f), {Vec2(.565f, 7.24f), .024f, .5f},
                                           {Vec2(.42f, 7.125f), .022f, 0.f}, {Vec2(.595f, 7.31f), .016f, .3f}}) {
      lay(OnBothSides({OnCheek(Star(at, radius + .007f, turn), at)}), rim);
      lay(OnBothSides({OnCheek(Star(at, radius, turn), at)}), order.mainColour * Color{.82f, .83f, .85f});
    }
  if (order.cut == "pearls")
    for (int i = 0; i < 6; ++i) {
      const Vec2 at(.235f + float(i) * .052f, 7.178f - .020f * std::sin(float(i) * .7f));
      const float radius = .017f - .0012f * float(i);
      lay(OnBothSides({OnCheek(Ellipse(at, {radius, radius}), at)}), rim);
      lay(OnBothSides({OnCheek(Ellipse(at + Vec2(-.1f, .2f) * radius, Vec2(.72f, .66f) * radius), at)}), order.mainColour);
    }
  if (order.cut == "flower") {
    const Vec2 middle(0, 7.555f);
    for (int i = 0; i < 5; ++i) {
      const float turn = float(i) * 1.2566f;
      lay({Ellipse(middle + Vec2(-std::sin(turn), std::cos(turn)) * .034f, {.021f, .025f}, turn)}, order.mainColour);
    }
    lay({Star(middle, .022f, .3f)}, order.secondColour);
  }
  if (order.cut == "bindi") {  // between her brows, with a smaller drop above
    lay({Ellipse({0, 7.475f}, {.021f, .022f})}, order.mainColour);
    lay({Curve({{0, 7.565f}, {.012f, 7.525f}, {0, 7.513f}, {-.012f, 7.525f}}, true)}, order.mainColour);
    for (const float side : {1.f, -1.f})
      lay({Ellipse({side * .026f, 7.52f}, {.006f, .006f}), Ellipse({side * .022f, 7.545f}, {.005f, .005f})}, order.secondColour);
  }
  if (order.cut == "stripe") {
    lay(OnBothSides({Stroke(Shape{{.30f, 7.085f}, {.58f, 7.165f}}, .024f)}), order.mainColour);
    lay(OnBothSides({Stroke(Shape{{.31f, 7.045f}, {.585f, 7.124f}}, .008f)}), order.secondColour);
  }
  return canvas;
}

void DrawSwallow(Canvas& canvas, const Order& order) {
  const auto by = [](const Shape& places) {
    Shape shape;
    for (const Vec2 p : places) shape.push_back(Vec2(3.75f, -.01f) + p * .175f);
    return Curve(shape, true);
  };
  const auto lay = [&](std::vector<Shape> shapes, Color colour) { canvas.Lay(Mask(ArmSheet.area, shapes, .004f), colour, .85f); };
  lay({by({{-.9f, .1f}, {-.3f, .28f}, {.5f, .2f}, {.8f, 0}, {.5f, -.12f}, {-.3f, -.1f}}),
       by({{.2f, .1f}, {-.2f, .9f}, {-1, 1.3f}, {-.6f, .6f}, {-.4f, .1f}}),
       by({{.3f, 0}, {.1f, -.8f}, {-.5f, -1.2f}, {-.3f, -.5f}, {-.3f, 0}}), by({{-.7f, .15f}, {-1.7f, .45f}, {-1.1f, .08f}}),
       by({{-.7f, 0}, {-1.7f, -.2f}, {-1.1f, .05f}})},
      order.mainColour);
  lay({by({{.35f, .1f}, {.7f, .06f}, {.7f, -.05f}, {.4f, -.08f}})}, order.secondColour);
}

// A flower: petals in three rings with a dark rim, and leaves around them.
void DrawPeony(Canvas& canvas, const Order& order, Vec2 at, float size) {
  const auto lay = [&](Shape shape, Color colour) { canvas.Lay(Mask(ArmSheet.area, {std::move(shape)}, .004f), colour, .85f); };
  const auto out = [&](float turn, float far) { return at + Vec2(std::cos(turn), std::sin(turn)) * (size * far); };
  for (int i = 0; i < 3; ++i)
    lay(Ellipse(out(float(i) * 2.1f + at.x, 1.05f), Vec2(.42f, .2f) * size, float(i) * 2.1f + at.x), ColourOf("#4E6B4A"));
  for (int ring = 3; ring > 0; --ring)
    for (int i = 0; i < 7; ++i) {
      const float turn = float(i) * .8976f + float(ring) * .45f;
      lay(Ellipse(out(turn, float(ring) * .24f), Vec2(.25f, .3f) * size, turn), order.secondColour);
      lay(Ellipse(out(turn, float(ring) * .24f), Vec2(.22f, .27f) * size, turn),
          Lerp(order.mainColour, {1, .85f, .85f}, .15f * float(3 - ring)));
    }
}

// Henna on the backs of both hands and up the arms: a flower, a cuff of lines and beads, and mangoes above it.
void DrawHenna(Canvas& canvas, const Order& order) {
  std::vector<Shape> shapes;
  const auto line = [&](const Shape& through, float half = .009f, bool isClosed = false) {
    shapes.push_back(Stroke(Curve(through, isClosed), half));
  };
  const auto dot = [&](Vec2 at, float radius) { shapes.push_back(Ellipse(at, {radius, radius})); };
  const auto flower = [&](Vec2 at, float radius, int petals) {
    for (int i = 0; i < petals; ++i) {
      const float turn = float(i) * 2 * Pi / float(petals);
      const Vec2 out(std::cos(turn), std::sin(turn)), aside(-out.y, out.x);
      line({at + out * (radius * .45f) + aside * (radius * .1f), at + out * (radius * .8f) + aside * (radius * .22f),
            at + out * (radius * 1.12f), at + out * (radius * .8f) - aside * (radius * .22f),
            at + out * (radius * .45f) - aside * (radius * .1f)});
      dot(at + out * (radius * .75f), radius * .07f);
    }
    for (const float ring : {.2f, .42f}) shapes.push_back(Stroke(Ellipse(at, {radius * ring, radius * ring}), .011f));
    dot(at, radius * .1f);
  };
  flower({5.95f, 0}, .3f, 8);
  for (const float x : {5.05f, 5.12f, 5.4f, 5.47f}) line({{x, -.6f}, {x + .02f, 0}, {x, .6f}});
  for (const float y : Steps(-.55f, .55f, 12)) dot({5.26f, y}, .03f), line({{5.49f, y - .05f}, {5.56f, y}, {5.49f, y + .05f}});
  for (int i = 0; i < 4; ++i) {
    const Vec2 at(4.75f - .42f * float(i), i % 2 == 0 ? .14f : -.14f);
    const float side = i % 2 == 0 ? 1.f : -1.f, size = .2f - .02f * float(i);
    const auto by = [&](float x, float y) { return at + Vec2(x, y * side) * size; };
    for (const float inner : {1.f, .62f})
      line({by(.9f * inner, 0), by(.3f * inner, .62f * inner), by(-.5f * inner, .5f * inner), by(-1.3f * inner, -.35f * inner),
            by(-.4f * inner, -.5f * inner), by(.5f * inner, -.55f * inner)},
           .009f, true);
    dot(by(.15f, 0), .03f), dot(by(-1.7f, -.6f), .02f), dot(by(-2, -.9f), .015f);
  }
  for (const float x : {6.38f, 6.5f, 6.62f, 6.74f})
    dot({x, 0}, .035f - .02f * (x - 6.3f)), line({{x - .06f, -.1f}, {x, -.05f}, {x + .04f, 0}}, .009f),
        line({{x - .06f, .1f}, {x, .05f}, {x + .04f, 0}}, .009f);
  std::vector<Shape> both = shapes;
  for (const Shape& shape : shapes) both.push_back(Moved(shape, {0, 2 * ArmSheet.step}));
  canvas.Lay(Mask(ArmSheet.area, both, .003f), order.mainColour, .88f);
}

Canvas Tattoo(const Order& order) {
  Canvas canvas(order.length == "ankle" ? LegSheet.area : ArmSheet.area);
  if (order.cut == "comma") {
    const Vec2 at(1.25f, 0);  // where it is seen from the front, too
    canvas.Lay(Mask(LegSheet.area,
                    {Ellipse(at, {.075f, .075f}), Stroke(Curve({at + Vec2(.05f, -.04f), at + Vec2(-.04f, -.1f), at + Vec2(-.18f, -.02f)}),
                                                         [](float t) { return .05f * (1 - t); })},
                    .005f),
               order.mainColour, .9f);
  }
  if (order.cut == "swallow") DrawSwallow(canvas, order);
  if (order.cut == "henna") DrawHenna(canvas, order);
  if (order.cut == "peony")
    for (const auto& [x, y, size] : {std::array{1.2f, .05f, .36f}, {1.9f, -.08f, .33f}, {2.6f, .06f, .32f}, {3.3f, -.02f, .27f}})
      DrawPeony(canvas, order, {x, y}, size);
  return canvas;
}

using Painter = Canvas (*)(const Order& order);
const std::map<int, Painter> Painters = {{37, Blusher}, {38, EyeMakeup}, {39, BrowPowder}, {40, Lipstick}, {41, Marks}, {42, FaceArt},
                                         {43, LashesBelow}, {47, Tattoo}};

// The smallest part with paint on it, in whole blocks and with a clear rim.
struct Place {
  int left = 1 << 20, low = 1 << 20, right = 0, high = 0;
};
Place PaintedPart(const Picture& picture) {
  Place place;
  for (int y = 0; y < picture.height; ++y)
    for (int x = 0; x < picture.width; ++x)
      if (picture.At(x, y)[3] > 1)
        place = {std::min(place.left, x), std::min(place.low, y), std::max(place.right, x), std::max(place.high, y)};
  const auto down = [](int at) { return std::max(0, (at - 4) / 4 * 4); };
  const auto up = [](int at, int most) { return std::min(most, (at + 8) / 4 * 4); };
  return {down(place.left), down(place.low), up(place.right, picture.width), up(place.high, picture.height)};
}

std::string AddPaint(Package& package, const Order& order, const Picture& whole) {
  const auto [left, low, right, high] = PaintedPart(whole);
  Picture part(right - left, high - low);
  for (int y = 0; y < part.height; ++y) std::copy_n(whole.At(left, low + y), part.width * 4, part.At(0, y));
  package.push_back(PictureEntry("paint", part));
  const float width = float(part.width), height = float(part.height);
  const char* material = !IsTattoo(order) ? "head_Material" : order.length == "ankle" ? "LowerLimbs" : "UpperLimbs";
  constexpr std::string_view layer = R"(<BlendLayer mtl="{0}" fname="paint.etc2.pvr" ftiling="{1},{2}" foffset="{3},{4}"/>)";
  return Format(layer, material, float(whole.width) / width, float(whole.height) / height, -float(left) / width, -float(low) / height);
}

std::string AddHairs(Package& package, const Order& order) {
  package.push_back(PictureEntry("hairs", LashesOf(order)));
  return R"(<Tex mtl="eye_lash" field=".Eye_Lash_Bitmap" value="hairs.etc2.pvr"/>)";
}

Package MakeupPackage(const House& house, const Order& order) {
  Package package;
  // The game paints with the first picture of a package, and reads no further than its layer.
  const std::string paint = IsPaint(order) ? AddPaint(package, order, house.Painted(order.id)) : "";
  const std::string hairs = AreLashes(order) ? AddHairs(package, order) : "";
  package.push_back(WearingEntry(Format("<sip>{0}{1}</sip>", hairs, paint)));
  return package;
}

void AddMakeup(Worklist& list, const Tables& tables) {
  for (const auto& [id, order] : tables.orders)
    if (IsPaint(order) || AreLashes(order))
      list.push_back({PackagePath(order), order.words, [&order](const House& house, const std::filesystem::path& file) {
        WriteZip(file, MakeupPackage(house, order));
      }});
}

const Adds makeup(AddMakeup);

}  // namespace

bool IsPaint(const Order& order) { return Painters.contains(order.category) && (!AreLashes(order) || order.cut == "doll"); }
Picture PaintedBy(const Order& order) { return Painters.at(order.category)(order).Painted(); }

bool IsTattoo(const Order& order) { return order.category == 47; }

bool AreLashes(const Order& order) { return order.category == 43; }
Picture LashesOf(const Order& order) {
  if (order.cut == "doll") return LashesPicture({.count = 13, .thickness = 8, .length = 1});
  return order.cut == "full" ? LashesPicture({.count = 62, .thickness = 3.6f, .length = 1})
                             : LashesPicture({.count = 48, .thickness = 3.6f, .length = .84f});
}
