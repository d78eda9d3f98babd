#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Garment.h"
#include "wardrobe/garments/Limb.h"
#include "wardrobe/garments/Skirts.h"

namespace {

// Her own arms and hands: the suit that other clothes are cut from has no fingers.
Surface Arms(const Figure& figure, const DressForm& form) {
  Surface arms;
  const std::vector<Vec3> skin = figure.Skin();
  for (std::size_t i = 0; i < skin.size(); ++i)
    arms.points.push_back({.position = skin[i], .skin = skin[i], .weights = figure.Data().weights[i]});
  arms.triangles = Triangulated(figure.Data().parts.at("body"));
  return arms.Cut([&](const Point& p) { return form.OnArm(p.skin); });
}

// How much a point belongs to the fingers, beyond their first joints.
float BeyondKnuckles(const Point& point) {
  static const std::vector<std::size_t> ends = [] {
    std::vector<std::size_t> bones;
    for (const char* side : {"L", "R"})
      for (const char* finger : {"01", "11", "12", "21", "22", "31", "32", "41", "42"})
        bones.push_back(std::size_t(BoneNumber(std::string("Bip01 ") + side + " Finger" + finger)));
    return bones;
  }();
  float sum = 0;
  for (const std::size_t bone : ends) sum += point.weights.of[bone];
  return sum;
}

float ThumbShare(const Point& point, const std::string& side) {
  return point.weights.of[std::size_t(BoneNumber("Bip01 " + side + " Finger0"))] +
         point.weights.of[std::size_t(BoneNumber("Bip01 " + side + " Finger01"))];
}

// A bag around points that lie along a line, closed at its far end.
Surface Bag(const std::vector<Point>& inside, Vec3 from, Vec3 to, Vec3 broad, float ease) {
  constexpr int Rows = 14, Sides = 20;
  const Vec3 axis = Unit(to - from), up = Unit(Cross(axis, broad)), across = Cross(up, axis);
  const float length = (to - from).Length() + ease;
  std::vector<Point> points;
  for (int row = 0; row < Rows; ++row) {
    const float k = float(row) / (Rows - 1), at = length * (1 - Square(1 - k));  // closer where it gets round
    Vec2 low(99, 99), high(-99, -99);
    Weights weights;
    for (const Point& point : inside) {
      const Vec3 d = point.position - from;
      if (std::abs(Dot(d, axis) - std::min(at, length - ease - .08f)) > .3f) continue;
      const Vec2 p(Dot(d, across), Dot(d, up));
      low = {std::min(low.x, p.x), std::min(low.y, p.y)}, high = {std::max(high.x, p.x), std::max(high.y, p.y)};
      weights += point.weights;
    }
    const Vec2 middle = (low + high) / 2, half = (high - low) / 2 + Vec2(ease, ease);
    const float closed = std::sqrt(std::max(0.f, 1 - std::pow(at / length, 6.f)));
    for (const float angle : Steps(0, 2 * Pi, Sides + 1)) {
      const Vec2 p = middle + Vec2(std::cos(angle) * half.x, std::sin(angle) * half.y) * closed;
      const Vec3 place = from + axis * at + across * p.x + up * p.y;
      points.push_back({.position = place, .skin = place, .uv = {angle * .5f, at}, .weights = weights.Normalized()});
    }
  }
  Surface bag = Grid(std::move(points), Rows);
  bag.FaceAlong([&](const Point& p) { return p.position - (from + axis * Dot(p.position - from, axis)); });
  return bag;
}

Surface Mittens(const Figure& figure, const Surface& arms) {
  Surface mittens;
  for (const std::string side : {"L", "R"}) {
    const auto joint = [&](const char* name) { return figure.Joint(std::string(name) + "." + side); };
    const Vec3 wrist = joint("wrist");
    std::vector<Point> fingers, thumb;
    for (const Point& point : arms.points)
      if ((point.position.x > 0) == (side == "L")) (ThumbShare(point, side) > .5f ? thumb : fingers).push_back(point);
    const auto tip = [](const std::vector<Point>& points, Vec3 from, Vec3 towards) {
      float farthest = 0;
      for (const Point& point : points) farthest = std::max(farthest, Dot(point.position - from, Unit(towards - from)));
      return from + Unit(towards - from) * farthest;
    };
    const Vec3 across = joint("finger5-1") - joint("finger2-1"), start = wrist + (wrist - joint("finger3-1")) * .35f;
    mittens.Add(Bag(fingers, start, tip(fingers, start, joint("finger3-3")), across, .05f));
    mittens.Add(Bag(thumb, joint("finger1-2"), tip(thumb, joint("finger1-2"), joint("finger1-3")), across, .045f));
  }
  return mittens;
}

// How far the hand reaches from a place inside of it.
float Reach(const Surface& arms, Vec3 from, Vec3 toward, float near) {
  float reach = 0;
  for (const Point& point : arms.points) {
    const Vec3 d = point.position - from;
    if (const float far = Dot(d, toward); (d - toward * far).Length() < near) reach = std::max(reach, far);
  }
  return reach;
}

// Round spots on the back of the hand, or in its palm: one for each place, that goes with its bone.
Surface Spots(const DressForm& form, const Surface& arms, bool areInside, const std::vector<std::pair<std::string, float>>& places) {
  Surface spots;
  for (const std::string side : {"L", "R"}) {
    const auto joint = [&](const std::string& name) { return form.Wearer().Joint(name + "." + side); };
    const Vec3 along = joint("finger3-1") - joint("wrist"), across = joint("finger5-1") - joint("finger2-1");
    const Vec3 back = Unit(Cross(along, across)) * (side == "L" ? 1 : -1) * (areInside ? -1 : 1);
    const Quaternion turn = Quaternion::Looking(Unit(along), back);
    for (const auto& [name, size] : places) {
      const Weights weights = OnlyBone(Bones()[std::size_t(OwnerOf(name + "." + side))].name);
      const Vec3 centre = joint(name) - along * (size > .15f ? .4f : 0);  // the large one lies in the middle of the hand
      const float deep = Reach(arms, centre, back, std::max(size, .07f)) + .045f;
      spots.Add(Lathe(form, {{.001f, deep}, {size * .8f, deep - .008f}, {size, deep - .03f}, {size, 0}},
                      {.centre = centre, .turn = turn, .weights = weights, .sides = 10}));
    }
  }
  return spots;
}

// Around both wrists, with a snap on the back.
void AddStraps(Garment& gloves, const DressForm& form, const Fabric& leather, const Fabric& metal) {
  for (const char side : {'L', 'R'}) {
    const Limb wrist = Limb::WristOf(form, side);
    gloves.Add(Band(form, wrist.Around(.045f), wrist.Along(), .13f, .02f, {.isClosed = true, .weights = wrist.Moves()}), leather);
    gloves.Add(Pinned(Solid(Circle(.05f), {.03f, .01f, .01f}), wrist.At(0, .06f)), metal);
  }
}

// The end of a glove, loose enough for a sleeve inside it.
Surface LooseEnd(const DressForm& form, const Surface& glove, float end) {
  Surface loose = glove.Cut([&](const Point& p) { return end + .9f - form.AlongArm(p.skin).length; });
  const std::vector<Vec3> normals = loose.Normals();
  for (std::size_t i = 0; i < normals.size(); ++i)
    loose.points[i].position += normals[i] * (.04f * SmoothStep(end + .9f - form.AlongArm(loose.points[i].skin).length, 0, .4f));
  return Unrolled(form, loose, Unrolling::Sleeve).Hemmed(.015f);
}

Garment MakeGloves(const DressForm& form, const Order& order) {
  const Figure& figure = form.Wearer();
  const Surface arms = Arms(figure, form);
  const float end = form.ArmLength() - (order.length == "short" ? .28f : 3.5f);
  const bool isMitten = order.cut == "mitten", isFingerless = order.cut == "fingerless", isSingle = order.Has("only one");
  Surface cloth = arms.Cut([&](const Point& p) { return form.AlongArm(p.skin).length - end; });
  if (isSingle) cloth = cloth.Cut([](const Point& p) { return p.skin.x; });
  if (isFingerless) cloth = cloth.Carved([](const Point& p) { return .45f - BeyondKnuckles(p); }, 1);
  cloth.MoveOut(.02f);
  Garment gloves;
  gloves.Add(isMitten ? Mittens(figure, arms) : Unrolled(form, cloth, Unrolling::Sleeve).Hemmed(.015f), MainFabric(order));
  if (order.cut == "opera" && !ShowsSkin(order)) gloves.Add(LooseEnd(form, cloth, end), MainFabric(order));
  for (Piece& piece : gloves.pieces)
    for (Point& point : piece.surface.points) {
      if (order.pattern == "long story") point.uv.x *= point.position.x > 0 ? -1 : 1;  // to be read on both arms
      if (order.pattern == "marble") point.uv = point.uv * 2;                          // veins as fine as a hand
    }
  if (order.Has("paw pads"))
    gloves.Add(Spots(form, arms, true,
                     {{"finger3-1", .2f}, {"finger2-3", .08f}, {"finger3-3", .08f}, {"finger4-3", .08f}, {"finger5-3", .07f}}),
               Plain("satin", order.secondColour));
  if (order.cut == "driving") {
    const Fabric dark = Plain("leather", order.mainColour * Color{.35f, .35f, .35f, 1});
    gloves.Add(Spots(form, arms, false, {{"finger2-1", .06f}, {"finger3-1", .06f}, {"finger4-1", .06f}, {"finger5-1", .05f}}), dark);
    AddStraps(gloves, form, dark, Gold());
  }
  if (!isFingerless && !ShowsSkin(order))
    gloves.covers = [=, &form](Vec3 p) {
      return form.OnArm(p) > 0 && (p.x > 0 || !isSingle) ? form.AlongArm(p).length - end - .12f : -1;
    };
  return gloves;
}

const Makes gloves({30}, MakeGloves);

}  // namespace
