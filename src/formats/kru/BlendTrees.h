#pragma once
#include "formats/kru/BlendNode.h"

namespace Tovani::Kru {

class MaterialBlock;

// A material has its blend nodes in one list, and behind it how they form trees.
class BlendTreeReader {
 public:
  explicit BlendTreeReader(MaterialBlock& material) : material_(material) {}

  void ReadNodes(BinaryReader& reader);
  void ReadTrees(BinaryReader& reader);  // into the material, from the nodes that came last

 private:
  std::shared_ptr<BlendNode> ReadReference(BinaryReader& reader) const;
  void BuildBlendTree(BinaryReader& reader, BlendNode& parentNode) const;

  MaterialBlock& material_;
  std::vector<std::shared_ptr<BlendNode>> nodes_;
  bool hasNodes_ = false;
};

void WriteBlendTrees(BinaryWriter& writer, const std::vector<std::shared_ptr<BlendNode>>& trees);

}  // namespace Tovani::Kru
