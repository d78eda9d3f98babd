#include "wardrobe/cloth/Drape.h"
#include "wardrobe/cloth/Fluff.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Trinkets.h"

namespace {

// A roll of cloth with folds, around her neck, so many times as high as thick. It rests on her shoulders.
Surface Roll(const DressForm& form, const Path& path, float radius, float high = 1) {
  constexpr int Sides = 28, Folds = 5;
  const auto moves = [&](Vec3 p) { return WithoutArms(form.WeightsNear(p, 40)); };
  Surface roll = Cord(form, path, [=](std::size_t i) { return radius * (1 + .08f * std::sin(float(i) * .8f)); }, Sides,
                      {.isClosed = true, .weightsAt = moves});
  std::size_t i = 0;
  roll.Move([&](const Point& p) {
    const std::size_t at = i++, side = at % (Sides + 1), row = at / (Sides + 1);
    const Vec3 middle = path[row % path.size()], out = p.position - middle;
    const float crease = .5f + .5f * std::cos(float(side) * 2 * Pi / Sides * Folds + float(row) * .2f);
    return middle + out * Vec3(1, high, 1) * (1.1f - .4f * crease * crease * crease);
  });
  return roll;
}

// Around the neck, over whatever collar is there.
Path Loop(const DressForm& form, float wide, float height, float tilt, int count = 44) {
  Path path;
  for (int i = 0; i < count; ++i) {
    const float angle = 2 * Pi * float(i) / float(count);
    path.push_back({std::sin(angle) * wide, form.neck + height - tilt * std::cos(angle), std::cos(angle) * wide * 1.05f + .12f});
  }
  return path;
}

// The same, but close to her neck.
Path Snug(const DressForm& form, float height, float tilt, float lift) {
  Path path = Loop(form, .56f, height, tilt);
  for (Vec3& place : path) place = form.OnSkin(place, lift).position;
  return path;
}

struct Tail {
  float side = .3f, end = 0, lift = .36f;
};

// From the neck down the front: over the breast, and straight down from there.
Path TailPath(const DressForm& form, const Tail& tail) {
  const DressForm::Hull hull = form.Hanging(tail.lift, 0, form.bust + .4f);
  Path path;
  const float top = form.neck - .25f;
  for (const float k : Steps(0, 1, 26)) {
    const float y = top + (tail.end - top) * k, x = tail.side * (1 + .5f * SmoothStep(k, 0, .4f));
    const float angle = std::atan2(x, 1.3f), r = form.At(hull, angle, std::min(y, form.bust + 1.3f));
    const float chest = form.OnBody({x, y, 2}, tail.lift).position.z;
    const float z = y > form.bust + .2f ? chest : std::cos(angle) * r + form.Centre(y);
    const float below = std::max(0.f, form.waist - y);
    path.push_back({x, y, z + .06f * below + .025f * Square(below)});  // wide coats fit below, and skirts that her knees push out
  }
  return path;
}

// From the end on her left up, behind her neck and over whatever collar is there, and down again.
Path AroundNeck(const DressForm& form, const Path& left, const Path& right, float wide) {
  Path path(left.rbegin(), left.rend() - 3);
  for (const float angle : Steps(.9f, 2 * Pi - .9f, 24))
    path.push_back({std::sin(angle) * wide, form.neck + .03f - .2f * std::cos(angle), std::cos(angle) * wide * .86f + .12f});
  path.insert(path.end(), right.begin() + 3, right.end());
  return path;
}

Weights Hangs(const DressForm& form, Vec3 p) {
  const float low = SmoothStep(form.bust - p.y, .2f, 4);
  return (WithoutArms(form.WeightsNear({p.x, std::max(p.y, form.bust), p.z})) * (1 - low)).Add(OnlyBone("Upright"), low);
}

Surface Sheet(const DressForm& form, const Path& path, float width, bool isPointed = false) {
  constexpr int Columns = 9;
  std::vector<Point> points;
  float length = 0;
  for (std::size_t row = 0; row < path.size(); ++row) {
    const float k = float(row) / float(path.size() - 1);
    if (row > 0) length += (path[row] - path[row - 1]).Length();
    const float spread = SmoothStep(k, 0, .3f);
    const float wide = width * (isPointed ? (1 - k) * (.45f + 1.05f * spread) + .02f : .55f + .45f * spread);
    for (int column = 0; column < Columns; ++column) {
      const float across = float(column) / (Columns - 1) - .5f;
      const Vec3 place = path[row] + Vec3(across * wide, 0, .035f * std::cos(across * 14 + k * 3) * (1 - .5f * k));
      points.push_back({.position = place, .skin = place, .uv = {across * width, -length}, .weights = Hangs(form, place)});
    }
  }
  Surface sheet = Grid(std::move(points), int(path.size()));
  sheet.FaceAlong([](const Point&) { return Vec3(0, 0, 1); });
  return sheet;
}

void AddFringe(Garment& scarf, const DressForm& form, const Path& path, float width, const Fabric& fabric) {
  const Vec3 end = path.back();
  for (const float across : Steps(-.46f, .46f, 9)) {
    const Vec3 from = end + Vec3(across * width, .03f, 0);
    const Strip strip{.weights = Hangs(form, end)};
    scarf.Add(Cord(form, {from, from - Vec3(0, .18f, 0), from - Vec3(across * .03f, .38f, .01f)}, .02f, 3, strip), fabric, true);
  }
}

Garment LongScarf(const DressForm& form, const Order& order) {
  const Fabric fabric = MainFabric(order);
  const bool isThin = order.length == "thin";
  const float width = isThin ? .42f : order.length == "long" ? .7f : .62f;
  const float end = order.length == "medium" ? form.waist + .2f : isThin ? form.crotch + .2f : form.knee.y + 1.3f;
  Garment scarf;
  const Path loop = isThin ? Snug(form, .1f, .25f, .08f) : Loop(form, 1, .08f, .2f);
  scarf.Add(isThin ? Roll(form, loop, .09f, 1.5f) : Roll(form, loop, .23f), fabric);
  const Path lower = isThin ? loop : Loop(form, 1.08f, -.12f, .28f);
  if (!isThin) scarf.Add(Roll(form, lower, .24f), fabric);
  for (const float side : {.26f, -.24f}) {
    Path path = TailPath(form, {.side = side, .end = side > 0 ? end : end + .55f, .lift = .4f});
    const Vec3 start = *(side > 0 ? lower.begin() + 2 : lower.end() - 2);
    std::erase_if(path, [&](Vec3 p) { return p.y > start.y - .1f; });
    path.insert(path.begin(), start);  // it comes out of the roll
    for (std::size_t i = 1; i < path.size() && isThin; ++i)  // and lies on her collarbones
      path[i].z = std::min(path[i].z, path[i - 1].z + 2 * (path[i - 1].y - path[i].y));
    scarf.Add(Sheet(form, path, width).Hemmed(.02f), fabric, true);
    if (!isThin) AddFringe(scarf, form, path, width, fabric);
  }
  return scarf;
}

Garment Neckerchief(const DressForm& form, const Order& order) {
  const Fabric fabric = MainFabric(order);
  Garment scarf;
  scarf.Add(Roll(form, Snug(form, .15f, .2f, .08f), .09f, 1.6f), fabric);
  const Vec3 knot(.05f, form.neck - .12f, .98f);
  scarf.Add(Lathe(form, {{.001f, .17f}, {.09f, .15f}, {.15f, .07f}, {.13f, .02f}, {.16f, -.05f}, {.09f, -.15f}, {.001f, -.17f}},
                  {.centre = knot, .turn = Quaternion::FromAxis({0, 0, 1}, 65), .sides = 16}),
            fabric);
  for (const float side : {1.f, -1.f}) {
    Path path;
    for (const float k : Steps(0, 1, 9))
      path.push_back(form.OnBody(knot + Vec3((side > 0 ? .4f : -.26f) * k, -.62f * k, .3f), .2f).position);
    scarf.Add(Sheet(form, path, .34f, true).Hemmed(.01f), fabric);
  }
  for (Piece& piece : scarf.pieces)  // a small print, for a small scarf
    for (Point& point : piece.surface.points) point.uv = point.uv * 2;
  return scarf;
}

// Otherwise feathers and hair reach into what she wears below, which would be drawn in as far.
void KeepAway(Surface& barbs, const DressForm& form, float ease) {
  for (Point& point : barbs.points) {
    Vec3& p = point.position;
    const float angle = form.AngleOf(p), least = form.Radius(angle, p.y, ease), r = std::hypot(p.x, p.z - form.Centre(p.y));
    if (r < least && p.y < form.neck - .3f) p = {std::sin(angle) * least, p.y, std::cos(angle) * least + form.Centre(p.y)};
  }
}

Garment Boa(const DressForm& form, const Order& order) {
  const Fabric fabric = MainFabric(order);
  Garment boa;
  const Path path = AroundNeck(form, TailPath(form, {.side = .5f, .end = form.crotch + .6f, .lift = .54f}),
                               TailPath(form, {.side = -.5f, .end = form.crotch + 1.6f, .lift = .54f}), 1.02f);
  const Surface core = Cord(form, path, .16f, 8, {.weightsAt = [&](Vec3 p) { return Hangs(form, p); }});
  boa.Add(core, fabric);
  Piece feathers = Fluff(core, {.count = 3800, .length = .3f, .width = .1f, .fall = {0, -.25f, 0}}, fabric);
  KeepAway(feathers.surface, form, .38f);
  boa.pieces.push_back(std::move(feathers));
  return boa;
}

// A pleated collar from a time when nobody needed to look down.
Garment Ruff(const DressForm& form, const Order& order) {
  constexpr int Pleats = 34, Steps = 8;
  Path path;
  for (int i = 0; i < Pleats * Steps; ++i) {
    const float angle = 2 * Pi * float(i) / (Pleats * Steps), up = .3f * std::sin(2 * Pi * float(i) / Steps);
    path.push_back({std::sin(angle) * 1.45f, form.neck + .02f + up - .42f * std::cos(angle), std::cos(angle) * 1.4f + .1f});
  }
  const auto outward = [&](std::size_t i) { return Vec3(path[i].x, -.3f * path[i].z, path[i].z - .1f); };
  const Strip moves{.isClosed = true, .weights = (OnlyBone("Bip01 Spine3") * .5f).Add(OnlyBone("Bip01 Neck"), .5f)};
  Garment ruff;
  ruff.Add(Band(form, path, outward, 1.5f, .014f, moves), MainFabric(order));
  Path inner = Loop(form, .7f, .05f, .1f);
  ruff.Add(Band(form, inner, {0, 1, 0}, .2f, .02f, moves), Plain("velvet", order.secondColour));
  const Vec3 knot(0, form.neck - .55f, 2.2f);
  ruff.Add(Bow({knot, {0, .1f, 1}, *moves.weights}, .5f, .8f), Plain("velvet", order.secondColour));
  for (Piece& piece : ruff.pieces) piece.isStarched = true;  // long hair falls through it
  return ruff;
}

// He has earned it.
Garment Mane(const DressForm& form, const Order& order) {
  const auto moves = [&](Vec3 p) { return Hangs(form, p); };
  Garment mane{.covers = [](Vec3) { return -1.f; }, .isOpen = true};  // it hides nothing, and lies over all
  const auto add = [&](const Path& around, float thick, float length, const Fabric& fur) {
    const Surface core = Cord(form, around, thick, 10, {true, {}, moves});
    Piece hair = Fluff(core, {.count = 2700, .length = length, .width = .15f, .fall = {0, -.85f, 0}}, fur);
    KeepAway(hair.surface, form, .3f);
    mane.Add(core, fur);
    mane.pieces.push_back(std::move(hair));
  };
  add(Loop(form, 1.3f, -.3f, .3f), .3f, 1.25f, Plain("fur", order.secondColour));
  add(Loop(form, .92f, .06f, .16f), .26f, .95f, MainFabric(order));
  return mane;
}

// Around a tailor's neck, where else?
Garment TapeMeasure(const DressForm& form, const Order& order) {
  constexpr float Width = .5f;
  const Fabric tape = MainFabric(order);
  const Path path = Even(AroundNeck(form, TailPath(form, {.side = .58f, .end = form.crotch + .4f, .lift = .42f}),
                                    TailPath(form, {.side = -.58f, .end = form.waist - .9f, .lift = .42f}), 1.14f), 110);
  const auto across = [&](std::size_t i) {  // flat on her chest, and on the slope of her shoulders
    const Vec3 along = path[std::min(i + 1, path.size() - 1)] - path[i == 0 ? 0 : i - 1];
    const float up = SmoothStep(path[i].y, form.neck - 1.2f, form.neck - .1f);
    return Cross(along, {path[i].x * up * .5f, up, path[i].z - .12f});
  };
  Garment scarf;
  Surface strip = Band(form, path, across, Width, .02f, {.weightsAt = [&](Vec3 p) { return Hangs(form, p); }});
  for (Point& point : strip.points) point.uv.x *= .96f;
  scarf.Add(strip, tape);
  for (const Vec3 place : {path.front(), path.back()}) {
    const Surface end = Placed(Solid(RoundedBox({}, {Width + .03f, .16f}, .02f), {.05f, .015f}), place);
    scarf.Add(Moving(end, Hangs(form, place)), Gold());
  }
  return scarf;
}

// Through the same places on her right, the last of them first.
std::vector<Path> AndBack(std::vector<Path> left) {
  for (std::size_t i = left.size() - 1; i-- > 0;) {
    left.push_back(left[i]);
    for (Vec3& place : left.back()) place.x = -place.x;
  }
  return left;
}

// In a wide bow before her, both ends over her shoulders and down her back.
Garment Dupatta(const DressForm& form, const Order& order) {
  const float end = form.hip.y + .3f, top = form.shoulder.y + .7f;
  const auto behind = [&](float y, float from, float to) -> Path {
    const auto at = [&](float angle) {
      const float r = form.Radius(angle, form.bust, .36f) + .2f * std::max(0.f, form.waist + 1 - y);
      return Vec3(std::sin(angle) * r, y, std::cos(angle) * r + form.Centre(y));
    };
    return {at(Pi - from), at(Pi - to)};
  };
  const std::vector<Path> through = AndBack({behind(end, .3f, 1),
                                             behind(form.waist, .35f, 1.1f),
                                             behind(form.bust, .45f, 1.2f),
                                             {{.6f, top - .8f, -.9f}, {1.3f, top - .9f, -.8f}},
                                             {{.72f, top, 0}, {1.36f, top - .15f, 0}},
                                             {{.6f, form.neck - .75f, .95f}, {1.2f, form.bust + .5f, 1.4f}},
                                             {{0, form.neck - 1.5f, 1.4f}, {0, form.bust - .7f, 1.8f}}});
  const Surface above = Fitted(form, .36f, 16, .02f).Cut([&](const Point& p) {
    return std::min(p.position.y - form.waist, .3f - form.Armhole(p.skin));
  });
  const Mould mould(Column(form, form.waist, end - 1, {.slope = 0, .flare = .7f, .power = 1, .follow = &above}).Add(above));
  const auto soft = [](float) { return .1f; };
  const Drape drape{
      .through = through, .folds = 4, .depth = soft, .rows = 80, .columns = 22, .border = .3f, .end = .5f, .hasTwoEnds = true};
  DrapedCloth cloth = Draped(mould, drape);
  Garment scarf;
  const Fabric border = MakeFabric("satin", "zari border", order.secondColour, ColourOf("#DDB455"));
  return scarf.Add(std::move(cloth.inner), MainFabric(order), true).Add(std::move(cloth.border), border, true);
}

// Over her shoulders and upper arms, pinned at the breast. Its stripes run around her.
Garment Shawl(const DressForm& form, const Order& order) {
  const float top = form.shoulder.y + .6f;
  const std::vector<Path> through = AndBack({{{.02f, form.neck - 1.45f, 1.4f}, {.1f, form.bust - .25f, 1.7f}},
                                             {{.55f, form.neck - .55f, .8f}, {1.3f, form.bust + .4f, 1.3f}},
                                             {{.74f, top, .1f}, {1.98f, form.shoulder.y - .75f, .4f}},
                                             {{.6f, top - .1f, -.45f}, {1.55f, form.shoulder.y - .95f, -.6f}},
                                             {{0, form.neck - .35f, -.75f}, {0, form.bust - .9f, -1}}});
  const Drape drape{.through = through, .lift = .26f, .folds = 4, .rows = 80, .columns = 24, .smooth = 20};
  DrapedCloth cloth = Draped(Mould(Fitted(form, .2f, 14, .02f)), drape);
  for (Point& point : cloth.whole.points) point.uv = {point.uv.y, point.uv.x};
  Garment shawl;
  const Vec3 pin = form.OnBody({0, form.neck - 1.5f, 2}, .54f).position;
  const Turned disc{.centre = pin, .turn = Quaternion::FromAxis({1, 0, 0}, 90), .sides = 18};
  const Fabric& silver = Silver();
  shawl.Add(Lathe(form, {{.001f, .06f}, {.13f, .04f}, {.16f, 0}, {.13f, -.03f}, {.001f, -.04f}}, disc), silver);
  shawl.Add(cloth.whole.Hemmed(.04f), MainFabric(order));
  shawl.covers = [&form, cloth = std::move(cloth)](Vec3 p) {
    const bool isBelowHair = p.y > form.shoulder.y && form.Front(p) < .5f;  // elsewhere one looks in at the edges
    return cloth.Hides(p, .9f, isBelowHair ? .4f : .8f);
  };
  return shawl;
}

Garment MakeScarf(const DressForm& form, const Order& order) {
  static const std::map<std::string_view, Maker> kinds = {{"boa", Boa}, {"dupatta", Dupatta}, {"shawl", Shawl}, {"square", Neckerchief},
                                                          {"ruff", Ruff}, {"mane", Mane}, {"tape", TapeMeasure}};
  const auto kind = kinds.find(order.cut);
  Garment scarf = kind == kinds.end() ? LongScarf(form, order) : kind->second(form, order);
  scarf.presses = true;
  return scarf;
}

const Makes scarves({33}, MakeScarf);

}  // namespace
