#include "formats/kru/Precalculation.h"

#include <unordered_set>

#include "base/Log.h"
#include "formats/kru/HierarchyBlock.h"
#include "formats/kru/MeshBlock.h"
#include "formats/kru/MorphChannelBlock.h"
#include "formats/kru/MorphChannelReferenceBlock.h"
#include "formats/kru/SkinBindingBlock.h"

namespace Tovani::Kru {

namespace {

class Precalculation {
 public:
  explicit Precalculation(const BlockMap<BlockResource>& blockMap) : blockMap_(blockMap) {}
  void Run(const HierarchyNode& rootNode);

 private:
  BlockResource* Find(int resourceId, const std::string& message) const;
  BlockResource* Find(const HierarchyNode& node) const { return Find(node.resID, "Cannot find resource " + ToText(node.resID)); }
  bool IsFirstVisit(const void* visited) { return visited_.insert(visited).second; }

  void PrecalculateVisualObject(const HierarchyNode& node);
  void PrecalculateVisualObjectMesh(MeshBlock& mesh);
  void PrecalculateVisualObjectSkinBindMesh(MeshBlock& mesh, const SkinBindingBlock& skin);
  void PrecalculateVisualObjectMorphChannel(MorphChannelBlock& channel);
  void PrecalculateVisualObjectMorphChannelReference(MorphChannelReferenceBlock& reference);

  const BlockMap<BlockResource>& blockMap_;
  std::unordered_set<const void*> visited_;  // nodes and blocks: some stand below several parents
  std::unordered_map<std::string, Vertices> morphChannelReferences_;
  Matrix4 skinIniMatrix_;  // of the mesh that came last
};

void Transform(std::vector<Vec3>& points, const Matrix4& matrix) {
  if (matrix.m == Matrix4().m) return;
  for (Vec3& point : points) point = matrix.Point(point);
}

void Precalculation::Run(const HierarchyNode& rootNode) {
  std::vector<const HierarchyNode*> left{&rootNode};
  while (!left.empty()) {
    const HierarchyNode& node = *left.back();
    left.pop_back();
    const BlockResource* block = Find(node);
    if (!block || !IsFirstVisit(&node)) continue;
    if (block->m_blockType() == TYPE_VISUAL_OBJECT) PrecalculateVisualObject(node);
    else left.insert(left.end(), node.children.begin(), node.children.end());
  }
}

BlockResource* Precalculation::Find(int resourceId, const std::string& message) const {
  const auto* block = blockMap_.Find(resourceId);
  if (!block && !Kru::SkipCheckLinkReference) throw MissingLinkReferenceException(message);
  return block ? block->get() : nullptr;
}

void Precalculation::PrecalculateVisualObject(const HierarchyNode& node) {
  skinIniMatrix_ = {};
  for (const HierarchyNode* child : node.children) {
    BlockResource* block = Find(*child);
    if (auto* mesh = dynamic_cast<MeshBlock*>(block)) PrecalculateVisualObjectMesh(*mesh);
    else if (auto* channel = dynamic_cast<MorphChannelBlock*>(block)) PrecalculateVisualObjectMorphChannel(*channel);
    else if (auto* reference = dynamic_cast<MorphChannelReferenceBlock*>(block))
      PrecalculateVisualObjectMorphChannelReference(*reference);
  }
}

void Precalculation::PrecalculateVisualObjectMesh(MeshBlock& mesh) {
  skinIniMatrix_ = {};
  if (mesh.skinBindID == NoBlockId) return;
  BlockResource* block =
      Find(mesh.skinBindID, Format("mesh {0} cannot find skin bind resource {1}", mesh.m_resourceID(), mesh.skinBindID));
  if (!block) return;
  auto& skin = dynamic_cast<SkinBindingBlock&>(*block);
  skin.IsApplied = true;
  skinIniMatrix_ = skin.skinIniMatrix;
  if (IsFirstVisit(&mesh)) PrecalculateVisualObjectSkinBindMesh(mesh, skin);
}

// A vertex can name a bone that the skin doesn't have. It then does without.
void ForgetMissingBones(std::vector<BoneWeight>& vertices, int boneCount) {
  for (BoneWeight& vertex : vertices)
    for (std::size_t i = 0; i < MeshBlock::MaxBone; ++i)
      if (vertex.bones[i] >= boneCount) vertex.bones[i] = 0, vertex.weights[i] = 0;
}

void Precalculation::PrecalculateVisualObjectSkinBindMesh(MeshBlock& mesh, const SkinBindingBlock& skin) {
  ForgetMissingBones(mesh.boneWeightArray, int(skin.boneNames.size()));
  Transform(mesh.vertexArray, skin.skinIniMatrix);
  const Vec3 stretch = skin.skinIniScale - Vec3(1, 1, 1);
  if (skin.skinIniRot.w > 0.999999f && Dot(stretch, stretch) < 9.9999994e-11f) return;
  for (Vec3& normal : mesh.normalArray) normal = (skin.skinIniRot * normal * skin.skinIniScale).Normalized();
  mesh.tangentArray = MeshBlock::CalculateMeshTangents(mesh.vertexArray, mesh.tris, mesh.normalArray, mesh.uvArray);
}

void Precalculation::PrecalculateVisualObjectMorphChannel(MorphChannelBlock& channel) {
  if (!IsFirstVisit(&channel)) return;
  for (std::size_t i = 0; i < channel.targetArray.size(); ++i) {
    Vertices& target = channel.targetArray[i];
    if (!channel.isReference) {
      if (target) Transform(*target, skinIniMatrix_);
      continue;
    }
    if (target) throw std::runtime_error("a morph channel mixes its own targets with shared ones");
    const auto found = morphChannelReferences_.find(channel.referenceArray[i]);
    if (found != morphChannelReferences_.end()) target = found->second;
    else LogError(Format("{0} cannot find morph reference {1}", channel.channelName, channel.referenceArray[i]));
  }
}

void Precalculation::PrecalculateVisualObjectMorphChannelReference(MorphChannelReferenceBlock& reference) {
  if (IsFirstVisit(&reference)) Transform(*reference.vertexArray, skinIniMatrix_);
  morphChannelReferences_[reference.m_resourceName] = reference.vertexArray;
}

}  // namespace

void Precalculate(const BlockMap<BlockResource>& blockMap, const HierarchyNode& rootNode) {
  Precalculation(blockMap).Run(rootNode);
}

}  // namespace Tovani::Kru
