// How a material takes the changes that packages and cosmetics ask for, and gives them back.
#include "avatar/components/MaterialComponent.h"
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

void MaterialComponent::Apply(const Customizer& mc, bool IsUndo) {
  if (Contains(Material->Name, "eye")) return IsUndo ? TakeBackFromEyes(*mc) : ApplyToEyes(*mc);
  for (const auto& item : mc->Items())
    if (item->matName == MaterialName) ApplyItem(mc, *item, IsUndo);
}

void MaterialComponent::ApplyItem(const Customizer& mc, const Item& item, bool IsUndo) {
  Item record;  // nobody asks for it: what is taken back follows from the layers that are left
  if (item.operation == "BlendLayer") ChangeLayers(mc, item, IsUndo);
  else if (item.operation == "Tex") ChangeTexture(mc, item, IsUndo);
  else if (item.operation != "Color") SetProperty(*mc, item, record, IsUndo);
  else if (Contains(item.target, "Skin_Color")) MaterialBaseColor = item.color_val;
}

void MaterialComponent::ChangeTexture(const Customizer& mc, const Item& item, bool IsUndo) {
  if (!item.target.starts_with("diffuse")) {
    Item record;
    SetProperty(*mc, item, record, IsUndo);
  } else if (!Contains(item.target, "skinhead_bitmap")) {
    ChangeLayers(mc, item, IsUndo);
  } else {
    if (AltBaseTexture) AltBaseTexture->Destroy();
    AltBaseTexture = IsUndo || mc->DecompressedTextures->IsEmpty() ? nullptr : mc->DecompressedTextures->begin()->second->CreateTexture(0);
    if (AltBaseTexture) AltBaseTexture->Name = "AltBase";
  }
}

// Eyes and lashes show colours and pictures directly, so each change leaves a record of what it replaced.

void MaterialComponent::ApplyToEyes(MaterialCustomizer& mc) {
  for (const auto& item : mc.Items()) {
    if (item->matName == "head_Material" && item->target == ".Eyelash_Color") item->matName = "eye_lash";
    if (item->matName != MaterialName || FinalNode(item->target).ends_with("_Type")) continue;
    const auto record = std::make_shared<Item>(*item);
    if (SetProperty(mc, *item, *record, false)) mc.UndoItems.push_back(record);
    else LogInfo("Unsupported function:" + item->parameter);
  }
}

void MaterialComponent::TakeBackFromEyes(MaterialCustomizer& mc) {
  const auto isMine = [&](const auto& record) { return record->matName == MaterialName; };
  for (std::size_t i = mc.UndoItems.size(); i-- > 0;) {
    Item record = *mc.UndoItems[i];
    if (isMine(mc.UndoItems[i])) SetProperty(mc, *mc.UndoItems[i], record, true);
  }
  std::erase_if(mc.UndoItems, isMine);
}

bool MaterialComponent::SetProperty(const MaterialCustomizer& mc, const Item& item, Item& record, bool IsUndo) {
  const std::string& parameter = item.parameter;
  if (parameter == "filename") {
    if (IsUndo) TakeBackTexture(mc, FinalNode(item.target), record);
    else SetTexture(mc, item, record);
  } else if (parameter == "color") {
    if (!Contains(item.target, "Powder_Color")) SetColor(GetColorParamNameForNode(FinalNode(item.target)), item, record);
  } else if (parameter == "color1") {
    SetColor("_Color", item, record);
  } else if (parameter == "color2" || parameter == "color3") {
    SetColor("_Color" + parameter.substr(5), item, record);
  } else if (parameter == "opacity") {
    Material->SetFloat("_ColorModulate", float(item.int_val) / 255);
  } else {
    return parameter == "uvScale" || parameter == "uvOffset" || parameter == "usePixelOffset" || parameter == "pixelOffset";
  }
  return true;
}

void MaterialComponent::SetColor(std::string_view property, const Item& item, Item& record) {
  if (!Material->Has(property)) return;
  record.color_val = Material->GetColor(property);
  record.value = Kru::ColorToString(record.color_val);
  Material->SetColor(property, item.color_val);
}

void MaterialComponent::SetTexture(const MaterialCustomizer& mc, const Item& item, Item& record) {
  const std::string_view node = FinalNode(item.target);
  const std::string property(GetTextureParamNameForNode(node)), alpha = GetMaskedPropertyName(property);
  const DecodedTextures* textures = mc.DecompressedTextures.get();
  if (!OzuRootComponent::TryGetTextureDecoder(item.value, textures))
    return LogError(Format("Unable to find texture?:{0}:{1}", property, item.value));
  if (!Material->Has(property)) return LogError(Format("Unable to find texture param={0} node name={1}", property, node));
  record.undo_tex = Material->GetTexture(property);
  record.texture = OzuComponent->CreateTexture(item.value, textures, TextureWrap::Clamp, 0, GetKey(mc, item, false));
  PlaceTexture(property, record.texture, node);
  if (property == "_BumpMap" || !Material->Has(alpha)) return;
  record.undo_tex2 = Material->GetTexture(alpha);
  record.texture2 = OzuComponent->CreateTexture(item.value, textures, TextureWrap::Clamp, 1, GetKey(mc, item, true));
  if (record.texture2) PlaceTexture(alpha, record.texture2, node);
}

// A lens covers the middle half of the eye.
void MaterialComponent::PlaceTexture(const std::string& property, std::shared_ptr<Texture> texture, std::string_view node) {
  Material->SetTexture(property, std::move(texture));
  if (node != "color_con_bitmap") return;
  Material->SetTextureOffset(property, {-0.5f, -0.5f});
  Material->SetTextureScale(property, {2, 2});
}

void MaterialComponent::TakeBackTexture(const MaterialCustomizer& mc, std::string_view node, const Item& record) {
  const std::string property(GetTextureParamNameForNode(node)), alpha = GetMaskedPropertyName(property);
  Material->SetTexture(property, record.undo_tex);
  OzuComponent->RemoveTexture(record.value, GetKey(mc, record, false));
  if (!Material->Has(alpha)) return;
  if (record.undo_tex2) Material->SetTexture(alpha, record.undo_tex2);
  else if (record.undo_tex && record.undo_tex->Name == "eyelash1_256") Material->SetTexture(alpha, record.undo_tex);
  OzuComponent->RemoveTexture(record.value, GetKey(mc, record, true));
}

}  // namespace Tovani::Ozu
