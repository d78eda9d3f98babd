#pragma once
#include "wardrobe/figure/HumanData.h"
#include "wardrobe/figure/Pose.h"
#include "wardrobe/geometry/Subdivision.h"

// She who wears it all: shaped, and standing so that clothes can be cut, with legs and arms closer than in the data.
class Figure {
 public:
  explicit Figure(const HumanData& data);

  const HumanData& Data() const { return data_; }
  const std::vector<Vec3>& Points() const { return points_; }  // of the data's mesh with its helpers, at rest
  std::vector<Vec3> Skin() const { return {points_.begin(), points_.begin() + HumanData::SkinPoints}; }
  const Subdivision& Rounder() const { return rounder_; }       // from the skin's points to the finer ones that are drawn

  Vec3 Joint(std::string_view source) const { return joints_.find(source)->second; }  // by the data's names: "spine01", "eye.L"
  struct Eye {
    Vec3 middle, radii;
  };
  Eye EyeOf(char side) const;  // 'L' or 'R'

  BoneMatrices Posed(const Pose& pose) const;
  Vec3 Joint(std::string_view source, const BoneMatrices& bones) const;

  struct Cylinder {
    Vec3 from, to;
    float width = 0, endWidth = 0;
  };
  std::vector<Cylinder> Legs(const BoneMatrices& bones) const;  // for hanging cloth to give way to
  std::vector<Cylinder> Arms(const BoneMatrices& bones) const;  // with what hangs from a hand

 private:
  Cylinder Heel(const std::string& side, const BoneMatrices& bones) const;
  Matrix4 SleeveMove(const Matrix4& forearm, const std::string& side) const;

  const HumanData& data_;
  std::vector<Vec3> points_;
  Subdivision rounder_;
  std::map<std::string, Vec3, std::less<>> joints_;
};
