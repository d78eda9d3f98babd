#pragma once
#include "engine/data/Mesh.h"
#include "wardrobe/cloth/DressForm.h"
#include "wardrobe/geometry/LeastSquares.h"

struct Piece;

// The skeleton of the packages: 242 bones of the body, the first of them those of figure/Bones.h, and 32 of the head. Besides
// limbs it has bones for what hangs: skirts of three widths, which each pose moves out of the legs' way, and a bag.
class Rig {
 public:
  explicit Rig(const DressForm& form);

  struct Bone {
    std::string name;
    int parent = -1;  // -1: the package's root
    Vec3 place;       // in decimetres
  };
  static constexpr int BodyCount = 242, FaceCount = 24;
  const std::vector<Bone>& Bones() const { return bones_; }
  int Number(std::string_view name) const;
  void Place(int bone, Vec3 at) { bones_[std::size_t(bone)].place = at; }  // face bones stand where their weights say

  // The four bones that carry each point of a piece of clothing.
  // "skirt": what the surface hangs with; none for what follows the body.
  std::vector<BoneWeight> Carriers(const Surface& surface, const Surface* skirt) const;
  // The same for skin, which may keep `Bip01 Head`.
  using Shares = std::vector<std::pair<int, float>>;
  Shares SharesOf(Vec3 place, const Weights& weights) const;
  static BoneWeight Strongest(Shares shares);

  // What moves each bone of the body from its rest place in a pose. "holds": the hand with the bag, 'L' or 'R'.
  std::vector<Matrix4> Moves(const Pose& pose, char holds = 'L') const;
  std::vector<Matrix4> LimbMoves(const Pose& pose, char holds = 'L') const;  // the first of them, without the skirts that take long

 private:
  struct Skirt {  // a garment that shows where such cloth goes
    Surface cloth;
    std::vector<std::size_t> low;   // its points that the skirt bones carry
    std::optional<Neighbours> neighbours;
    std::optional<LeastSquares> solver;
    int firstBone = 0;
    float Width(float y) const;
    std::vector<float> widths;
  };

  void Add(std::string name, std::string_view parent, Vec3 place);
  void AddSkirt(char kind, std::string_view cut, float top);
  Shares SkirtShares(Vec3 place) const;
  const Skirt& SkirtLike(const Surface& surface) const;
  float RadiusOf(Vec3 p) const { return std::hypot(p.x, p.z - form_.Centre(p.y)); }
  float Bent(Vec3 place) const;
  Vec3 BagPlace(const BoneMatrices& body, char side) const;

  const DressForm& form_;
  std::vector<Bone> bones_;
  std::vector<Skirt> skirts_;
};
