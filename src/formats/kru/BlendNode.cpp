#include "formats/kru/BlendNode.h"

#include "base/Log.h"
#include "formats/kru/BitmapNode.h"
#include "formats/kru/GradientNode.h"
#include "formats/kru/MaskBlendNode.h"
#include "formats/kru/SubBlocks.h"

namespace Tovani::Kru {

BlendNode::BlendNode(std::string name) {
  m_resourceName = std::move(name);
  SetEnabled(true);
  SetOpacity(255);
  SetUVTransform({});
  SetBlendOperation(BlendOperation::normal);
}

BlendNode::BlendNode(const BlendNode& other)
    : BlockResource(), BlendParameters(other), outputWidth_(other.outputWidth_), outputHeight_(other.outputHeight_) {
  m_resourceName = other.m_resourceName;
  for (const auto& child : other.children_) AddChild(child->Clone());
}

BlendNode::~BlendNode() {
  for (const auto& child : children_) child->parent_ = nullptr;  // somebody else may still hold it
}

std::shared_ptr<BlendNode> BlendNode::CreateBlendNode(enum BlendNodeType blendNodeType, std::string name) {
  switch (blendNodeType) {
    case BlendNodeType::generic: return std::make_shared<GenericBlendNode>(std::move(name));
    case BlendNodeType::bitmap: return std::make_shared<BitmapNode>(std::move(name));
    case BlendNodeType::mask_blend: return std::make_shared<MaskBlendNode>(std::move(name));
    case BlendNodeType::gradient: return std::make_shared<GradientNode>(std::move(name));
    case BlendNodeType::mask: return std::make_shared<MaskNode>(std::move(name));
  }
  return nullptr;
}

std::shared_ptr<BlendNode> BlendNode::CreateBlendNode(std::string_view blendNodeType, std::string name) {
  const auto type = StrToBlendNodeType(blendNodeType);
  return type ? CreateBlendNode(*type, std::move(name)) : nullptr;
}

namespace {

template <class E>
std::optional<E> ValueNamed(std::string_view name) {
  for (const auto& [value, known] : EnumValues<E>::Entries)
    if (known == name) return value;
  return std::nullopt;
}

}  // namespace

std::optional<enum BlendNodeType> BlendNode::StrToBlendNodeType(std::string_view str) {
  return ValueNamed<enum BlendNodeType>(str);
}

std::optional<enum BlendOperation> BlendNode::StrToBlendType(std::string_view str) {
  return ValueNamed<enum BlendOperation>(str);
}

BlendNode* BlendNode::Root() {
  BlendNode* node = this;
  while (node->parent_) node = node->parent_;
  return node;
}

std::string BlendNode::FullPath() const { return parent_ ? parent_->FullPath() + "." + Name() : Name(); }

void BlendNode::Take(BlendNode& child) {
  for (const BlendNode* node = this; node; node = node->parent_)
    if (node == &child) throw std::invalid_argument("a blend node can't stand below itself");
  if (child.parent_) child.parent_->RemoveChild(child);
  child.parent_ = this;
  child.SetSharedCancelState(canceled_);
}

void BlendNode::AddChild(std::shared_ptr<BlendNode> child) {
  Take(*child);
  children_.push_back(std::move(child));
}

bool BlendNode::Insert(std::shared_ptr<BlendNode> child, const BlendNode& referenceNode, int behind) {
  if (referenceNode.parent_ != this || child.get() == &referenceNode) return false;
  Take(*child);
  const auto reference = std::ranges::find(children_, &referenceNode, &std::shared_ptr<BlendNode>::get);
  children_.insert(reference + behind, std::move(child));
  return true;
}

bool BlendNode::RemoveChild(const BlendNode& child) {
  if (child.parent_ != this) return false;
  const auto at = std::ranges::find(children_, &child, &std::shared_ptr<BlendNode>::get);
  (*at)->parent_ = nullptr;
  children_.erase(at);
  return true;
}

BlendNode* BlendNode::GetChild(int idx) const {
  return idx >= 0 && idx < ChildCount() ? children_[std::size_t(idx)].get() : nullptr;
}

std::vector<BlendNode*> BlendNode::GetEnabledChildren() const {
  std::vector<BlendNode*> enabled;
  for (const auto& child : children_)
    if (child->Enabled()) enabled.push_back(child.get());
  return enabled;
}

std::vector<BlendNode*> BlendNode::WholeTree() {
  std::vector<BlendNode*> nodes, left{this};
  while (!left.empty()) {
    nodes.push_back(left.back());
    left.pop_back();
    for (int i = nodes.back()->ChildCount() - 1; i >= 0; --i) left.push_back(nodes.back()->GetChild(i));
  }
  return nodes;
}

void BlendNode::SetSharedCancelState(std::shared_ptr<SharedCancelStateObject> state) {
  if (!state) state = std::make_shared<SharedCancelStateObject>();
  if (state == canceled_) return;  // so have all below it
  for (BlendNode* node : WholeTree()) node->canceled_ = state;
}

struct UVTransform BlendNode::UVTransform() const { return {UVScale(), UVOffset(), UTile(), VTile(), UMirror(), VMirror()}; }

void BlendNode::SetUVTransform(const struct UVTransform& transform) {
  SetUVScale(transform.uvScale);
  SetUVOffset(transform.uvOffset);
  SetUTile(transform.uTile);
  SetVTile(transform.vTile);
  SetUMirror(transform.uMirror);
  SetVMirror(transform.vMirror);
}

void BlendNode::DeserializeCore(BinaryReader& reader) {
  m_resourceName = reader.ReadString();
  reader.Read<std::uint8_t>();  // reserved
  SetOpacity(reader.Read<std::uint8_t>());
  SetInt("blendType", reader.Read<std::uint8_t>());
  DeserializeBlendNodeSpecific(reader);
  if (Kru::RemainingLength(reader) <= 0) return;
  ReadSubBlock(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    if (header.m_blockType != SUBTYPE_PARAMETER_BLOCK) return false;
    DeserializeParameters(payload);
    return true;
  });
}

namespace {

constexpr const char* Flags[] = {"uTile", "vTile", "uMirror", "vMirror"};

}

void BlendNode::DeserializeParameters(BinaryReader& reader) {
  const Parameters parameters = ReadParameters(reader);
  for (const char* name : Flags)
    if (const auto* flag = FindParameter<std::uint8_t>(parameters, name)) SetBool(name, *flag != 0);
  const auto numberOr = [&](const char* name, float missing) {
    const float* number = FindParameter<float>(parameters, name);
    return number ? *number : missing;
  };
  SetUVScale({numberOr("uTiling", UVScale().x), numberOr("vTiling", UVScale().y)});
  SetUVOffset({numberOr("u_baseOffset", UVOffset().x), numberOr("v_baseOffset", UVOffset().y)});
}

void BlendNode::SerializeCore(BinaryWriter& writer) const {
  writer.WriteString(Name()).Write<std::uint8_t>(0).Write<std::uint8_t>(Opacity());
  writer.Write<std::uint8_t>(std::uint8_t(BlendOperation()));
  SerializeBlendNodeSpecific(writer);
  const Vec2 scale = UVScale(), offset = UVOffset();
  Parameters parameters{{"uTiling", scale.x}, {"vTiling", scale.y}, {"u_baseOffset", offset.x}, {"v_baseOffset", offset.y}};
  for (const char* name : Flags) parameters.Add(name, boolParams_.at(name));
  WriteSubBlock(writer, SUBTYPE_PARAMETER_BLOCK, [&](BinaryWriter& payload) { WriteParameters(payload, parameters); });
}

bool BlendNode::SetTexture(const std::string& filename, std::shared_ptr<TextureData> value) {
  stringParams_.insert_or_assign("filename", filename);
  if (SetTextureCore(std::move(value))) {
    SetCanceled(true);
    return true;
  }
  LogError(Format("cannot set texture {0} {1}", FullPath(), filename));
  return false;
}

bool BlendNode::SetTextureCore(std::shared_ptr<TextureData>) {
  LogError("DIE.....THIS SHOULD NOT BE CALLED");
  return false;
}

template <class Change>
bool BlendNode::SetAt(std::string_view fullpath, std::string_view setter, Change&& change) {
  if (BlendNode* node = FindNodeByFullPath(fullpath)) return change(*node);
  LogError(Format("Tovani::Kru::{0}: {1}() cannot find blend node {2}", TypeName(), setter, fullpath));
  return false;
}

bool BlendNode::SetColor(std::string_view fullpath, const std::string& parameter, const Color& value) {
  return SetAt(fullpath, "SetColor", [&](BlendNode& node) { return node.SetColor(parameter, value); });
}
bool BlendNode::SetVector2(std::string_view fullpath, const std::string& parameter, Vec2 value) {
  return SetAt(fullpath, "SetVector2", [&](BlendNode& node) { return node.SetVector2(parameter, value); });
}
bool BlendNode::SetVector3(std::string_view fullpath, const std::string& parameter, Vec3 value) {
  return SetAt(fullpath, "SetVector3", [&](BlendNode& node) { return node.SetVector3(parameter, value); });
}
bool BlendNode::SetVector4(std::string_view fullpath, const std::string& parameter, Vec4 value) {
  return SetAt(fullpath, "SetVector4", [&](BlendNode& node) { return node.SetVector4(parameter, value); });
}
bool BlendNode::SetFloat(std::string_view fullpath, const std::string& parameter, float value) {
  return SetAt(fullpath, "SetFloat", [&](BlendNode& node) { return node.SetFloat(parameter, value); });
}
bool BlendNode::SetInt(std::string_view fullpath, const std::string& parameter, int value) {
  return SetAt(fullpath, "SetInt", [&](BlendNode& node) { return node.SetInt(parameter, value); });
}
bool BlendNode::SetBool(std::string_view fullpath, const std::string& parameter, bool value) {
  return SetAt(fullpath, "SetBool", [&](BlendNode& node) { return node.SetBool(parameter, value); });
}
bool BlendNode::SetString(std::string_view fullpath, const std::string& parameter, const std::string& value) {
  return SetAt(fullpath, "SetString", [&](BlendNode& node) { return node.SetString(parameter, value); });
}
bool BlendNode::SetTexture(std::string_view fullpath, const std::string& filename, std::shared_ptr<TextureData> value) {
  return SetAt(fullpath, "SetTexture", [&](BlendNode& node) { return node.SetTexture(filename, value); });
}

void BlendNode::UpdateOutputSize() {
  int width = 0, height = 0;
  Root()->CalculateOutputSize(width, height);
  Root()->SetOutputSize(width, height);
}

void BlendNode::SetOutputSize(int width, int height) {
  for (BlendNode* node : WholeTree()) node->outputWidth_ = width, node->outputHeight_ = height;
}

void BlendNode::CalculateOutputSize(int& width, int& height) const {
  for (const auto& child : children_) child->CalculateOutputSize(width, height);
}

}  // namespace Tovani::Kru
