#include "base/Format.h"
#include "wardrobe/cloth/Solids.h"
#include "wardrobe/garments/Trinkets.h"
#include "wardrobe/pictures/PictureTask.h"
#include "wardrobe/pictures/Treasure.h"

// Boxes with a lid, where gems gather: they lie open, the lid leans back.

namespace {

struct Box {
  std::string_view name;
  Shape outline;  // as seen from above
  float high, lid;
  bool isHinged;  // otherwise the lid stands behind it
  Fabric cloth, lining;
  void (*trim)(Garment& all, const Box& box);
};

const Fabric& Gold() {
  static const Fabric gold = Plain("metal", ColourOf("#D0A54B"));
  return gold;
}

float DepthOf(const Shape& outline) {
  return std::ranges::max(outline, {}, &Vec2::y).y;
}

// ---- what makes each of them itself
void AddSpool(Garment& all, Vec3 foot, const char* colour) {
  const Fabric wood = Plain("straw", ColourOf("#E2C79C"));
  const auto rim = [&](float low) {
    return Placed(Stacked(Circle(.26f), {{low, {.001f, .001f}}, {low}, {low + .07f}, {low + .07f, {.001f, .001f}}}), foot);
  };
  all.Add(rim(0), wood).Add(rim(.6f), wood);
  all.Add(Placed(Stacked(Circle(.21f), {{.07f}, {.33f, {1.06f, 1.06f}}, {.6f}}), foot), Plain("satin", ColourOf(colour)));
}
void AddClasp(Garment& all, const Box& box) {
  all.Add(Placed(Solid(RoundedBox({}, {.4f, .34f}, .07f), {.08f, .02f}), {0, box.high - .14f, DepthOf(box.outline) + .03f}), Gold());
}
void TrimSewingBox(Garment& all, const Box& box) {
  AddClasp(all, box);
  AddSpool(all, {-1.2f, .15f, -.55f}, "#C7375F");
  AddSpool(all, {-.6f, .15f, -.62f}, "#2E7366");
  AddSpool(all, {1.15f, .15f, -.5f}, "#C9A063");
}
void TrimHatBox(Garment& all, const Box& box) {
  const Fabric ribbon = Plain("satin", ColourOf("#C7375F"));
  all.Add(Stacked(box.outline, {{.5f, {1, 1}, .01f}, {.52f, {1, 1}, -.06f}, {.93f, {1, 1}, -.06f}, {.95f, {1, 1}, .01f}}), ribbon);
  all.Add(Bow({{0, .74f, DepthOf(box.outline) + .06f}, {0, 0, 1}, {}}, .62f, .6f), ribbon);
}
void TrimTrunk(Garment& all, const Box& box) {
  AddClasp(all, box);
  const Fabric strap = Plain("leather", ColourOf("#4E2C1A"));
  const float front = DepthOf(box.outline);
  for (const float side : {-1.f, 1.f}) {
    all.Add(Placed(Solid(RoundedBox({}, {.34f, box.high}, .04f), {.06f, .02f}), {side * 1.05f, box.high / 2, front + .02f}), strap);
    all.Add(Placed(Solid(RoundedBox({}, {.44f, .34f}, .05f), {.06f, .02f}), {side * 1.05f, box.high * .62f, front + .06f}), Gold());
    for (const float up : {.22f, box.high - .22f})
      all.Add(Placed(Solid(RoundedBox({}, {.44f, .44f}, .1f), {.06f, .02f}), {side * 1.62f, up, front + .01f}), Gold());
  }
}
void TrimVault(Garment& all, const Box& box) {
  const float front = DepthOf(box.outline), middle = box.high * .5f;
  const Fabric steel = Plain("metal", ColourOf("#E4E8EE")), mark = Plain("satin", ColourOf("#C7375F"));
  all.Add(Placed(Solid(Circle(.5f, 40), {.12f, .03f}), {0, middle, front + .04f}), Gold());
  all.Add(Placed(Solid(Circle(.3f, 30), {.2f, .04f}), {0, middle, front + .1f}), steel);
  all.Add(Placed(Solid(RoundedBox({}, {.07f, .2f}, .02f), {.04f, .01f}), {0, middle + .16f, front + .2f}), mark);
  for (const float side : {-1.f, 1.f})
    for (const float up : {.2f, middle, box.high - .2f}) all.Add(Placed(Ball(.08f), {side * 1.45f, up, front}), steel);
}

const std::vector<Box>& Boxes() {
  static const Shape oblong = RoundedBox({}, {3.4f, 2.3f}, .12f), wide = RoundedBox({}, {3.7f, 2.2f}, .1f);
  static const Shape square = RoundedBox({}, {3.3f, 2.4f}, .25f), round = Circle(1.7f, 60);
  static const Fabric dotted = MakeFabric("cotton", "dots", ColourOf("#E9A9B4"), ColourOf("#FBF1EC"));
  static const Fabric striped = MakeFabric("cotton", "upright stripes", ColourOf("#A9CDBF"), ColourOf("#FBF7EC"));
  static const std::vector<Box> boxes = {
      {"sewing_box", oblong, 1.35f, .2f, true, dotted, Plain("cotton", ColourOf("#E8CFC4")), TrimSewingBox},
      {"hat_box", round, 1.5f, .45f, false, striped, Plain("cotton", ColourOf("#EBDCC8")), TrimHatBox},
      {"steamer_trunk", wide, 1.7f, .6f, true, Plain("leather", ColourOf("#9A6238")), Plain("cotton", ColourOf("#E6D2AE")), TrimTrunk},
      {"house_vault", square, 1.6f, .3f, true, Plain("metal", ColourOf("#7F8FB0")), Plain("velvet", ColourOf("#5B3F86")), TrimVault},
      {"jewel_case", oblong, 1.2f, .35f, true, Plain("velvet", ColourOf("#3A6A62")), Plain("satin", ColourOf("#E2C4BC")), AddClasp}};
  return boxes;
}

// ---- a tray with walls, and another one upside down on top of it
constexpr float Thick = .1f;

void AddTray(Garment& all, const Box& box, float high, const std::function<Surface(Surface)>& placed) {
  constexpr Vec2 Point(.001f, .001f);
  constexpr float Rim = .03f;
  constexpr Vec2 Whole(1, 1);
  Surface outside = Stacked(box.outline, {{0, Point}, {0, Whole, Rim}, {Rim}, {high - Rim}, {high, Whole, Rim}, {high, Whole, Thick}});
  Surface inside = Stacked(box.outline, {{high, Whole, Thick}, {Thick + Rim, Whole, Thick}, {Thick, Whole, Thick + Rim}, {Thick, Point}});
  inside.FaceAlong([=](const ::Point& point) { return Vec3(0, high, 0) - point.position; });
  all.Add(placed(std::move(outside)), box.cloth).Add(placed(std::move(inside)), box.lining);
}

Garment Made(const Box& box, int gems, bool isShut) {
  const float leans = isShut ? 0 : box.isHinged ? 112 : 80;
  Garment all;
  AddTray(all, box, box.high, [](Surface tray) { return tray; });
  const float back = -DepthOf(box.outline);
  const Vec3 edge = box.isHinged ? Vec3(0, box.high, back) : Vec3(0, 0, back - .8f);
  const Quaternion over = Quaternion::FromAxis({1, 0, 0}, 180), open = Quaternion::FromAxis({1, 0, 0}, -leans);
  AddTray(all, box, box.lid, [&](Surface tray) { return Placed(Placed(std::move(tray), {0, box.lid, -back}, over), edge, open); });
  box.trim(all, box);
  std::minstd_rand dice{7};
  const float full = float(gems) / 46;
  if (!isShut) AddGems(all, gems, {0, box.high * .8f * full, 0}, {1.3f, .75f * full, .75f}, dice);
  return all;
}

// Each stash is one of the boxes, under the names that its row gives.
void AddBoxes(Worklist& list, const Tables& tables) {
  constexpr int Size = 860, Half = 26, Full = 46;
  const auto add = [&](const std::string& name, const Box& box, int gems, bool isShut = false) {
    const auto draw = [&box, gems, isShut](const House& house) {
      return PictureOf(house, Made(box, gems, isShut), {.2f, .62f, 1}, Size, Size);
    };
    list.push_back(Later(PictureTask("Events/" + name, Format("{0} {1} {2}", box.name, gems, isShut), draw)));
  };
  const std::vector<Box>& boxes = Boxes();
  for (const auto& [id, row] : tables.Read("StylishStash")) {
    const Box& box = boxes[std::size_t(id - 1) % (boxes.size() - 1)];
    add(row.at("StashEmptyImageName"), box, 0), add(row.at("StashHalfImageName"), box, Half), add(row.at("StashFullImageName"), box, Full);
  }
  add("jewel_case_shut", boxes.back(), 0, true), add("jewel_case_open", boxes.back(), Half);
}

const Adds boxes(AddBoxes);

}  // namespace
