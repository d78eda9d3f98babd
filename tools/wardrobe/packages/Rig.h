#pragma once
#include "engine/data/Mesh.h"
#include "wardrobe/cloth/DressForm.h"
#include "wardrobe/geometry/LeastSquares.h"

struct Piece;

// The skeleton of the packages: 280 bones of the body, the first of them those of figure/Bones.h, and 32 of the head. Besides
// limbs it has bones for what hangs: wide sleeves, a bag, and skirts of three widths, which each pose moves out of the way of legs
// and arms.
class Rig {
 public:
  explicit Rig(const DressForm& form);

  struct Bone {
    std::string name;
    int parent = -1;  // -1: the package's root
    Vec3 place;       // in decimetres
  };
  static constexpr int BodyCount = 280, FaceCount = 24;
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
  struct Skirt {  // two garments that show where such cloth goes: one as close to her as it gets, the other as wide as most
    Surface close, usual;
    std::vector<std::size_t> low;   // their points that the skirt bones carry
    std::optional<Neighbours> neighbours;
    std::optional<LeastSquares> solver;
    int firstBone = 0;
    float Width(float y) const;
    std::vector<float> widths;  // in the middle between the two
  };
  struct Fall {  // of a skirt's two garments in a pose, point by point
    std::vector<Vec3> close, usual;
    std::vector<float> widths;  // what is left of the way from one to the other
  };

  void Add(std::string name, std::string_view parent, Vec3 place);
  void AddSkirt(char kind, float top, std::string_view close, std::string_view usual);
  Fall FallOf(const Skirt& skirt, const BoneMatrices& body) const;
  std::vector<Vec3> Outside(const Skirt& skirt, const std::vector<Vec3>& ways) const;
  float SwingBelow(const Skirt& skirt, Vec3 rest, Vec3 out, const Matrix4& back, const std::vector<Matrix4>& moves) const;
  void MoveSkirt(const Skirt& skirt, const BoneMatrices& body, std::vector<Matrix4>& moves) const;
  Shares SkirtShares(Vec3 place) const;
  const Skirt& SkirtLike(const Surface& surface) const;
  float RadiusOf(Vec3 p) const { return std::hypot(p.x, p.z - form_.Centre(p.y)); }
  float Bent(Vec3 place) const;
  Vec3 SkinBelow(Vec3 place) const;
  Matrix4 BagMove(const BoneMatrices& body, char side) const;

  const DressForm& form_;
  std::vector<Bone> bones_;
  std::vector<Skirt> skirts_;
};
