#include "formats/kru/MaterialBlock.h"

#include "base/Log.h"
#include "formats/kru/BlendTrees.h"
#include "formats/kru/FileNameExtensionMethods.h"
#include "formats/kru/SubBlocks.h"

namespace Tovani::Kru {

std::string MaterialBlock::TextureSlotToTextureName(TextureSlot slot) {
  switch (slot) {
    case TextureSlot::Diffuse: return std::string(TextureNameDiffuse);
    case TextureSlot::DiffuseOpacity: return std::string(TextureNameDiffuseOpacity);
    case TextureSlot::Specular: return std::string(TextureNameSpecular);
    case TextureSlot::Bump: return std::string(TextureNameBump);
    default: return "unknown_slot_" + std::to_string(int(slot));
  }
}

void MaterialBlock::DeserializeCore(BinaryReader& reader) {
  m_resourceName = reader.ReadString();
  ambient = reader.Read<Color>();
  diffuse = reader.Read<Color>();
  specular = reader.Read<Color>();
  shininess = reader.Read<float>();
  BlendTreeReader layers(*this);
  ReadSubBlocks(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    switch (header.m_blockType) {
      case SUBTYPE_TEXTURE_LIST: DeserializeTextureList(payload); return true;
      case SUBTYPE_MATERIAL_NODE_LIST: layers.ReadNodes(payload); return true;
      case SUBTYPE_MATERIAL_SHADER_LIST: layers.ReadTrees(payload); return true;
      case SUBTYPE_MATERIAL_BLENDRECT: Kru::Skip(payload, header.m_blockSize); return true;
      case SUBTYPE_PARAMETER_BLOCK: DeserializeParameters(payload); return true;
      case SUBTYPE_TEXTURE_PARAMS: DeserializeTextureParams(payload); return true;
      default: return false;
    }
  });
}

void MaterialBlock::DeserializeTextureList(BinaryReader& reader) {
  const int count = reader.Read<std::uint8_t>();
  for (int i = 0; i < count; ++i) {
    const auto slot = reader.Read<std::uint8_t>();
    textureFileNames.Add(slot, FileNameExtensionMethods::GetPathWithoutImageExtension(reader.ReadString()));
  }
}

void MaterialBlock::DeserializeTextureParams(BinaryReader& reader) {
  textureParams.clear();
  const int count = reader.Read<std::uint8_t>();
  for (int i = 0; i < count; ++i) {
    TextureParameter& parameter = textureParams.emplace_back();
    parameter.texSlot = TextureSlot(reader.Read<std::uint8_t>());
    parameter.texName = TextureSlotToTextureName(parameter.texSlot);
    ReadSubBlock(reader, [&](const BlockHeader& header, BinaryReader& payload) {
      if (header.m_blockType != SUBTYPE_PARAMETER_BLOCK) return false;
      parameter.SetParameters(ReadParameters(payload));
      return true;
    });
  }
}

void MaterialBlock::DeserializeParameters(BinaryReader& reader) {
  const Parameters parameters = ReadParameters(reader);
  const auto flag = [&](const char* name) { return FindParameter<std::uint8_t>(parameters, name); };
  if (const auto* twoSided = flag("isTwoSided")) isTwoSided = *twoSided != 0;
  if (const auto* on = flag("selfIlluminationColorOn")) isSelfIllumin = *on != 0;
  if (const auto* color = FindParameter<std::vector<float>>(parameters, "selfIlluminationColor")) {
    if (color->size() < 3) LogError("selfIlluminationColor ele less than 3");
    else selfIlluminColor = {(*color)[0], (*color)[1], (*color)[2], selfIlluminColor.a};
  }
  if (isSelfIllumin) return;
  if (const auto* percent = flag("selfIllumination_pct")) {
    const float light = float(*percent) * 0.01f;
    selfIlluminColor = {light, light, light, selfIlluminColor.a};
    isSelfIllumin = *percent != 0;
  }
}

void MaterialBlock::SerializeCore(BinaryWriter& writer) const {
  writer.WriteString(m_resourceName).Write<Color>(ambient).Write<Color>(diffuse).Write<Color>(specular).Write<float>(shininess);
  WriteSubBlock(writer, SUBTYPE_TEXTURE_LIST, [&](BinaryWriter& payload) {
    payload.Write<std::uint8_t>(std::uint8_t(textureFileNames.Size()));
    for (const auto& [slot, file] : textureFileNames) payload.Write<std::uint8_t>(slot).WriteString(file);
  });
  WriteSubBlock(writer, SUBTYPE_TEXTURE_PARAMS, [&](BinaryWriter& payload) {
    payload.Write<std::uint8_t>(std::uint8_t(textureParams.size()));
    for (const TextureParameter& parameter : textureParams)
      WriteSubBlock(payload.Write<std::uint8_t>(std::uint8_t(parameter.texSlot)), SUBTYPE_PARAMETER_BLOCK,
                    [&](BinaryWriter& values) { WriteParameters(values, parameter.GetParameters()); });
  });
  WriteSubBlock(writer, SUBTYPE_PARAMETER_BLOCK, [&](BinaryWriter& payload) {
    WriteParameters(payload, {{"isTwoSided", isTwoSided}, {"selfIlluminationColorOn", isSelfIllumin},
                              {"selfIlluminationColor", std::vector{selfIlluminColor.r, selfIlluminColor.g, selfIlluminColor.b}}});
  });
  if (!blendTrees.empty()) WriteBlendTrees(writer, blendTrees);
}

}  // namespace Tovani::Kru
