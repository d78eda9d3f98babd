#include "avatar/components/OzuRootComponent.h"

#include "avatar/components/MaterialComponent.h"
#include "avatar/components/MorphComponent.h"
#include "avatar/components/SkinBindComponent.h"
#include "base/Contains.h"
#include "base/Format.h"
#include "base/Log.h"
#include "formats/imaging/TextureDecoder.h"

namespace Tovani::Ozu {

using Imaging::TextureDecoder;

namespace {

constexpr std::string_view HeadBone = "Bip01 Head";

template <class Components, class Visit>
void ForEachLive(const Components& components, Visit&& visit) {
  for (const auto& component : components)
    if (component) visit(*component);
}

template <class Visit>
void ForEachActiveBone(Object& object, const Visit& visit) {
  if (!object.IsActive()) return;
  if (!object.Get<SurfaceRenderer>()) visit(object);
  for (const auto& child : object.Children()) ForEachActiveBone(*child, visit);
}

// Some products stand on the head whatever their definition says.
bool StandsOnHead(const std::string& name) {
  constexpr std::string_view marks[] = {".9539", ".9536", ".9544", ".9547"};
  return name == "Head" || std::ranges::any_of(marks, [&](auto mark) { return name.find(mark) != std::string::npos; });
}

}  // namespace

void CopyValue(const Parts<MaterialComponent>& from, Parts<MaterialComponent>& to, const Copies& copies) {
  components::CopyValue(from, to, copies);
}
void CopyValue(const Parts<MorphComponent>& from, Parts<MorphComponent>& to, const Copies& copies) {
  components::CopyValue(from, to, copies);
}
void CopyValue(const Parts<SkinBindComponent>& from, Parts<SkinBindComponent>& to, const Copies& copies) {
  components::CopyValue(from, to, copies);
}

// Meshes go with their renderers, which nobody shares.
OzuRootComponent::~OzuRootComponent() {
  if (!CleanUpOnDestroy || owners_.use_count() > 1) return;
  for (const auto& material : Materials) material->Destroy();
  for (const auto& texture : Textures) texture->Destroy();
}

void OzuRootComponent::CollectComponents() {
  SkinBindComponents = Owner().GetAllInChildren<SkinBindComponent>();
  MorphComponents = Owner().GetAllInChildren<MorphComponent>();
  MaterialComponents = Owner().GetAllInChildren<MaterialComponent>();
  MeshFilters = Owner().GetAllInChildren<MeshFilter>();
  MeshRenderers = Owner().GetAllInChildren<MeshRenderer>();
  SkinnedMeshRenderers = Owner().GetAllInChildren<SkinnedMeshRenderer>();
}

// Bones

void OzuRootComponent::AddBone(Object& bone) {
  if (bone.IsBelow(Owner())) Bones.Add(bone.Name(), &bone);
}

void OzuRootComponent::AddAllBones(Object& bone) {
  ForEachActiveBone(bone, [&](Object& one) { AddBone(one); });
}

void OzuRootComponent::RemoveBone(const Object& bone) {
  const auto known = std::ranges::find_if(Bones, [&](const auto& entry) { return entry.second.Get() == &bone; });
  if (known != Bones.end()) Bones.Remove(std::string(known->first));
}

void OzuRootComponent::RemoveAllBones(Object& bone) {
  ForEachActiveBone(bone, [&](const Object& one) { RemoveBone(one); });
}

// Its place on the wearer

void OzuRootComponent::AttachTo(Ref<OzuRootComponent> target, bool isHead) {
  if (!target) return Detach();
  const auto bone = [&](const std::string& name) {
    const auto* found = target->Bones.Find(name);
    return found ? found->Get() : nullptr;
  };
  Object* parent = ParentNode.empty() ? nullptr : bone(ParentNode);
  if (!parent && StandsOnHead(Owner().Name())) parent = bone(std::string(HeadBone));
  try {
    SetParent(Owner(), parent ? parent : &target->Owner());
  } catch (const std::exception& error) {
    LogError(std::string("attach have error : ") + error.what());
  }
  if (!isHead) return;
  AddSkinBindBoneSource(target);
  ApplySkinBind();
}

void OzuRootComponent::SetParent(Object& object, Object* parent) {
  object.SetParent(parent, Placing::KeepLocal);
  object.ResetPlace();
}

void OzuRootComponent::SetLayer(int layer) {
  for (const auto& [name, bone] : Bones)
    if (bone) bone->SetLayer(layer);
  ForEachLive(VisualObjects, [&](Object& object) { object.SetLayer(layer); });
}

void OzuRootComponent::AddSkinBindBoneSource(Ref<OzuRootComponent> source) {
  if (!Contains(skinBindBoneSources_, source)) skinBindBoneSources_.push_back(std::move(source));
}

void OzuRootComponent::RemoveSkinBindBoneSource(Ref<OzuRootComponent> source) { std::erase(skinBindBoneSources_, source); }

void OzuRootComponent::ApplySkinBind() {
  ForEachLive(SkinBindComponents, [&](auto& skin) { skin.ApplySkinBind(skinBindBoneSources_); });
}

void OzuRootComponent::ResetSkinBind() {
  ForEachLive(SkinBindComponents, [](auto& skin) { skin.ResetSkinBind(); });
}

int OzuRootComponent::CheckSkinBind() const {
  std::size_t missing = 0;
  ForEachLive(SkinBindComponents, [&](auto& skin) { missing += skin.GetUnappliedBones().size(); });
  return int(missing);
}

// Its looks

void OzuRootComponent::ApplyMorph(const MapIgnoringCase<float>& morphChannelParameters) {
  for (const auto& [channel, value] : morphChannelParameters) MorphChannelParameters.Set(channel, value);
  ForEachLive(MorphComponents, [&](auto& morph) { morph.ApplyMorph(morphChannelParameters); });
}

void OzuRootComponent::ResetMorphChannelParameters() {
  ForEachLive(MorphComponents, [](auto& morph) { morph.ResetMorphChannelParameters(); });
}

void OzuRootComponent::ApplyMaterialCustomizers(const std::shared_ptr<MaterialCustomizer>& mc, bool IsUndo) {
  if (!mc) return;
  std::vector<const Material*> changed;
  ForEachLive(MaterialComponents, [&](auto& component) {
    const Material* material = component.Material.get();
    if (component.IsInMouth() || Contains(changed, material)) return;
    changed.push_back(material);
    component.Apply(mc, IsUndo);
  });
}

void OzuRootComponent::SetRenderQuality(bool compressed, ShaderBinaryBlend::Quality RTQuality, ShaderBinaryBlend::Colorbits RTColorType,
                                        TextureFormat tempformat) {
  ForEachLive(MaterialComponents, [&](auto& component) {
    if (!component.IsInMouth()) component.SetRenderQuality(compressed, RTQuality, RTColorType, tempformat);
  });
}

void OzuRootComponent::RenderMaterials(CosmeticPart specificPart) {
  const bool all = specificPart == CosmeticPart::None || specificPart == CosmeticPart::FullBody || specificPart == CosmeticPart::All;
  const auto isWanted = [&](const std::string& material) {
    const auto part = Parse<CosmeticPart>(material);
    return part && NameOf(*part) == material && Has(specificPart, *part);
  };
  ForEachLive(MaterialComponents, [&](auto& component) {
    if (!component.IsInMouth() && (all || isWanted(component.MaterialName))) component.RenderMaterial();
  });
}

std::vector<HiddenSkin>& OzuRootComponent::HiddenSkins() {
  if (hiddenSkins_.empty()) {
    const auto add = [&](const auto& mesh, const std::vector<Ref<Object>>& bones) {
      if (::IsLive(mesh) && !mesh->Uvs(1).empty()) hiddenSkins_.emplace_back(mesh, bones);
    };
    ForEachLive(SkinnedMeshRenderers, [&](const auto& skinned) { add(skinned.SharedMesh, skinned.Bones); });
    ForEachLive(MeshFilters, [&](const auto& rigid) { add(rigid.SharedMesh, {}); });
  }
  return hiddenSkins_;
}

void OzuRootComponent::HideCovered(const CoveredPoints& covered) {
  for (HiddenSkin& skin : HiddenSkins()) skin.Hide(covered);
}

void OzuRootComponent::FitInto(const Ozu::Outline& outer) {
  for (HiddenSkin& skin : HiddenSkins()) skin.FitInto(outer);
}

// Its textures

namespace {

auto FindTexture(std::vector<std::shared_ptr<Texture>>& textures, const std::string& key) {
  return std::ranges::find_if(textures, [&](const auto& one) { return IsLive(one) && names::EqualIgnoringCase(one->Name, key); });
}

}  // namespace

std::shared_ptr<TextureDecoder> OzuRootComponent::TryGetTextureDecoder(const std::string& textureName,
                                                                       const DecodedTextures* decompressedTextures) {
  if (!decompressedTextures) return nullptr;
  if (const auto* decoder = decompressedTextures->Find(textureName)) return *decoder;
  return decompressedTextures->Size() == 1 ? decompressedTextures->begin()->second : nullptr;
}

std::shared_ptr<Texture> OzuRootComponent::CreateTexture(const std::string& textureName, const DecodedTextures* decompressedTextures,
                                                         TextureWrap wrap, int textureIndex, const std::string& key) {
  const auto known = FindTexture(Textures, key.empty() ? textureName : key);
  if (known != Textures.end()) return *known;
  auto texture = LoadTexture(textureName, decompressedTextures, wrap, textureIndex, key);
  if (texture) Textures.push_back(texture);
  return texture;
}

std::shared_ptr<Texture> OzuRootComponent::LoadTexture(const std::string& textureName, const DecodedTextures* decompressedTextures,
                                                       TextureWrap wrap, int textureIndex, const std::string& key) const {
  if (!decompressedTextures) return nullptr;
  const auto decoder = TryGetTextureDecoder(textureName, decompressedTextures);
  if (!decoder) LogWarning(Format("Unable to find texture: {0}[{1}]", textureName, textureIndex));
  if (!decoder || textureIndex >= decoder->TextureCount()) return nullptr;  // most have no alpha of their own
  auto texture = decoder->CreateTexture(textureIndex, TextureMipLevel, MinTextureRes);
  texture->Name = key.empty() ? textureName : key;
  const bool repeats = TextureDecoder::IsPowerOfTwo(decoder->Width) && TextureDecoder::IsPowerOfTwo(decoder->Height);
  texture->Wrap = repeats ? wrap : TextureWrap::Clamp;
  texture->Filter = TextureFilter::Trilinear;
  return texture;
}

void OzuRootComponent::RemoveTexture(const std::string& textureName, const std::string& key) {
  const auto known = FindTexture(Textures, key.empty() ? textureName : key);
  if (known == Textures.end()) return;
  (*known)->Destroy();
  Textures.erase(known);
}

// As a thing that doesn't move

void OzuRootComponent::BakeMesh() {
  ForEachLive(SkinnedMeshRenderers, [&](SkinnedMeshRenderer& skinned) {
    const auto posed = skinned.ShownMesh();
    Object& object = skinned.Owner();
    if (posed) {
      posed->Name = skinned.SharedMesh->Name + "_baked";
      object.GetOrAdd<MeshFilter>().SharedMesh = posed;
      object.Add<MeshRenderer>().SharedMaterials = skinned.SharedMaterials;
    }
    object.Remove(skinned);
  });
  const auto remove = [](auto& component) { component.Owner().Remove(component); };
  ForEachLive(SkinBindComponents, remove);
  ForEachLive(MorphComponents, remove);
  CollectComponents();
  skinBindBoneSources_ = {this};
  hiddenSkins_.clear();
}

}  // namespace Tovani::Ozu
