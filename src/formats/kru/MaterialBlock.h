#pragma once
#include "base/OrderedMap.h"
#include "formats/kru/BlockResource.h"
#include "formats/kru/TextureParameter.h"

namespace Tovani::Kru {

class BlendNode;

// What a visible object is made of: its colours, its textures, and the layers that they are blended from.
class MaterialBlock final : public BlockOf<MaterialBlock, TYPE_MATERIAL> {
 public:
  static constexpr std::string_view TextureNameDiffuse = "diffuse";
  static constexpr std::string_view TextureNameDiffuseOpacity = "diffuse_opacity";
  static constexpr std::string_view TextureNameSpecular = "specular_level";
  static constexpr std::string_view TextureNameBump = "bump";
  static std::string TextureSlotToTextureName(TextureSlot slot);

  Color ambient{0, 0, 0, 1}, diffuse{0, 0, 0, 1}, specular{0, 0, 0, 1};
  float shininess = 0;
  bool isTwoSided = false;
  bool isSelfIllumin = false;
  Color selfIlluminColor{0, 0, 0, 0};
  OrderedMap<std::uint8_t, std::string> textureFileNames;  // by slot
  std::vector<TextureParameter> textureParams;             // in the same order
  std::vector<std::shared_ptr<BlendNode>> blendTrees;      // their roots

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;
  void DeserializeTextureList(BinaryReader& reader);
  void DeserializeTextureParams(BinaryReader& reader);
  void DeserializeParameters(BinaryReader& reader);
};

}  // namespace Tovani::Kru
