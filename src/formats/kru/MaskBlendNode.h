#pragma once
#include "formats/kru/BlendNode.h"

namespace Tovani::Kru {

// Two layers, of which a third says where each of them shows.
class MaskBlendNode final : public BlendNodeOf<MaskBlendNode, BlendNodeType::mask_blend> {
 public:
  explicit MaskBlendNode(std::string name) : BlendNodeOf(std::move(name)) { SetInvertMask(false); }
  MaskBlendNode(const MaskBlendNode& other) : BlendNodeOf(other) { SetInvertMask(other.InvertMask()); }

  bool InvertMask() const { return boolParams_.at("invertMask"); }
  void SetInvertMask(bool invert) { SetBool("invertMask", invert); }

 private:
  void DeserializeBlendNodeSpecific(BinaryReader& reader) override { SetInvertMask(reader.Read<std::uint8_t>() != 0); }
  void SerializeBlendNodeSpecific(BinaryWriter& writer) const override { writer.Write<std::uint8_t>(InvertMask()); }
};

}  // namespace Tovani::Kru
