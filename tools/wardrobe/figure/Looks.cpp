#include "wardrobe/figure/Looks.h"

#include <algorithm>

const HumanData::Mix& HerShape() {
  static const HumanData::Mix shape = {
      {"macrodetails/caucasian-female-young", 0.55f},
      {"macrodetails/asian-female-young", 0.25f},
      {"macrodetails/african-female-young", 0.20f},
      {"macrodetails/universal-female-young-averagemuscle-minweight", 0.62f},
      {"macrodetails/universal-female-young-averagemuscle-averageweight", 0.38f},
      {"macrodetails/proportions/female-young-averagemuscle-minweight-idealproportions", 0.8f},
      {"macrodetails/height/female-young-averagemuscle-minweight-maxheight", 0.35f},
      {"legs/legs-lowerlegheight-incr", 0.35f}, {"legs/legs-upperlegheight-incr", 0.35f},
      {"neck/neck-scale-vert-more", 0.1f}, {"neck/neck-scale-horiz-less", 0.7f},
      {"measure/measure-waist-decrease", 0.35f}, {"measure/measure-shoulder-decrease", 0.55f},
      {"torso/torso-scale-horiz-decr", 0.25f}, {"torso/torso-vshape-less", 0.5f},
      {"armslegs/l-upperarm-skinny", 0.5f}, {"armslegs/l-lowerarm-skinny", 0.3f},
      {"armslegs/l-upperarm-shoulder-muscle-decr", 0.6f}, {"armslegs/l-upperarm-scale-horiz-decr", 0.25f},
      {"armslegs/l-hand-fingers-distance-decr", 0.7f}, {"armslegs/l-hand-fingers-diameter-decr", 0.3f},
      {"armslegs/l-hand-fingers-length-incr", 0.25f}, {"head/head-oval", 0.3f}, {"head/head-scale-horiz-more", 0.10f},
      {"head/head-scale-depth-more", 0.15f}, {"head/head-age-less", 0.35f}, {"forehead/forehead-scale-vert-less", 0.2f},
      {"forehead/forehead-nubian-more", 0.25f}, {"eyebrows/eyebrows-trans-depth-less", 0.3f}, {"eyes/l-eye-size-big", 0.8f},
      {"eyes/l-eye-height2-max", 0.25f}, {"eyes/l-eye-height3-max", 0.4f}, {"eyes/l-eye-corner2-up", 0.9f},
      {"eyes/l-eye-corner1-down", 0.15f}, {"eyes/l-eye-move-down", 0.25f}, {"eyes/l-eye-bag-min", 1.0f},
      {"eyes/l-eye-eyefold-convex", 0.2f}, {"nose/nose-scale-horiz-decr", 0.7f}, {"nose/nose-scale-vert-decr", 0.5f},
      {"nose/nose-scale-depth-decr", 0.25f}, {"nose/nose-width2-min", 0.3f}, {"nose/nose-point-up", 0.45f},
      {"nose/nose-point-width-less", 0.4f}, {"nose/nose-curve-concave", 0.35f}, {"nose/nose-nostril-width-min", 0.4f},
      {"nose/nose-volume-point", 0.2f}, {"mouth/mouth-scale-horiz-decr", 0.10f}, {"mouth/mouth-upperlip-volume-inflate", 0.2f},
      {"mouth/mouth-lowerlip-volume-inflate", 0.25f}, {"mouth/mouth-angles-up", 0.45f}, {"mouth/mouth-cupidsbow-incr", 0.2f},
      {"mouth/mouth-trans-up", 0.15f}, {"mouth/mouth-dimples-in", 0.3f}, {"chin/chin-width-min", 0.6f}, {"chin/chin-height-min", 0.35f},
      {"chin/chin-triangle", 0.35f}, {"chin/chin-bones-in", 0.4f}, {"chin/chin-jaw-drop-less", 0.3f}, {"chin/chin-prominent-more", 0.25f},
      {"cheek/l-cheek-volume-inflate", 0.35f}, {"cheek/l-cheek-bones-out", 0.1f}, {"cheek/l-cheek-trans-vert-up", 0.3f},
      {"cheek/l-cheek-inner-inflate", 0.15f},
      // a hint of a smile, in the eyes too
      {"expression/units/caucasian/mouth-corner-puller", 0.32f}, {"expression/units/caucasian/eye-left-slit", 0.2f},
      {"expression/units/caucasian/eye-right-slit", 0.2f},
  };
  return shape;
}

namespace {

Vec3 MiddleOf(const std::vector<Vec3>& points, const std::vector<int>& some) {
  Vec3 low = points[std::size_t(some[0])], high = low;
  for (const int i : some) {
    const Vec3 p = points[std::size_t(i)];
    low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
  }
  return (low + high) / 2;
}

// Small ears that lie close.
Vec3 EarMove(Vec3 old, float eyeHeight) {
  const float low = eyeHeight - old.y, wide = std::abs(old.x), skull = .80f - .08f * SmoothStep(low, .1f, .5f);
  const float share = SmoothStep(wide, skull, skull + .06f) * SmoothStep(.78f - old.z, 0, .2f) * SmoothStep(low, -.55f, -.35f);
  return Vec3(std::copysign(wide - skull, old.x) * -.45f, (low - .18f) * .08f, (.45f - old.z) * .08f) * share;
}

constexpr float Eyes = .42f, Jaw = .09f, Brow = .12f, Chin = .05f, Size = .08f;  // shares by which they change

}  // namespace

std::vector<Vec3> Charmed(const HumanData& data, const std::vector<Vec3>& points) {
  const Vec3 eyes[] = {MiddleOf(points, PointsOf(data.parts.at("helper-l-eye"))),
                       MiddleOf(points, PointsOf(data.parts.at("helper-r-eye")))};
  const float eyeHeight = (eyes[0].y + eyes[1].y) / 2, headHeight = data.Joint(points, "head").y;
  std::vector<Vec3> result;
  for (const Vec3 old : points) {
    Vec3 p = old;
    const float head = std::clamp((old.y - headHeight + .9f) / .6f, 0.f, 1.f);
    for (const Vec3 eye : eyes) {  // larger eyes: everything around one grows sideways and upward, never in depth
      const Vec3 d = old - eye;
      const float far = Vec3(d.x / 1.10f, d.y, d.z / 2.5f).Length();
      p += Vec3(d.x, d.y, 0) * (Eyes * std::exp(-Square(far / .36f)));
    }
    if (std::abs(old.x) < 1.3f) p += EarMove(old, eyeHeight) * head;
    p.x *= 1 - Jaw * SmoothStep(eyeHeight - .05f - old.y, 0, .75f) * head;
    p.y += Chin * std::clamp(eyeHeight - .35f - old.y, 0.f, .80f) * head;  // a shorter way from nose to chin
    p.y -= Brow * std::max(0.f, old.y - eyeHeight - .18f);                  // a lower forehead
    result.push_back(p);
  }
  const Vec3 neck = data.Joint(points, "neck03");  // a slightly larger head
  for (std::size_t i = 0; i < result.size(); ++i) result[i] += (result[i] - neck) * (Size * SmoothStep(points[i].y - neck.y, -.25f, .65f));
  return result;
}
