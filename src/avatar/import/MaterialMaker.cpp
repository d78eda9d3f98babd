#include "avatar/import/MaterialMaker.h"

#include "avatar/import/MaterialKinds.h"
#include "avatar/import/OzuAssetImporter.h"
#include "avatar/import/OzuLoader.h"
#include "base/Log.h"
#include "formats/kru/BitmapNode.h"
#include "formats/kru/MaterialBlock.h"

namespace Tovani::Ozu {

namespace {

using Kru::TextureSlot;

constexpr Color PlainSkin{255 / 255.f, 186 / 255.f, 150 / 255.f, 1};
constexpr Color PlainEyes{.64f, .41f, .26f, 1};  // brown

const Shader* GetMaterialShader(const Kru::MaterialBlock& block) {
  const std::string& name = block.m_resourceName;
  if (block.textureFileNames.Contains(std::uint8_t(TextureSlot::SelfIllumination)))
    return OzuLoader::GetOrCreateShader("Legacy Shaders/Lightmapped/Diffuse");
  return OzuLoader::GetOrCreateShader(IsHairShader(name)         ? OzuLoader::DefaultHairShader
                                      : IsFaceShader(name)       ? OzuLoader::DefaultFaceShader
                                      : IsSkinShader(name)       ? OzuLoader::DefaultSkinShader
                                      : IsUpperLimbsShader(name) ? OzuLoader::DefaultUpperLimbsShader
                                      : IsLowerLimbsShader(name) ? OzuLoader::DefaultLowerLimbsShader
                                      : IsEyeShader(name)        ? OzuLoader::DefaultEyeShader
                                      : IsEyeLashShader(name)    ? OzuLoader::DefaultEyeLashShader
                                      : IsToothShader(name)      ? "Diffuse"
                                                                 : OzuLoader::DefaultShader);
}

// None leaves the choice to the kind of the material.
const Shader* GetReplacementShader(const Kru::MaterialBlock& block, const std::map<TextureFormat, std::string>& shaders) {
  if (shaders.empty()) return nullptr;
  const bool isTransparent = block.textureFileNames.Contains(std::uint8_t(TextureSlot::DiffuseOpacity));
  auto known = shaders.find(isTransparent ? TextureFormat::RGBA32 : TextureFormat::RGB24);
  if (known == shaders.end() && isTransparent) known = shaders.find(TextureFormat::ARGB32);
  const Shader* shader = known == shaders.end() ? nullptr : Shader::Find(known->second);
  if (!shader) LogWarning(std::string("No replacement shader defined for ") + (isTransparent ? "transparent" : "opaque") + " material");
  return shader;
}

// Gives one material its textures.
class Texturing {
 public:
  Texturing(OzuRootComponent& root, Material& material, const DecodedTextures* textures)
      : root_(root), material_(material), textures_(textures) {}

  bool HasAny() const { return hasAny_; }

  // Some textures have their alpha apart; it goes to the property's twin.
  void Set(const std::string& property, const std::string& name, TextureWrap wrap = TextureWrap::Clamp) {
    hasAny_ = true;
    material_.SetTexture(property, root_.CreateTexture(name, textures_, wrap));
    const std::string alpha = GetMaskedPropertyName(property);
    if (!material_.Has(alpha)) return;
    if (auto texture = root_.CreateTexture(name, textures_, wrap, 1, name + "Alpha")) material_.SetTexture(alpha, std::move(texture));
    else if (name == "eyelash1_256") material_.SetTexture(alpha, material_.GetTexture(property));
  }

  // The only picture of a package answers to every name, but it is no relief.
  void SetRelief(const std::string& name) {
    if (!textures_ || !textures_->Contains(name)) return;
    material_.SetTexture("_BumpMap", OzuAssetImporter::CreateEditorBumpMap(root_.CreateTexture(name, textures_, TextureWrap::Clamp)));
  }

  void SetSlots(const Kru::MaterialBlock& block) {
    std::size_t i = 0;
    for (const auto& [slot, name] : block.textureFileNames) {
      const std::string property = PropertyOf(TextureSlot(slot));
      const auto* parameter = i < block.textureParams.size() ? &block.textureParams[i] : nullptr;
      ++i;
      if (property.empty()) continue;
      if (!parameter) {
        Set(property, name);
        continue;
      }
      const Vec2 scale = parameter->uvScale;
      Set(property, name, scale.x > 1 || scale.y > 1 ? TextureWrap::Repeat : parameter->wrapMode);
      for (const std::string& placed : {property, GetMaskedPropertyName(property)}) {
        material_.SetTextureScale(placed, scale);
        material_.SetTextureOffset(placed, -(scale * parameter->uvOffset));
      }
    }
  }

 private:
  std::string PropertyOf(TextureSlot slot) const {
    if (slot == TextureSlot::Diffuse || slot == TextureSlot::DiffuseOpacity) return "_MainTex";
    return slot == TextureSlot::SelfIllumination && material_.Has("_LightMap") ? "_LightMap" : "";
  }

  OzuRootComponent& root_;
  Material& material_;
  const DecodedTextures* textures_;
  bool hasAny_ = false;
};

// The values that differ from what the shader starts with.
void SetUp(Material& material, OZUMaterialType type) {
  constexpr int transparent = 3000, asTheShader = -1;
  material.RenderQueue = transparent;
  if (material.Shader && material.Shader->name.find("Diffuse TwoSided") != std::string_view::npos)
    material.SetFloat("_Cutoff", OzuAssetImporter::DefaultAlphaCutOffB);
  if (type == OZUMaterialType::OZU_HairMaterial) {
    if (material.Has("_AlphaTestRef")) material.SetFloat("_AlphaTestRef", 0.95f);
    else material.SetFloat("_Cutoff", 0.25f);
  }
  if (type == OZUMaterialType::OZU_EyeLashMaterial) {
    material.RenderQueue = asTheShader;
    material.SetFloat("_Mode", float(BlendMode::Fade));  // hair gets another shader, and begins as softly
  }
  if (type == OZUMaterialType::OZU_EyeMaterial) material.SetColor("_Color", PlainEyes);
  if (type != OZUMaterialType::OZU_FaceMaterial && type != OZUMaterialType::OZU_SkinMaterial) return;
  material.RenderQueue = asTheShader;
  material.SetColor("_Color", PlainSkin);
}

}  // namespace

std::shared_ptr<Material> MakeMaterial(OzuRootComponent& root, const Kru::MaterialBlock& block, const DecodedTextures* textures,
                                       const std::map<TextureFormat, std::string>& replacementShaders) {
  const Shader* replacement = GetReplacementShader(block, replacementShaders);
  auto material = std::make_shared<Material>(replacement ? replacement : GetMaterialShader(block));
  material->Name = block.m_resourceName;
  const OZUMaterialType type = GetMaterialType(block.m_resourceName);
  SetUp(*material, type);

  Texturing texturing(root, *material, textures);
  if (type == OZUMaterialType::OZU_EyeMaterial) texturing.Set("_PupilTex", "eye_map");
  if (type == OZUMaterialType::OZU_FaceMaterial || type == OZUMaterialType::OZU_SkinMaterial)
    texturing.SetRelief(block.m_resourceName + "_NM");
  texturing.SetSlots(block);
  Kru::BlendNode* bitmap = block.blendTrees.empty() ? nullptr : block.blendTrees[0]->FindNodeByFirstMatchType(Kru::BlendNodeType::bitmap);
  if (bitmap) texturing.Set("_MainTex", static_cast<Kru::BitmapNode*>(bitmap)->FileName());
  if (!texturing.HasAny() && textures && textures->Size() == 1) texturing.Set("_MainTex", textures->begin()->first);
  return material;
}

}  // namespace Tovani::Ozu
