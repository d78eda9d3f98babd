#include "wardrobe/pictures/Thumbnail.h"

#include "wardrobe/garments/HatBlock.h"
#include "wardrobe/packages/Makeup.h"

namespace {

// From where a product shows what it is. Most are seen from her front.
Vec3 BestSideOf(const Order& order) {
  static const std::map<int, Vec3> sides = {{5, {1.3f, .42f, .8f}}, {6, {.55f, .14f, 1}}, {24, {.35f, .32f, 1}}, {26, {.6f, .85f, .6f}},
                                            {34, {.4f, .4f, 1}},    {50, {.2f, .3f, 1}},  {72, {-.7f, .5f, 1}},   {73, {1, .2f, .6f}}};
  if (order.category == 26 && order.cut == "band") return Vec3(.75f, 1.1f, .6f).Normalized();  // through the ring
  if (order.cut == "pendant" && order.length == "long") return Vec3(0, -.42f, 1).Normalized();  // its chain looks shorter from below
  const auto side = sides.find(order.category);
  return (side == sides.end() ? Vec3(0, 0, 1) : side->second).Normalized();
}

// Hands hang with their thumbs ahead: gloves show their backs, or what is in their palms.
void TurnHands(std::vector<Shown>& things, Vec3 wrist, bool showPalms) {
  for (Shown& thing : things)
    for (std::size_t i = 0; i < thing.positions.size(); ++i) {
      Vec3& p = thing.positions[i];
      const float side = p.x < 0 ? -1.f : 1.f;
      const Vec3 axis = wrist * Vec3(side, 1, 1);
      const Quaternion turn = Quaternion::FromAxis({0, 0, 1}, (showPalms ? -32 : 32) * side) *
                              Quaternion::FromAxis({0, 1, 0}, (showPalms ? 108 : -72) * side);
      p = axis + turn * (p - axis);
      thing.normals[i] = turn * thing.normals[i];
    }
}

// What lies far apart on her, such as earrings and the two parts of a bikini: the picture shows it close together.
void BringTogether(std::vector<Shown>& things, float Vec3::*axis) {
  constexpr float Between = .25f;  // of their size
  std::vector<std::pair<float, float>> spans;
  for (const Shown& thing : things)
    for (const Triangle& triangle : thing.model->triangles) {
      const auto at = [&](std::size_t corner) { return thing.positions[std::size_t(triangle[corner])].*axis; };
      spans.push_back(std::minmax({at(0), at(1), at(2)}));
    }
  std::ranges::sort(spans);
  float low = spans.front().second, high = low, end = low;  // of the widest gap, and of all below
  for (const auto& [from, to] : spans) {
    if (from - end > high - low) low = end, high = from;
    end = std::max(end, to);
  }
  const float gap = high - low, much = Between * (end - spans.front().first - gap) / 2;
  if (gap <= much) return;
  for (Shown& thing : things)
    for (Vec3& p : thing.positions)
      if (p.*axis >= high) p.*axis -= gap - much;
}

}  // namespace

Camera Filling(const std::vector<Shown>& things, Vec3 toward, float share) {
  constexpr float Distance = 60;
  Vec3 least(99, 99, 99), most(-99, -99, -99);
  for (const Shown& thing : things)
    for (const Vec3 p : thing.positions) {
      least = {std::min(least.x, p.x), std::min(least.y, p.y), std::min(least.z, p.z)};
      most = {std::max(most.x, p.x), std::max(most.y, p.y), std::max(most.z, p.z)};
    }
  const Vec3 centre = (least + most) / 2, right = Cross({0, 1, 0}, toward).Normalized(), up = Cross(toward, right);
  Vec2 low(99, 99), high(-99, -99);  // as seen from there, at a distance of 1
  for (const Shown& thing : things)
    for (const Vec3 p : thing.positions) {
      const Vec3 d = p - centre;
      const Vec2 seen = Vec2(Dot(d, right), Dot(d, up)) / (Distance - Dot(d, toward));
      low = {std::min(low.x, seen.x), std::min(low.y, seen.y)};
      high = {std::max(high.x, seen.x), std::max(high.y, seen.y)};
    }
  const Vec2 middle = (low + high) / 2, half = (high - low) / 2;
  const Vec3 target = centre + (right * middle.x + up * middle.y) * Distance;  // moved sideways, so that nothing leans
  return {target + toward * Distance, target, 2 * std::atan(std::max(half.x, half.y) / share) * 180 / Pi};
}

namespace {

enum Category {
  EyeColour = 14, FaceShape = 15, SkinColour = 16, Hair = 17, Gloves = 30, Blush = 37, EyeMakeup = 38, Brows = 39, Lips = 40, Marks = 41,
  FaceArt = 42, Lashes = 43, Expressions = 74
};
constexpr int FittingRoomHair = 509, Camisole = 507, Shorts = 508;

// How much of her a picture shows: a square, with its middle and half of its side in decimetres.
struct View {
  Vec3 middle;
  float half;
  Vec3 toward{.1f, .02f, 1};  // where the camera stands
};

View ViewOf(const House& house, int category) {
  const Vec3 eyes = house.figure.EyeOf('L').middle * Vec3(0, 1, 1);
  switch (category) {
    case EyeColour: return {eyes + Vec3(.33f, 0), .25f};
    case EyeMakeup: case Brows: return {eyes + Vec3(.4f, .06f), .41f};
    case Lashes: return {eyes + Vec3(.36f, .05f), .34f, {.75f, .1f, 1}};
    case Lips: return {eyes + Vec3(0, -.7f), .38f};
    case Blush: return {eyes + Vec3(.3f, -.3f), .56f, {.45f, .02f, 1}};
    case Marks: return {eyes + Vec3(.14f, -.4f), .46f};
    case FaceArt: return {eyes + Vec3(.29f, .04f), .66f};
    case FaceShape: case SkinColour: case Expressions: return {eyes + Vec3(0, .06f), 1.56f};
    default: return {eyes + Vec3(0, -.28f), 1};
  }
}

View ViewOfTattoo(const House& house, const Order& order) {
  const auto between = [&](const char* from, const char* to) { return (house.figure.Joint(from) + house.figure.Joint(to)) / 2; };
  if (order.length == "ankle") return {house.figure.Joint("foot.L") + Vec3(0, .3f), 1, {1, .1f, .15f}};
  if (order.length == "hand") return {between("wrist.L", "finger3-1.L"), 1.15f, {1, .2f, .6f}};
  if (order.length == "arm") return {between("upperarm01.L", "wrist.L"), 2.1f, {1, .2f, .35f}};
  return {between("lowerarm01.L", "wrist.L"), 1.2f, {1, .2f, .35f}};
}

// All of her hair, and her chin. What is done at the back of the head is seen from the side.
View ViewOfHair(const House& house, const Order& order) {
  constexpr std::string_view AtTheBack[] = {"bun",   "chignon", "ponytail", "fishtail", "waterfallbraid",
                                            "wings", "topknot", "puff",     "slickback"};
  const Vec3 toward = std::ranges::count(AtTheBack, order.cut) > 0 ? Vec3(.9f, .05f, .42f) : Vec3(.35f, .05f, 1);
  const Vec3 right = Cross({0, 1, 0}, toward).Normalized();
  float low = house.figure.EyeOf('L').middle.y - 1.4f, high = low, left = -1, most = 1;
  for (const Corner& corner : house.Worn(order.id).opaque.corners) {
    const float across = Dot(corner.position, right);
    low = std::min(low, corner.position.y), high = std::max(high, corner.position.y);
    left = std::min(left, across), most = std::max(most, across);
  }
  return {right * ((left + most) / 2) + Vec3(0, (low + high) / 2, 0), std::max(high - low, most - left) / 2 * 1.12f, toward};
}

Camera CameraFor(const View& view) {
  constexpr float Distance = 40;
  return {view.middle + view.toward.Normalized() * Distance, view.middle, 2 * std::atan(view.half / Distance) * 180 / Pi};
}

// Her picture ends in a circle, not at the edges of a tile.
constexpr float Round = .92f;  // of half its side

Picture Cameo(Picture picture) {
  const float middle = float(ThumbnailSize) / 2, radius = middle * Round;
  for (int y = 0; y < ThumbnailSize; ++y)
    for (int x = 0; x < ThumbnailSize; ++x) {
      std::uint8_t& alpha = picture.At(x, y)[3];
      const float inside = radius - std::hypot(float(x) + .5f - middle, float(y) + .5f - middle);
      alpha = std::uint8_t(float(alpha) * std::clamp(inside + .5f, 0.f, 1.f));
    }
  return picture;
}

Picture Portrait(const House& house, const Look& look, const View& view) {
  return Cameo(Draw(Sitter(house, look).Things(), CameraFor(view), ThumbnailSize, ThumbnailSize, Backdrop()));
}

// White cloth in full light would lose its folds, and itself on a pale tile.
Color ToneFor(const Order& order) {
  const Color main = order.mainColour;
  const float tone = 1 - .11f * SmoothStep(std::min({main.r, main.g, main.b}), .75f, .95f);
  return {tone, tone, tone, 1};
}

Picture Alone(const House& house, const Order& order, const Picture& cloth) {
  const Wearable& worn = house.Worn(order.id);
  std::vector<Matrix4> moves(house.rig.Bones().size());
  StandOnHeels(house, order, moves);
  std::vector<Shown> things = {Posed(worn.opaque, cloth, moves), Posed(worn.sheer, cloth, moves)};
  things.back().isSheer = true;
  for (Shown& thing : things) thing.colour = ToneFor(order);
  if (order.category == Gloves) TurnHands(things, house.figure.Joint("wrist.L"), order.Has("paw pads"));
  for (const auto axis : {&Vec3::x, &Vec3::y}) BringTogether(things, axis);
  return Draw(things, Filling(things, BestSideOf(order)), ThumbnailSize, ThumbnailSize, std::nullopt);
}

// Her head. The circle begins below it and grows until all that she has put up on it is inside.
View ViewOfHead(const House& house, const std::vector<int>& wears) {
  constexpr float Usual = 2.1f, Air = 1.03f;
  const Vec3 eyes = house.figure.EyeOf('L').middle * Vec3(0, 1, 1), toward{.2f, .04f, 1};
  const Vec3 right = Cross({0, 1, 0}, toward).Normalized(), lowest = eyes + Vec3(0, -.45f - Usual * Round);
  float radius = Usual * Round;
  for (const int id : wears) {
    const auto order = house.tables.orders.find(id);
    if (order == house.tables.orders.end() || order->second.category != Hair) continue;
    for (const Corner& corner : house.Worn(id).opaque.corners) {
      const float across = Dot(corner.position, right), up = corner.position.y - lowest.y;
      if (corner.position.y > eyes.y) radius = std::max(radius, (across * across + up * up) / (2 * up) * Air);
    }
  }
  return {lowest + Vec3(0, radius), radius / Round, toward};
}

// Cloth that is tied around a head needs one.
Picture Tied(const House& house, const Order& scarf) {
  constexpr int LongSleeves = 27;
  std::vector<int> wears = {scarf.id, LongSleeves};
  if (house.tables.CanWear(scarf, house.tables.orders.at(FittingRoomHair))) wears.push_back(FittingRoomHair);
  return Portrait(house, {wears}, ViewOfHair(house, scarf));
}

}  // namespace

Picture ThumbnailOf(const House& house, const Order& order) {
  if (order.category == Hair) return Portrait(house, {{order.id, Camisole, Shorts}}, ViewOfHair(house, order));
  if (IsHeadscarf(order)) return Tied(house, order);
  if (CanMake(order)) return Alone(house, order, house.Worn(order.id).picture);
  return Portrait(house, {{FittingRoomHair, Camisole, Shorts, order.id}},
                  IsTattoo(order) ? ViewOfTattoo(house, order) : ViewOf(house, order.category));
}

bool CanShow(const Order& order) { return CanMake(order) || IsPaint(order) || AreLashes(order) || order.json != 0; }

Picture InCalico(const House& house, const Order& order) {
  static const Fabric calico = MakeFabric("cotton", "plain", ColourOf("#D8C4AC"), ColourOf("#C2AB92"));
  return Alone(house, order, *calico.picture);
}

Picture ThumbnailOfPose(const House& house, int pose) {
  const Sitter sitter(house, {{FittingRoomHair, Camisole, Shorts}, pose, 511});
  return Draw(sitter.Things(), Filling(sitter.Things(), Vec3(.12f, .06f, 1).Normalized()), ThumbnailSize, ThumbnailSize, std::nullopt);
}

Picture ThumbnailOfExpression(const House& house, int expression) {
  return Portrait(house, {{FittingRoomHair, Camisole}, 0, expression}, ViewOf(house, Expressions));
}

Picture PortraitOf(const House& house, const Look& look) {
  return Portrait(house, {WithBasics(house, look.wears), look.pose, look.expression}, ViewOfHead(house, look.wears));
}
