#pragma once
#include "wardrobe/cloth/Solids.h"

// What hats are made on. They are turned around an upright axis, with the skull's half width as the unit; it is widest at a height
// of 0 and ends at .62.
class HatBlock {
 public:
  HatBlock(const DressForm& form, const Order& order);

 protected:
  static constexpr float Room = .19f;  // for hair
  using Profile = std::vector<Vec2>;

  static Weights Head() { return OnlyBone("Bip01 Head"); }

  // ---- from the hat's own space onto her head
  Vec3 OnHead(Vec3 p) const { return centre_ + turn_ * Vec3(p.x * radii_.x, p.y > 0 ? p.y * high_ : p.y, p.z * radii_.y); }
  Vec3 At(float angle, float height, float out = 1) const { return OnHead({std::sin(angle) * out, height, std::cos(angle) * out}); }
  Ground::Spot Spot(float angle, float height, float out = 1) const;
  void Tilt(Vec3 degrees) { turn_ = TurnOf(degrees); }
  Surface Turned(const Profile& profile, const std::function<Vec3(Vec3)>& bend = {}) const;
  Surface Peak(float reach, float drop) const;  // in front, over her eyes
  Path Around(float height, float out, float from = -Pi, float to = Pi, int count = 48) const;

  void Add(Surface surface, const Fabric& fabric) { hat_.Add(std::move(surface), fabric); }
  void Pin(const Ground::Spot& spot, Surface thing, const Fabric& fabric, Vec3 place = {});
  void Wire(const Path& path, float radius, const Fabric& fabric, bool isClosed = false);
  // What lies below the hat, from this height on, so much lower below a brim behind, and so far around its middle.
  void HideHair(float above, float behind = 0, float within = 9);

  const DressForm& form_;
  const Order& order_;
  const Fabric main_, second_;
  Vec3 centre_;     // of the skull, where it is widest
  Vec2 radii_;      // there, to the side and to the front
  float high_ = 1;  // what heights above that are multiplied with
  Quaternion turn_;
  Garment hat_;
};

// Cloth that is folded and tied around the head.
bool IsHeadscarf(const Order& order);
Garment MakeHeadscarf(const DressForm& form, const Order& order);

// What is pinned to her hair, or hides her face: veils, tiaras, masks.
bool IsHeadpiece(const Order& order);
Garment MakeHeadpiece(const DressForm& form, const Order& order);

// What nobody would wear to keep warm.
bool IsHeaddress(const Order& order);
Garment MakeHeaddress(const DressForm& form, const Order& order);
