#include "formats/kru/BlendTrees.h"

#include "base/Log.h"
#include "formats/kru/MaterialBlock.h"
#include "formats/kru/SubBlocks.h"

namespace Tovani::Kru {

void BlendTreeReader::ReadNodes(BinaryReader& reader) {
  nodes_.assign(reader.Read<std::uint8_t>(), nullptr);
  hasNodes_ = true;
  ReadSubBlocks(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    const auto node = BlendNode::CreateBlendNode(BlendNodeType(header.m_blockType), "");
    if (!node) throw std::runtime_error("there is no such kind of blend node");
    node->m_blockID = header.m_blockID;
    node->SetMaterialName(material_.m_resourceName);
    node->Deserialize(payload, material_.m_version);
    nodes_.at(header.m_blockID) = node;
    return true;
  });
}

void BlendTreeReader::ReadTrees(BinaryReader& reader) {
  if (!hasNodes_) {
    LogError("Blend nodes not available");
    Kru::Skip(reader, Kru::RemainingLength(reader));
    return;
  }
  reader.Read<std::uint8_t>();  // without a meaning
  const std::size_t announced = reader.Read<std::uint8_t>();
  auto& trees = material_.blendTrees;
  trees.clear();
  ReadSubBlocks(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    if (header.m_blockType != SUBTYPE_MATERIAL_SHADER) return false;
    if (trees.size() == announced) throw std::out_of_range("a material has more blend trees than it announces");
    payload.ReadString();  // the shader's name
    const auto root = ReadReference(payload);
    BuildBlendTree(payload, *root);
    trees.push_back(root);
    return true;
  });
}

std::shared_ptr<BlendNode> BlendTreeReader::ReadReference(BinaryReader& reader) const {
  const auto& node = nodes_.at(reader.Read<std::uint16_t>());
  if (!node) throw std::runtime_error("a blend tree names a node that isn't there");
  return node;
}

// A node can't stand below itself, so this goes no deeper than there are nodes.
void BlendTreeReader::BuildBlendTree(BinaryReader& reader, BlendNode& parentNode) const {
  const int count = reader.Read<std::uint16_t>();
  for (int i = 0; i < count; ++i) {
    const auto child = ReadReference(reader);
    parentNode.AddChild(child);
    BuildBlendTree(reader, *child);
  }
}

namespace {

void WriteChildren(BinaryWriter& writer, const BlendNode& node, std::uint16_t& next) {
  writer.Write<std::uint16_t>(ShortCount(std::size_t(node.ChildCount())));
  for (int i = 0; i < node.ChildCount(); ++i) WriteChildren(writer.Write<std::uint16_t>(next++), *node.GetChild(i), next);
}

}  // namespace

void WriteBlendTrees(BinaryWriter& writer, const std::vector<std::shared_ptr<BlendNode>>& trees) {
  std::vector<BlendNode*> nodes;  // their places in here are their numbers
  for (const auto& tree : trees)
    for (BlendNode* node : tree->WholeTree()) nodes.push_back(node);
  Require(nodes.size() <= 0xFF, "a material has at most 255 blend nodes");
  WriteSubBlock(writer, SUBTYPE_MATERIAL_NODE_LIST, [&](BinaryWriter& payload) {
    payload.Write<std::uint8_t>(std::uint8_t(nodes.size()));
    for (std::size_t i = 0; i < nodes.size(); ++i)
      WriteSubBlock(payload, nodes[i]->m_blockType(), [&](BinaryWriter& node) { nodes[i]->Serialize(node, 2); }, std::uint16_t(i));
  });
  WriteSubBlock(writer, SUBTYPE_MATERIAL_SHADER_LIST, [&](BinaryWriter& payload) {
    payload.Write<std::uint8_t>(0).Write<std::uint8_t>(std::uint8_t(trees.size()));
    std::uint16_t next = 0;
    for (const auto& tree : trees)
      WriteSubBlock(payload, SUBTYPE_MATERIAL_SHADER, [&](BinaryWriter& shader) {
        WriteChildren(shader.WriteString(tree->Name()).Write<std::uint16_t>(next++), *tree, next);
      });
  });
}

}  // namespace Tovani::Kru
