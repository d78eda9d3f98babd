#include "avatar/components/SkinBindComponent.h"

#include "avatar/components/OzuRootComponent.h"
#include "base/Log.h"
#include "formats/ozu/MeshHelper.h"

namespace Tovani::Ozu {

void SkinBindComponent::ApplySkinBind(const std::vector<Ref<OzuRootComponent>>& boneSources) {
  bool changed = bones.size() != boneNames.size();
  if (changed) bones.assign(boneNames.size(), {});
  for (std::size_t i = 0; i < bones.size(); ++i) {
    if (bones[i]) continue;
    for (const auto& source : boneSources)
      if (const auto* bone = source ? source->Bones.Find(boneNames[i]) : nullptr) {
        bones[i] = *bone;
        changed = true;
      }
  }
  if (changed) UpdateSkinMeshRenderer();
}

void SkinBindComponent::ResetSkinBind() {
  bones.assign(boneNames.size(), {});
  UpdateSkinMeshRenderer();
}

std::vector<int> SkinBindComponent::GetUnappliedBones() const {
  std::vector<int> missing;
  for (std::size_t i = 0; i < bones.size(); ++i)
    if (!bones[i]) missing.push_back(int(i));
  return missing;
}

void SkinBindComponent::UpdateSkinMeshRenderer() {
  if (const auto renderer = Get<SkinnedMeshRenderer>()) renderer->Bones = bones;
  else LogError("Unable to apply: Cannot find the skinned mesh renderer!!!!");
}

void SkinBindComponent::SetPose() {
  if (!Get<SkinnedMeshRenderer>()) return;
  for (std::size_t i = 0; i < std::min(bones.size(), bonePoses.size()); ++i) {
    if (!bones[i]) continue;
    const Object* parent = bones[i]->Parent();
    const Matrix4 place = (parent ? parent->WorldToLocal() : Matrix4()) * bonePoses[i].Inverse();
    bones[i]->SetLocalRotation(Quaternion::Looking(place.Direction({0, 0, 1}), place.Direction({0, 1, 0})));
  }
}

// Tools

std::shared_ptr<Mesh> SkinBindComponent::SharedMesh() const {
  const auto renderer = Get<SkinnedMeshRenderer>();
  return renderer && IsLive(renderer->SharedMesh) ? renderer->SharedMesh : nullptr;
}

void SkinBindComponent::MoveAlongNormals(float by) {
  const auto mesh = SharedMesh();
  if (!mesh) return;
  auto vertices = mesh->Vertices();
  for (std::size_t i = 0; i < mesh->Normals().size(); ++i) vertices[i] += mesh->Normals()[i] * by;
  mesh->SetVertices(std::move(vertices));
}

std::vector<Vec3> SkinBindComponent::Smoothed(const Mesh& mesh) const {
  const auto& vertices = mesh.Vertices();
  return Laplacian ? MeshHelper::laplacianFilter(vertices, mesh.Triangles())
                   : MeshHelper::hcFilter(vertices, vertices, mesh.Triangles(), 0, 0.5f);
}

void SkinBindComponent::RecalNorms() {
  if (const auto mesh = SharedMesh()) MeshHelper::RecalculateNormals(*mesh, 60);
}

void SkinBindComponent::SmoothMesh() {
  if (!SharedMesh()) return;
  const auto copy = SharedMesh()->Copy();
  copy->SetVertices(Smoothed(*copy));
  Get<SkinnedMeshRenderer>()->SharedMesh = copy;
}

void SkinBindComponent::RecalculateTangents() {
  if (!SharedMesh()) return;
  const auto copy = SharedMesh()->Copy();
  MeshHelper::calculateMeshTangents(*copy);
  Get<SkinnedMeshRenderer>()->SharedMesh = copy;
}

void SkinBindComponent::OnLateFrame() {
  const auto renderer = Get<SkinnedMeshRenderer>();
  const auto mesh = DoBake && renderer ? renderer->ShownMesh() : nullptr;
  if (!mesh) return;
  MeshHelper::Subdivide(*mesh, SubDivideLevel);
  mesh->SetVertices(Smoothed(*mesh));
  MeshHelper::RecalculateNormals(*mesh, SmoothingAngle);
  Owner().GetOrAdd<MeshFilter>().SharedMesh = mesh;
  Owner().GetOrAdd<MeshRenderer>().SharedMaterials = renderer->SharedMaterials;
}

}  // namespace Tovani::Ozu
