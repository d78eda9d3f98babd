#pragma once
#include <unordered_map>

#include "formats/kru/BlockResource.h"

namespace Tovani::Kru {

// Says where one block stands among the others. It can stand below several parents.
struct HierarchyNode {
  int resID = -1;  // of the block
  int childCount = 0;
  std::vector<HierarchyNode*> children, parents;
};

// The tree of a file: which places hold which others, and what can be seen there. Nothing in it stands below itself.
class HierarchyBlock final : public BlockOf<HierarchyBlock, TYPE_HIERARCHY> {
 public:
  HierarchyNode* rootNode = nullptr;
  std::unordered_map<int, std::unique_ptr<HierarchyNode>> resourceNodeMap;

  void Build(const BlockResource& rootResource);  // from the resources' own children

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;
  HierarchyNode* Place(int resourceId, int childCount, HierarchyNode* parent);
  void RefuseCircles() const;
};

}  // namespace Tovani::Kru
