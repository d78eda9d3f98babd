#pragma once
#include <limits>

#include "formats/kru/BlendParameters.h"
#include "formats/kru/BlockResource.h"
#include "formats/kru/UVTransform.h"

namespace Tovani::Kru {

class TextureData;

enum class BlendNodeType { generic = 1, bitmap, mask_blend, gradient, mask };

// How a layer combines with what lies under it.
enum class BlendOperation {
  normal, multiply, screen, additive, subtractive, stamp, difference, negation, exclusion, darken, lighten, overlay, hard_light,
  soft_light, dodge, burn, quadratic, interpolation, average, hue, saturation, luminance, color,
};

// A layer of a material's texture, or a group of layers. It holds its children.
class BlendNode : public BlockResource, public BlendParameters {
 public:
  ~BlendNode() override;

  // Null when there is no such kind.
  static std::shared_ptr<BlendNode> CreateBlendNode(enum BlendNodeType blendNodeType, std::string name);
  static std::shared_ptr<BlendNode> CreateBlendNode(std::string_view blendNodeType, std::string name);
  static std::optional<enum BlendNodeType> StrToBlendNodeType(std::string_view str);  // case matters
  static std::optional<enum BlendOperation> StrToBlendType(std::string_view str);

  virtual enum BlendNodeType BlendNodeType() const = 0;
  std::uint16_t m_blockType() const override { return std::uint16_t(BlendNodeType()); }
  virtual std::shared_ptr<BlendNode> Clone() const = 0;  // with everything below it, outside of any tree

  const std::string& Name() const { return m_resourceName; }
  std::string FullPath() const;  // the names from the root down: "diffuse.skin.freckles"
  const std::string& MaterialName() const { return Root()->materialName_; }  // a tree has one
  void SetMaterialName(std::string name) { Root()->materialName_ = std::move(name); }

  // A node that is attached leaves its former place. Throws when it would stand below itself.
  void AddChild(std::shared_ptr<BlendNode> child);
  // False, and nothing changes, when the reference is no child of this node.
  bool InsertChildAt(std::shared_ptr<BlendNode> child, const BlendNode& reference) { return Insert(std::move(child), reference, 0); }
  bool InsertChildAfter(std::shared_ptr<BlendNode> child, const BlendNode& reference) { return Insert(std::move(child), reference, 1); }
  bool RemoveChild(const BlendNode& child);
  BlendNode* GetChild(int idx) const;  // null outside the list
  int ChildCount() const { return int(children_.size()); }
  std::vector<BlendNode*> GetEnabledChildren() const;
  BlendNode* Parent() const { return parent_; }
  BlendNode* Root();
  const BlendNode* Root() const { return const_cast<BlendNode*>(this)->Root(); }
  const std::shared_ptr<SharedCancelStateObject>& SharedCancelState() const { return canceled_; }
  void SetSharedCancelState(std::shared_ptr<SharedCancelStateObject> state);  // for the node and all below it; null: a new one

  std::vector<BlendNode*> WholeTree();  // this node and all below it, each before its children

  // Searches look at this node and all below it, each before its children. The case of names doesn't matter.
  BlendNode* FindNodeByFirstMatchType(enum BlendNodeType type);
  std::vector<BlendNode*> FindAllMatchedNodesByType(enum BlendNodeType type);
  BlendNode* FindNode(std::string_view nodeName, int depth = std::numeric_limits<int>::max());
  BlendNode* FindNodeByFullPath(std::string_view path);
  // The path can leave out levels: "diffuse.freckles" finds the freckles wherever they are in there.
  BlendNode* FindNodeByFirstMatch(std::string_view path);
  std::vector<BlendNode*> FindAllMatchedNodes(std::string_view path);
  virtual std::string GetFullTreeTagName() const;  // "[diffuse [skin:face][freckles ]]"
  bool HasAlpha() const;
  bool CanProcess();  // whether all enabled bitmaps of the tree have their pixels
  static void DestroyBitmapData(BlendNode* root);

  bool Enabled() const { return boolParams_.at("enabled"); }
  std::uint8_t Opacity() const { return std::uint8_t(std::clamp(intParams_.at("opacity"), 0, 255)); }
  enum BlendOperation BlendOperation() const { return static_cast<enum BlendOperation>(intParams_.at("blendType")); }
  struct UVTransform UVTransform() const;
  Vec2 UVScale() const { return Flat("uvScale"); }
  Vec2 UVOffset() const { return Flat("uvOffset"); }
  bool UTile() const { return boolParams_.at("uTile"); }
  bool VTile() const { return boolParams_.at("vTile"); }
  bool UMirror() const { return boolParams_.at("uMirror"); }
  bool VMirror() const { return boolParams_.at("vMirror"); }
  void SetEnabled(bool enabled) { SetBool("enabled", enabled); }
  void SetOpacity(std::uint8_t opacity) { SetInt("opacity", opacity); }
  void SetBlendOperation(enum BlendOperation operation) { SetInt("blendType", int(operation)); }
  void SetUVTransform(const struct UVTransform& transform);
  void SetUVScale(Vec2 scale) { SetVector2("uvScale", scale); }
  void SetUVOffset(Vec2 offset) { SetVector2("uvOffset", offset); }
  void SetUTile(bool tile) { SetBool("uTile", tile); }
  void SetVTile(bool tile) { SetBool("vTile", tile); }
  void SetUMirror(bool mirror) { SetBool("uMirror", mirror); }
  void SetVMirror(bool mirror) { SetBool("vMirror", mirror); }

  // The same for the node with that full path. False, with a line in the log, when there is none.
  using BlendParameters::SetColor, BlendParameters::SetVector2, BlendParameters::SetVector3, BlendParameters::SetVector4,
      BlendParameters::SetFloat, BlendParameters::SetInt, BlendParameters::SetBool, BlendParameters::SetString;
  bool SetColor(std::string_view fullpath, const std::string& parameter, const Color& value);
  bool SetVector2(std::string_view fullpath, const std::string& parameter, Vec2 value);
  bool SetVector3(std::string_view fullpath, const std::string& parameter, Vec3 value);
  bool SetVector4(std::string_view fullpath, const std::string& parameter, Vec4 value);
  bool SetFloat(std::string_view fullpath, const std::string& parameter, float value);
  bool SetInt(std::string_view fullpath, const std::string& parameter, int value);
  bool SetBool(std::string_view fullpath, const std::string& parameter, bool value);
  bool SetString(std::string_view fullpath, const std::string& parameter, const std::string& value);
  bool SetTexture(const std::string& filename, std::shared_ptr<TextureData> value);  // false for all but bitmaps
  bool SetTexture(std::string_view fullpath, const std::string& filename, std::shared_ptr<TextureData> value);

  // In pixels. A tree is as large as the largest of its bitmaps.
  int OutputWidth() const { return outputWidth_; }
  int OutputHeight() const { return outputHeight_; }
  int OutputPixelCount() const { return outputWidth_ * outputHeight_; }
  void UpdateOutputSize();
  void SetOutputSize(int width, int height);
  virtual void CalculateOutputSize(int& width, int& height) const;

 protected:
  explicit BlendNode(std::string name);
  BlendNode(const BlendNode& other);

  Vec2 Flat(std::string_view parameter) const {
    const Vec4& vector = vectorParams_.find(parameter)->second;
    return {vector.x, vector.y};
  }
  // What a kind stores between the node's own fields and its parameters.
  virtual void DeserializeBlendNodeSpecific(BinaryReader&) {}
  virtual void SerializeBlendNodeSpecific(BinaryWriter&) const {}

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;
  void DeserializeParameters(BinaryReader& reader);
  bool Insert(std::shared_ptr<BlendNode> child, const BlendNode& referenceNode, int behind);
  std::string_view PathBelow(std::string_view path) const;  // without this node's name at its front
  void Take(BlendNode& child);  // from where it was
  template <class Change> bool SetAt(std::string_view fullpath, std::string_view setter, Change&& change);
  virtual bool SetTextureCore(std::shared_ptr<TextureData> value);

  std::string materialName_;  // of a root
  int outputWidth_ = 0, outputHeight_ = 0;
  BlendNode* parent_ = nullptr;
  std::vector<std::shared_ptr<BlendNode>> children_;
};

// What a node of the kind Kind says of itself.
template <class Kind, enum BlendNodeType Type>
class BlendNodeOf : public BlendNode {
 public:
  explicit BlendNodeOf(std::string name) : BlendNode(std::move(name)) {}
  enum BlendNodeType BlendNodeType() const final { return Type; }
  std::string_view TypeName() const final { return NameOfType<Kind>(); }
  std::shared_ptr<BlockResource> New() const final { return std::make_shared<Kind>(""); }
  std::shared_ptr<BlendNode> Clone() const final { return std::make_shared<Kind>(static_cast<const Kind&>(*this)); }
};

// A group of layers, or a colour that comes from the parameters.
class GenericBlendNode final : public BlendNodeOf<GenericBlendNode, BlendNodeType::generic> {
 public:
  using BlendNodeOf::BlendNodeOf;
};

// Hides parts of the layers beside it.
class MaskNode final : public BlendNodeOf<MaskNode, BlendNodeType::mask> {
 public:
  using BlendNodeOf::BlendNodeOf;
};

}  // namespace Tovani::Kru
