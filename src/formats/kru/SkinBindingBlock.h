#pragma once
#include "formats/kru/BlockResource.h"
#include "formats/kru/StoredValues.h"

namespace Tovani::Kru {

// Which bones carry a mesh, and how both stood when the mesh was bound to them.
class SkinBindingBlock final : public BlockOf<SkinBindingBlock, TYPE_SKIN_BINDING> {
 public:
  Vec3 skinIniPos;
  Quaternion skinIniRot;
  Vec3 skinIniScale{1, 1, 1};
  Matrix4 skinIniMatrix;  // turns the other way than skinIniRot
  bool IsApplied = false;  // the meshes already stand where this brings them, so a new file must not do it again
  std::vector<std::string> boneNames;
  std::vector<Matrix4> bonePoses;

  void SetSkinIni(const Placement& place);
  void AddBone(std::string name, const Placement& pose);

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;

  std::vector<Placement> poses_;  // as they are stored
};

}  // namespace Tovani::Kru
