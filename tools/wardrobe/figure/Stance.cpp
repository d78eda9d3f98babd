#include "wardrobe/figure/Stance.h"

#include "base/Format.h"
#include "base/Parse.h"

namespace {

template <class T>
const T& Known(const std::map<std::string_view, T>& values, std::string_view word) {
  const auto found = values.find(word);
  if (found == values.end()) throw std::runtime_error(Format("no pose knows \"{0}\"", word));
  return found->second;
}

// Those that deserve more than their words say.
const std::map<int, Stance>& Rehearsed() {
  static const std::map<int, Stance> stances = {
      {408, {{0, -4, 9}, {-1, 5, -14}, {1, -9, 6}, "down", "bag", {.42f, .05f, 8, 0}, {-.75f, .50f, -24, 10}}},
      {409, {{0, 7, -10}, {-1, -10, 15}, {0, 11, -8}, "hip", "down", {1.05f, .95f, 26, 10}, {-.40f, 0, -8, 0}, false}},
      {410, {{0, 5, -8.5f}, {-3, -6, 12}, {0, 8, -6}, "hip", "hip", {1.55f, .55f, 30, 0}, {-.45f, 0, -10, 0}, false}},
      {411, {{0, -34, 4.5f}, {-2, -14, -8}, {1, 52, 4}, "down", "hip", {.20f, 0, -26, 0}, {-.20f, -.95f, -46, 14}}},
      {415, {{1, -10, -6}, {-1, 18, 8}, {0, -6, -3}, "back", "front", {.12f, 1.55f, 6, -12}, {-.10f, -.35f, -4, 12}, false}},
      {416, {{0, 10, 9.5f}, {-2, -16, -13}, {0, 9, 2}, "down", "hip", {.12f, .75f, 4, 0}, {-.22f, -1.35f, -12, 30}}},
      {419, {{-3, 0, 4.5f}, {-7, 4, -8}, {-9, -10, 8}, "out", "out", {.30f, 0, 14, 0}, {-.05f, 1.05f, -18, 16}}},
      {510, {{0, -3, 6}, {-1, 4, -10}, {1, -7, 5}, "down", "down", {.43f, .05f, 8, 0}, {-.64f, .36f, -18, 5}}},
      {420, {{0, -12, 9}, {0, 6, -14}, {2, 12, 8}, "chin", "out", {.35f, 0, 6, 0}, {-.55f, .95f, -30, 8}}},
  };
  return stances;
}

struct Feet {
  Stance::Foot carrying, free;
  float height = 1;
};

const Feet& FeetOf(std::string_view legs) {
  static const std::map<std::string_view, Feet> feet = {
      {"together", {{.42f, 0, 8, 0}, {-.62f, .40f, -16, 5}}},       {"apart", {{.50f, 0, 10, 0}, {-1.40f, .50f, -28, 0}}},
      {"crossed", {{.26f, 0, 8, 0}, {.02f, 1.05f, -16, 16}}},       {"step", {{.12f, .80f, 4, 0}, {-.22f, -1.45f, -12, 32}}},
      {"bent", {{.70f, .20f, 14, 0}, {-.80f, -.10f, -18, 18}, .94f}}, {"lunge", {{.30f, 1.60f, 6, 0}, {-.35f, -2.10f, -16, 42}, .93f}}};
  return Known(feet, legs);
}

struct Trunk {
  Vec3 hips, chest;
};

const Trunk& TrunkOf(std::string_view torso) {
  static const std::map<std::string_view, Trunk> trunks = {{"straight", {{0, -4, 8.5f}, {-1, 5, -13}}},
                                                           {"turned", {{0, -24, 6}, {-2, -10, -10}}},
                                                           {"bent", {{6, -4, 6}, {14, 4, -9}}},
                                                           {"leaning", {{0, -5, 10}, {0, 4, -5}}},
                                                           {"arched", {{-3, -3, 6}, {-9, 4, -10}}}};
  return Known(trunks, torso);
}

Vec3 HeadOf(std::string_view head) {
  static const std::map<std::string_view, Vec3> turns = {{"front", {0, -6, 4}}, {"turned", {0, 26, 4}}, {"tilted", {2, -8, 11}},
                                                         {"up", {-12, -6, 5}},  {"down", {13, -5, 4}}};
  return Known(turns, head);
}

Stance::Foot Mirrored(Stance::Foot foot) { return {-foot.x, foot.z, -foot.turn, foot.heel}; }
Vec3 Mirrored(Vec3 turn) { return {turn.x, -turn.y, -turn.z}; }

}  // namespace

Stance StanceOf(const Words& row) {
  const auto rehearsed = Rehearsed().find(ParseInt(row.at("product_id")).value_or(0));
  if (rehearsed != Rehearsed().end()) return rehearsed->second;
  const auto& [hips, chest] = TrunkOf(row.at("torso"));
  const auto& [carrying, free, height] = FeetOf(row.at("legs"));
  const float tilt = row.at("weight") == "both" ? .35f : 1;  // hips tilt toward the leg that is at ease
  const std::string &left = row.at("left_arm"), &right = row.at("right_arm");
  const bool areBothAcross = left == right && (left == "crossed" || left == "shoulder");  // one lies on the other
  const float bowed = std::max(0.f, hips.x + chest.x);  // her face can be seen, however deep she bows
  Stance stance{{hips.x, hips.y, hips.z * tilt}, {chest.x, chest.y, chest.z * tilt}, HeadOf(row.at("head")) - Vec3(bowed * .9f, 0, 0),
                left, areBothAcross ? right + " below" : right, carrying, free, row.at("weight") != "right", height};
  if (stance.isOnLeft) return stance;
  for (Vec3* turn : {&stance.hips, &stance.chest, &stance.head}) *turn = Mirrored(*turn);
  stance.leftFoot = Mirrored(free);
  stance.rightFoot = Mirrored(carrying);
  return stance;
}

const HandPlace& HandPlaceOf(const std::string& name) {
  static const std::map<std::string_view, HandPlace> places = {
      {"down", {"root", {2.70f, 1.76f, .50f}, {.35f, 0, -1}, {.06f, -1, .12f}, {-.95f, -.05f, -.35f}, "soft"}},
      {"back", {"root", {2.25f, 1.92f, -.72f}, {.45f, 0, -1}, {-.05f, -1, -.30f}, {-1, 0, -.15f}, "soft"}},
      {"front", {"root", {1.95f, 2.02f, 1.50f}, {.55f, 0, -1}, {-.10f, -1, .55f}, {-1, 0, -.35f}, "soft"}},
      {"hip", {"spine05", {2.15f, 3.06f, .68f}, {1, .05f, -.62f}, {-.16f, -.80f, .56f}, {-.88f, -.08f, -.42f}, "flat"}},
      {"pocket", {"spine05", {1.84f, 2.15f, .45f}, {.8f, 0, -.8f}, {-.25f, -1, .25f}, {-1, -.1f, -.35f}, "soft"}},
      {"chin", {"head", {.80f, 6.95f, 2.05f}, {.35f, -1, .35f}, {-.22f, .95f, -.22f}, {-.45f, -.1f, -.85f}, "point"}},
      {"ear", {"head", {1.42f, 8.62f, .95f}, {1, -.7f, .2f}, {-.25f, .9f, -.25f}, {-1, 0, -.25f}, "soft"}},
      {"hat", {"head", {1.45f, 9.55f, .95f}, {1, -.3f, .25f}, {-.6f, .75f, .1f}, {-.6f, -.5f, -.5f}, "soft"}},
      {"out", {"spine01", {3.75f, 2.75f, 1.25f}, {.3f, -.6f, -1}, {.75f, -.50f, .40f}, {-.35f, -.8f, .1f}, "dance"}},
      {"skirt", {"spine05", {2.55f, 1.75f, .55f}, {.8f, 0, -1}, {.15f, -1, .20f}, {-1, 0, -.2f}, "pinch"}},
      {"crossed", {"spine02", {-.62f, 4.78f, 1.90f}, {1, -.7f, .1f}, {-1, .22f, -.15f}, {0, -.25f, -1}, "flat"}},
      {"crossed below", {"spine02", {-.62f, 4.46f, 1.66f}, {1, -.7f, .1f}, {-1, .22f, -.15f}, {0, -.25f, -1}, "flat"}},
      {"up", {"spine01", {1.75f, 11.2f, .55f}, {1, 0, .1f}, {-.45f, .9f, 0}, {-.5f, -.4f, .6f}, "dance"}},
      {"behind", {"spine05", {.55f, 2.55f, -1.45f}, {1, 0, -.3f}, {-.9f, -.35f, 0}, {0, 0, -1}, "soft"}},
      {"thigh", {"upperleg01", {1.45f, .75f, 1.05f}, {1, 0, -.5f}, {-.2f, -1, .25f}, {-.4f, 0, -1}, "flat"}},
      {"bag", {"root", {2.42f, 2.10f, .70f}, {.5f, 0, -1}, {-.10f, -1, .25f}, {-1, 0, -.2f}, "pinch"}},
      {"book", {"spine01", {.95f, 4.15f, 2.45f}, {.7f, -1, -.2f}, {-.75f, .35f, .20f}, {0, .8f, -.6f}, "flat"}},
      {"mouth", {"head", {.95f, 7.15f, 1.95f}, {.5f, -1, .3f}, {-.30f, .95f, -.15f}, {-.8f, 0, -.5f}, "flat"}},
      {"head", {"head", {1.62f, 8.75f, 1.05f}, {1, -.6f, .3f}, {-.35f, .85f, -.30f}, {-1, -.1f, -.2f}, "soft"}},
      {"shoulder below", {"spine01", {-.80f, 6.25f, 1.38f}, {.5f, -1, .75f}, {-.8f, .5f, -.3f}, {0, -.2f, -1}, "flat"}},
      {"shoulder", {"spine01", {-.80f, 6.40f, 1.62f}, {.5f, -1, 1.1f}, {-.8f, .5f, -.3f}, {0, -.2f, -1}, "flat"}},
  };
  return Known(places, name);
}

const Fingers& FingersOf(std::string_view curl) {
  static const std::map<std::string_view, Fingers> fingers = {
      {"soft", {{{8, 12, 8}, {10, 14, 9}, {12, 16, 10}, {14, 18, 10}, {36, 8}}}},
      {"flat", {{{4, 6, 4}, {6, 8, 4}, {8, 10, 5}, {10, 12, 6}, {26, 4}}}},
      {"point", {{{12, 22, 12}, {34, 44, 22}, {44, 52, 26}, {48, 54, 28}, {6, 14}}}},
      {"dance", {{{-4, 6, 4}, {12, 14, 8}, {18, 16, 8}, {4, 10, 6}, {10, 6}}}},
      {"pinch", {{{30, 36, 16}, {34, 40, 20}, {38, 44, 22}, {40, 44, 22}, {16, 18}}}}};
  return Known(fingers, curl);
}
