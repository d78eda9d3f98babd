// How a material takes the changes that packages and cosmetics ask for, and gives them back.
#include "avatar/components/MaterialComponent.h"
#include "avatar/import/OzuAssetImporter.h"
#include "base/Format.h"
#include "base/Log.h"
#include "formats/imaging/TextureDecoder.h"
#include "formats/kru/BlendParameters.h"

namespace Tovani::Ozu {

namespace {

bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

// "head_Material" has ".Skin.Base": its last name counts.
std::string_view FinalNode(std::string_view target) {
  const std::size_t dot = target.rfind('.');
  return dot == std::string_view::npos ? std::string_view() : target.substr(dot + 1);
}

using Names = std::pair<std::string_view, std::string_view>;

// The colour of lashes is given to the head.
std::string_view MaterialOf(const MaterialCustomItem& item) {
  return item.matName == "head_Material" && item.target == ".Eyelash_Color" ? "eye_lash" : std::string_view(item.matName);
}

std::string_view Find(std::span<const Names> names, std::string_view node) {
  const auto known = std::ranges::find(names, node, &Names::first);
  return known == names.end() ? std::string_view() : known->second;
}

}  // namespace

std::string_view MaterialComponent::GetTextureParamNameForNode(std::string_view nodename) {
  static constexpr Names properties[] = {
      {"color_con_bitmap", "_ContactLensTex"}, {"basemakeup_bitmap", "_BaseMakeupTex"}, {"fullface_bitmap", "_BaseMakeupTex"},
      {"tattoo_bitmap", "_BaseMakeupTex"}, {"tattoo1_bitmap", "_TattooTex1"}, {"tattoo2_bitmap", "_TattooTex2"},
      {"Lips_Bitmap", "_Lips"}, {"Lips_Type", "_LipsMask"}, {"Eye_Shadow_Bitmap", "_Eyeshadow"}, {"Eye_Shadow_type", "_Eyeshadow"},
      {"Eye_Shadow_Type", "_Eyeshadow"}, {"Eye_Shadow_Color", "_Eyeshadow"}, {"Eye_Brow_type", "_Eyebrow"},
      {"Eyebrow_Type", "_Eyebrow"}, {"Eyebrow_Bitmap", "_Eyebrow"}, {"Blush", "_Blush"}, {"Powder_Mask", "_Blush"},
      {"Eye_Lash_Bitmap", "_MainTex"}, {"skinarms_bitmap", "_MainTex"}, {"skinbody_bitmap", "_MainTex"},
      {"skinhead_bitmap", "_MainTex"}, {"skinlegs_bitmap", "_MainTex"}, {"normal_bitmap", "_BumpMap"},
  };
  return Find(properties, nodename);
}

std::string_view MaterialComponent::GetColorParamNameForNode(std::string_view nodename) {
  static constexpr Names properties[] = {
      {"Skin_Color", "_Color"}, {"Eye_Color", "_Color"}, {"Eyelash_Color", "_Color"}, {"Lips_Color", "_LipsColor"},
      {"Eyebrow_Color", "_EyebrowColor"}, {"Powder_Color", "_PowderColor"},
  };
  return Find(properties, nodename);
}

std::string MaterialComponent::GetKey(const MaterialCustomizer& mc, const MaterialCustomItem& item, bool alpha) {
  return mc.AssetId + ":" + item.value + (alpha ? "Alpha" : "");
}

// Starts from the material as it was made, so that whatever is taken back leaves no trace, in whatever order.
void MaterialComponent::Apply(const Customizer& mc, bool IsUndo) {
  if (IsUndo) std::erase(customizers_, mc);
  else customizers_.push_back(mc);
  const bool isEye = Contains(Material->Name, "eye");
  isEye ? Restore() : ResetSkin();
  if (isEye && IsUndo) RemoveTextures(*mc);
  const auto apply = isEye ? &MaterialComponent::ApplyByParameter : &MaterialComponent::ApplyToSkin;
  for (const Customizer& one : customizers_)
    for (const auto& item : one->Items())
      if (MaterialOf(*item) == MaterialName) (this->*apply)(one, *item);
}

void MaterialComponent::Restore() {
  if (!plain_) return;
  const Shader* shader = Material->Shader;  // lenses have chosen another one
  *Material = *plain_;
  Material->Shader = shader;
  shown_.reset();
}

// Skin is put together from layers; RenderMaterial() shows them.

void MaterialComponent::ResetSkin() {
  Restore();
  Layers.clear();
  AltBaseColor.reset();
  if (AltBaseTexture) AltBaseTexture->Destroy();
  AltBaseTexture = nullptr;
}

void MaterialComponent::ApplyToSkin(const Customizer& mc, const Item& item) {
  const bool isPicture = item.operation == "Tex" && item.target.starts_with("diffuse");
  if (item.operation == "Color" && Contains(item.target, "Skin_Color")) {
    AltBaseColor = item.color_val;
  } else if (isPicture && Contains(item.target, "skinhead_bitmap")) {
    if (mc->DecompressedTextures->IsEmpty()) return;
    AltBaseTexture = mc->DecompressedTextures->begin()->second->CreateTexture(0);
    AltBaseTexture->Name = "AltBase";
  } else if (isPicture || item.operation == "BlendLayer") {
    Layers.push_back({item.value, mc, item.uvTiling, item.uvOffset, item.uvRotDeg});
  } else if (item.operation != "Color" && item.operation != "TexOffset") {
    ApplyByParameter(mc, item);
  }
}

// Eyes and lashes show colours and pictures directly.

// Both eyes share them, so that they stay until the lens is taken off.
void MaterialComponent::RemoveTextures(const MaterialCustomizer& takenOff) {
  for (const auto& item : takenOff.Items())
    if (MaterialOf(*item) == MaterialName)
      for (const bool alpha : {false, true}) OzuComponent->RemoveTexture(item->value, GetKey(takenOff, *item, alpha));
}

void MaterialComponent::ApplyByParameter(const Customizer& mc, const Item& item) {
  if (!plain_) plain_ = Material->Copy();
  const std::string_view node = FinalNode(item.target);
  const std::string& parameter = item.parameter;
  if (node.ends_with("_Type")) return;
  if (parameter == "filename") SetTexture(*mc, item, node);
  else if (parameter == "color") Material->SetColor(GetColorParamNameForNode(node), item.color_val);
  else if (parameter == "color1") Material->SetColor("_Color", item.color_val);
  else LogInfo("Unsupported function:" + parameter);
}

void MaterialComponent::SetTexture(const MaterialCustomizer& mc, const Item& item, std::string_view node) {
  const std::string property(GetTextureParamNameForNode(node)), alpha = GetMaskedPropertyName(property);
  const DecodedTextures* textures = mc.DecompressedTextures.get();
  if (!OzuRootComponent::TryGetTextureDecoder(item.value, textures))
    return LogError(Format("Unable to find texture?:{0}:{1}", property, item.value));
  if (!Material->Has(property)) return LogError(Format("Unable to find texture param={0} node name={1}", property, node));
  const auto show = [&](const std::string& where, bool isAlpha) {
    auto texture = OzuComponent->CreateTexture(item.value, textures, TextureWrap::Clamp, isAlpha, GetKey(mc, item, isAlpha));
    if (where == "_BumpMap") texture = OzuAssetImporter::CreateEditorBumpMap(texture);
    if (texture) PlaceTexture(where, std::move(texture), node);
  };
  show(property, false);
  if (alpha != property && Material->Has(alpha)) show(alpha, true);  // relief has none
}

// A lens covers the middle half of the eye.
void MaterialComponent::PlaceTexture(const std::string& property, std::shared_ptr<Texture> texture, std::string_view node) {
  Material->SetTexture(property, std::move(texture));
  if (node != "color_con_bitmap") return;
  Material->SetTextureOffset(property, {-0.5f, -0.5f});
  Material->SetTextureScale(property, {2, 2});
}

}  // namespace Tovani::Ozu
