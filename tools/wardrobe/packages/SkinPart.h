#pragma once
#include "wardrobe/packages/ShapeFile.h"
#include "wardrobe/packages/Skin.h"

// A piece of her skin as a package holds it, with a share of its triangles. Where the picture changes from one side to another,
// points stand in it several times, once for each side.
struct SkinPart {
  struct Face {
    int quad = 0;  // of the skin
    int side = 0;
  };
  std::vector<Face> faces;
  int sides = 1;
  std::function<Vec2(int point, int side)> uv;
  std::function<BoneWeight(int point)> bones;
  std::vector<bool> keep;  // points that stay; none: only those at its rim
  float share = .25f;
};
struct SkinModel {
  Model model;
  std::vector<int> points;  // of the skin, for each corner
};
SkinModel MadeOf(const Skin& skin, const SkinPart& part);

// The cut around the neck: body and head have the same points there, and hang on bones that never part.
class NeckCut {
 public:
  explicit NeckCut(const Skin& skin);
  bool IsHead(int quad) const { return isHead_[std::size_t(quad)]; }
  float Distance(int point) const { return distances_[std::size_t(point)]; }  // from the cut

 private:
  std::vector<bool> isHead_;
  std::vector<float> distances_;
};

// Adds the rig's bones from one number up to another; what has no parent among them stands below the root, at `origin`. Returns them
// by their numbers. "scale": how much smaller the game shows them.
std::vector<ShapeFile::Node> AddSkeleton(ShapeFile& shape, const Rig& rig, int from, int to, Vec3 origin = {}, float scale = 1);
