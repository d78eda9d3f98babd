#pragma once
#include "wardrobe/House.h"
#include "wardrobe/figure/Expression.h"
#include "wardrobe/packages/SkinPart.h"

// Movements move bones, not shapes. So the face has 24 bones that only change their places, and each point of it hangs on three of
// them and the skull, in such a way that all shapes of all expressions come out.
class FaceBones {
 public:
  explicit FaceBones(const House& house);

  const Rig& Skeleton() const { return rig_; }  // with the face's bones in the middle of what they carry
  const NeckCut& Cut() const { return cut_; }

  BoneWeight SkinWeight(int point) const;
  BoneWeight LashWeight(int point) const;  // by LashPlaces
  bool IsLively(int point) const { return lively_[std::size_t(point)]; }  // lids and lips

  std::vector<Vec3> MovesFor(const HumanData::Mix& shapes) const;  // of the bones

 private:
  using Row = std::array<float, Rig::FaceCount>;
  Rig::Shares SharesOf(std::size_t point) const;
  void PlaceBones(const std::vector<Vec3>& places);

  Rig rig_;
  const Skin& skin_;
  NeckCut cut_;
  std::size_t skinPoints_;
  std::vector<Row> weights_;  // of all points of skin and lashes
  std::vector<bool> lively_;
  struct Learned {
    std::string shape;
    float share = 1;
    std::vector<Vec3> moves;
  };
  std::vector<Learned> learned_;
};
