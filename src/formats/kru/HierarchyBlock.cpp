#include "formats/kru/HierarchyBlock.h"

#include <stdexcept>
#include <unordered_set>

namespace Tovani::Kru {

HierarchyNode* HierarchyBlock::Place(int resourceId, int childCount, HierarchyNode* parent) {
  auto& node = resourceNodeMap[resourceId];
  if (!node) node = std::make_unique<HierarchyNode>(HierarchyNode{resourceId, childCount});
  if (!parent) return rootNode = node.get();
  node->parents.push_back(parent);
  parent->children.push_back(node.get());
  return node.get();
}

void HierarchyBlock::DeserializeCore(BinaryReader& reader) {
  struct Open {
    HierarchyNode* node;
    int left;  // children that are still to come
  };
  const auto readNode = [&](HierarchyNode* parent) -> Open {
    const int id = reader.Read<std::uint16_t>(), childCount = reader.Read<std::uint16_t>();
    return {Place(id, childCount, parent), childCount};
  };
  m_resourceName = reader.ReadString();
  std::vector<Open> open{readNode(nullptr)};
  while (!open.empty()) {
    if (open.back().left-- > 0) open.push_back(readNode(open.back().node));
    else open.pop_back();
  }
  RefuseCircles();
}

// Everything is reached once all its parents are, unless it stands below itself.
void HierarchyBlock::RefuseCircles() const {
  std::unordered_map<const HierarchyNode*, std::size_t> parentsReached;
  std::vector<const HierarchyNode*> reached;
  if (rootNode->parents.empty()) reached.push_back(rootNode);
  for (std::size_t i = 0; i < reached.size(); ++i)
    for (const HierarchyNode* child : reached[i]->children)
      if (++parentsReached[child] == child->parents.size()) reached.push_back(child);
  if (reached.size() < resourceNodeMap.size()) throw std::runtime_error("a part of the hierarchy stands below itself");
}

void HierarchyBlock::Build(const BlockResource& rootResource) {
  std::vector<std::pair<const BlockResource*, HierarchyNode*>> left{{&rootResource, nullptr}};
  while (!left.empty()) {
    const auto [resource, parent] = left.back();
    left.pop_back();
    const auto& children = resource->ChildResources;
    const bool known = resourceNodeMap.contains(resource->m_resourceID());
    HierarchyNode* node = Place(resource->m_resourceID(), int(children.size()), parent);
    for (auto child = children.rbegin(); !known && child != children.rend(); ++child) left.emplace_back(child->get(), node);
  }
  RefuseCircles();
}

void HierarchyBlock::SerializeCore(BinaryWriter& writer) const {
  writer.WriteString(m_resourceName);
  std::unordered_set<const HierarchyNode*> written;
  std::vector<const HierarchyNode*> left{rootNode};
  while (!left.empty()) {
    const HierarchyNode& node = *left.back();
    left.pop_back();
    const bool isNew = written.insert(&node).second;  // the first record of a block brings its children
    writer.Write<std::uint16_t>(std::uint16_t(node.resID)).Write<std::uint16_t>(std::uint16_t(isNew ? node.children.size() : 0));
    if (isNew) left.insert(left.end(), node.children.rbegin(), node.children.rend());
  }
}

}  // namespace Tovani::Kru
