#pragma once
#include "formats/kru/Kru.h"

namespace Tovani::Kru {

struct HierarchyNode;

// Brings skinned meshes and their morph targets from where they were bound into the space of their bones, each of them once,
// and gives channels the targets that they refer to. Throws when something in the hierarchy isn't in the file.
void Precalculate(const BlockMap<BlockResource>& blockMap, const HierarchyNode& rootNode);

}  // namespace Tovani::Kru
