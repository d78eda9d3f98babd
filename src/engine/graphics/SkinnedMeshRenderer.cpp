#include "engine/graphics/SkinnedMeshRenderer.h"

#include "engine/data/Skinning.h"
#include "engine/scene/Object.h"

std::shared_ptr<Mesh> SkinnedMeshRenderer::ShownMesh() const {
  if (!IsLive(SharedMesh)) return nullptr;
  const auto& poses = SharedMesh->BindPoses();
  const Matrix4 here = Owner().WorldToLocal();
  std::vector<Matrix4> moves(poses.size());
  for (std::size_t i = 0; i < std::min(poses.size(), Bones.size()); ++i)
    if (Bones[i]) moves[i] = here * Bones[i]->LocalToWorld() * poses[i];
  return Posed(*SharedMesh, moves);
}
