#pragma once
#include "engine/scene/Object.h"

class Mesh;
class SkinnedMeshRenderer;

namespace Tovani::Ozu {

class OzuRootComponent;

// Stands beside a skinned mesh and finds the bones that it is bound to. They usually belong to another asset: a dress follows
// the bones of the body.
class SkinBindComponent : public Component {
 public:
  std::vector<std::string> boneNames;  // in the order of the mesh's bones
  std::vector<Matrix4> bonePoses;      // of each
  std::vector<Ref<Object>> bones;      // none where it isn't bound

  void ApplySkinBind(const std::vector<Ref<OzuRootComponent>>& boneSources);  // leaves bones alone that are bound already
  void ResetSkinBind();
  std::vector<int> GetUnappliedBones() const;
  void UpdateSkinMeshRenderer();
  void SetPose();  // turns the bones as they were when the mesh was bound

  // Tools for the mesh. Each works on the renderer's own mesh, or gives it a changed copy.
  bool DoBake = false;      // each frame: shows a smoothed copy of the mesh as it is posed
  bool Laplacian = false;   // the way of smoothing
  float SmoothingAngle = 90;
  int SubDivideLevel = 5;
  struct Fields : FieldList<&SkinBindComponent::boneNames, &SkinBindComponent::bonePoses, &SkinBindComponent::bones,
                            &SkinBindComponent::DoBake, &SkinBindComponent::Laplacian, &SkinBindComponent::SmoothingAngle,
                            &SkinBindComponent::SubDivideLevel> {};
  void MakeFatMesh() { MoveAlongNormals(0.005f); }
  void MakeThinMesh() { MoveAlongNormals(-0.005f); }
  void RecalNorms();
  void SmoothMesh();
  void RecalculateTangents();
  void OnLateFrame() override;

 private:
  std::shared_ptr<Mesh> SharedMesh() const;
  void MoveAlongNormals(float by);
  std::vector<Vec3> Smoothed(const Mesh& mesh) const;
};

}  // namespace Tovani::Ozu
