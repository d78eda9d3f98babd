#pragma once
#include <optional>

#include "wardrobe/cloth/Mould.h"
#include "wardrobe/figure/Figure.h"
#include "wardrobe/geometry/Neighbours.h"

// Her body as a tailor sees it: heights and lengths, the smooth suit that fitted clothes are cut from, and how wide taut cloth
// lies around her. It never changes, so that all products can be made at the same time.
class DressForm {
 public:
  explicit DressForm(const Figure& figure);

  const Figure& Wearer() const { return figure_; }

  // Joints of her left side.
  Vec3 shoulder, elbow, wrist, hip, knee, ankle;
  // Heights.
  float floor = 0, neck = 0, bust = 0, waist = 0, crotch = 0;
  float HemHeight(std::string_view length) const;  // of the garment table's lengths: "crop", "mini", "floor"

  // ---- places on her body
  float Armhole(Vec3 p) const;  // positive on the arm, negative on the trunk
  float OnArm(Vec3 p) const;    // likewise, all of her hand included: thumbs reach inward
  struct ArmPlace {
    float length = 0;  // from the shoulder along the arm
    Vec3 axis;         // the nearest point inside the arm
  };
  ArmPlace AlongArm(Vec3 p) const;
  float ArmLength() const { return (elbow - shoulder).Length() + (wrist - elbow).Length(); }
  Vec3 LegAxis(float y) const;  // of the left leg
  float Centre(float y) const;  // the z around which trunk and skirts are round
  float AngleOf(Vec3 p) const { return std::atan2(p.x, p.z - Centre(p.y)); }
  float Front(Vec3 p) const { return SmoothStep(p.z - Centre(p.y), -.30f, .15f); }  // 1 in front, 0 behind

  // ---- the suit
  const Surface& Suit() const { return suit_; }  // skin and position are equal
  const std::vector<Vec3>& SuitNormals() const { return suitNormals_; }
  const Neighbours& SuitNeighbours() const { return *suitNeighbours_; }
  Mould::Laid OnBody(Vec3 place, float lift) const { return body_->Lay(place, lift); }
  Weights WeightsNear(Vec3 place, int count = 3) const { return body_->WeightsNear(place, count); }

  // ---- her skin, which the suit stands off a little
  Mould::Laid OnSkin(Vec3 place, float lift) const { return skin_->Lay(place, lift); }
  Weights SkinWeightsNear(Vec3 place) const { return skin_->WeightsNear(place); }
  Vec3 OnFoot(Vec3 place, float lift) const;  // the same, and a little farther off at her instep, which bends

  // ---- taut cloth around trunk and legs
  // How far from the axis it lies. "slope": how much narrower it may get for each dm that it falls from `top`; "rise": and for each
  // dm above the hips.
  float Radius(float angle, float y, float ease) const { return ease + At(hull_, angle, y); }
  using Hull = std::vector<std::array<float, 96>>;
  Hull Hanging(float ease, float slope, std::optional<float> top = {}, std::optional<float> rise = {}) const;
  float At(const Hull& hull, float angle, float y) const;
  Weights WeightsAround(float angle, float y) const;  // of cloth that spans both legs

 private:
  void Measure();
  void MakeSuit();
  void MakeSkin();
  void MakeHull();
  void MakeColumn();

  const Figure& figure_;
  Surface suit_;
  std::vector<Vec3> suitNormals_;
  std::optional<Neighbours> suitNeighbours_;
  std::optional<Mould> body_, skin_;
  std::optional<Nearest> column_;
  std::vector<Weights> columnWeights_;
  Hull hull_;
};

