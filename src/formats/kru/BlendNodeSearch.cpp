// Finding nodes in a blend tree, and what is asked of a tree as a whole.
#include "base/Log.h"
#include "formats/kru/BitmapNode.h"
#include "formats/kru/MaterialBlock.h"

namespace Tovani::Kru {

using names::EqualIgnoringCase;

BlendNode* BlendNode::FindNodeByFirstMatchType(enum BlendNodeType type) {
  const auto nodes = FindAllMatchedNodesByType(type);
  return nodes.empty() ? nullptr : nodes.front();
}

std::vector<BlendNode*> BlendNode::FindAllMatchedNodesByType(enum BlendNodeType type) {
  auto nodes = WholeTree();
  std::erase_if(nodes, [&](const BlendNode* node) { return node->BlendNodeType() != type; });
  return nodes;
}

BlendNode* BlendNode::FindNode(std::string_view nodeName, int depth) {
  if (EqualIgnoringCase(Name(), nodeName)) return this;
  for (const auto& child : children_)
    if (BlendNode* found = depth > 0 ? child->FindNode(nodeName, depth - 1) : nullptr) return found;
  return nullptr;
}

BlendNode* BlendNode::FindNodeByFullPath(std::string_view path) {
  for (BlendNode* node : WholeTree())
    if (EqualIgnoringCase(node->FullPath(), path)) return node;
  return nullptr;
}

std::string_view BlendNode::PathBelow(std::string_view path) const {
  const std::size_t dot = path.find('.');
  const bool namesThis = dot != std::string_view::npos && EqualIgnoringCase(path.substr(0, dot), Name());
  return namesThis ? path.substr(dot + 1) : path;
}

BlendNode* BlendNode::FindNodeByFirstMatch(std::string_view path) {
  if (EqualIgnoringCase(path, Name())) return this;
  for (const auto& child : children_)
    if (BlendNode* found = child->FindNodeByFirstMatch(PathBelow(path))) return found;
  return nullptr;
}

std::vector<BlendNode*> BlendNode::FindAllMatchedNodes(std::string_view path) {
  if (EqualIgnoringCase(path, Name())) return {this};
  std::vector<BlendNode*> nodes;
  for (const auto& child : children_) {
    const auto found = child->FindAllMatchedNodes(PathBelow(path));
    nodes.insert(nodes.end(), found.begin(), found.end());
  }
  return nodes;
}

std::string BlendNode::GetFullTreeTagName() const {
  std::string text = "[" + Name() + " ";
  for (const auto& child : children_) text += child->GetFullTreeTagName();
  return text + "]";
}

bool BlendNode::HasAlpha() const {
  const BlendNode& root = *Root();
  if (root.Name() != MaterialBlock::TextureNameDiffuse) return root.Name() == MaterialBlock::TextureNameDiffuseOpacity;
  const auto hides = [](const auto& child) { return child->BlendNodeType() == BlendNodeType::mask && child->Enabled(); };
  return root.ChildCount() >= 2 && std::ranges::any_of(root.children_, hides);
}

bool BlendNode::CanProcess() {
  return std::ranges::none_of(Root()->FindAllMatchedNodesByType(BlendNodeType::bitmap), [](const BlendNode* node) {
    return node->Enabled() && !static_cast<const BitmapNode*>(node)->BitmapData;
  });
}

void BlendNode::DestroyBitmapData(BlendNode* root) {
  if (!root) return;
  for (BlendNode* node : root->FindAllMatchedNodesByType(BlendNodeType::bitmap))
    static_cast<BitmapNode*>(node)->BitmapData = nullptr;
}

}  // namespace Tovani::Kru
