#pragma once
#include "avatar/components/CopiedMaps.h"
#include "avatar/components/CosmeticPart.h"
#include "avatar/components/HiddenSkin.h"
#include "avatar/components/ShaderBinaryBlend.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/scene/Object.h"
#include "formats/ozu/MaterialCustomizer.h"

namespace Tovani::Ozu {

class MaterialComponent;
class MorphComponent;
class SkinBindComponent;

// Who copies an asset needn't know its parts.
template <class Part> using Parts = std::vector<Ref<Part>>;
void CopyValue(const Parts<MaterialComponent>& from, Parts<MaterialComponent>& to, const Copies& copies);
void CopyValue(const Parts<MorphComponent>& from, Parts<MorphComponent>& to, const Copies& copies);
void CopyValue(const Parts<SkinBindComponent>& from, Parts<SkinBindComponent>& to, const Copies& copies);

// Stands at the root of everything that was made from a package: a body, a head, a dress. Through it the avatar hangs the thing
// on herself, binds it to her bones, colours and reshapes it. What it owns is freed with it and its copies.
class OzuRootComponent : public Component {
 public:
  ~OzuRootComponent() override;

  std::string ParentNode;  // the bone of the wearer that it hangs from
  bool HasShoeHeight = false, HasHeelHeight = false;
  float ShoeHeight = 0, HeelHeight = 0;
  CoveredPoints Covers;  // of the skin below it
  Ozu::Outline Outline;  // what is worn below it fits inside

  MapIgnoringCase<Ref<Object>> Bones;  // by name
  std::vector<Ref<Object>> VisualObjects;
  std::vector<std::shared_ptr<Texture>> Textures;    // owned
  std::vector<std::shared_ptr<Material>> Materials;  // owned
  MapIgnoringCase<float> MorphChannelParameters;     // 0 to 100

  // All that stand below it, in the order of the tree.
  std::vector<Ref<SkinBindComponent>> SkinBindComponents;
  std::vector<Ref<MorphComponent>> MorphComponents;
  std::vector<Ref<MaterialComponent>> MaterialComponents;
  std::vector<Ref<MeshFilter>> MeshFilters;
  std::vector<Ref<MeshRenderer>> MeshRenderers;
  std::vector<Ref<SkinnedMeshRenderer>> SkinnedMeshRenderers;
  void CollectComponents();  // fills these six

  bool CleanUpOnDestroy = true;  // false: its textures and materials go on living where others hold them
  int TextureMipLevel = 0;       // how many of the largest levels its textures leave out
  int MinTextureRes = 0;         // but none that is no wider than this

  // The bone map, for things whose skeleton changes. Bones without a renderer only.
  void AddBone(Object& bone);     // when it stands below this object. Throws when the name is taken
  void AddAllBones(Object& bone);  // with the active ones below it
  void RemoveBone(const Object& bone);
  void RemoveAllBones(Object& bone);

  // Below the bone of the target that ParentNode names; else a head goes to "Bip01 Head", and all others to the target's root. The skin
  // of a head is bound to the target's bones, too, so that her neck bends.
  void AttachTo(Ref<OzuRootComponent> target, bool isHead = false);
  void Detach() { SetParent(Owner(), nullptr); }
  static void SetParent(Object& object, Object* parent);  // exactly at the parent's place
  void SetLayer(int layer);  // of all bones and visible objects

  // Skinned meshes look for their bones in these, and the last one that has a bone of the name wins.
  void AddSkinBindBoneSource(Ref<OzuRootComponent> source);
  void RemoveSkinBindBoneSource(Ref<OzuRootComponent> source);
  void ApplySkinBind();  // binds what isn't bound yet
  void ResetSkinBind();
  int CheckSkinBind() const;  // how many bones are missing

  void ApplyMorph(const MapIgnoringCase<float>& morphChannelParameters);
  void ResetMorphChannelParameters();  // the shape follows with the next ApplyMorph

  void ApplyMaterialCustomizers(const std::shared_ptr<MaterialCustomizer>& mc, bool IsUndo);  // each material once
  void SetRenderQuality(bool compressed, ShaderBinaryBlend::Quality RTQuality, ShaderBinaryBlend::Colorbits RTColorType,
                        TextureFormat tempformat);
  void RenderMaterials(CosmeticPart specificPart);  // every part whose bit is set; None is all of them

  // Leaves out the triangles that lie under something worn: under all that is drawn above this.
  void HideCovered(const CoveredPoints& covered);
  void FitInto(const Ozu::Outline& outer);  // narrower where something worn over it is

  // The texture of that key (or name): the one that it has already, or a new one of the decoder's surface (0 colour, 1 alpha).
  std::shared_ptr<Texture> CreateTexture(const std::string& textureName, const DecodedTextures* decompressedTextures, TextureWrap wrap,
                                         int textureIndex = 0, const std::string& key = {});
  std::shared_ptr<Texture> LoadTexture(const std::string& textureName, const DecodedTextures* decompressedTextures, TextureWrap wrap,
                                       int textureIndex = 0, const std::string& key = {}) const;  // always new, and the caller's
  void RemoveTexture(const std::string& textureName, const std::string& key = {});
  // The only decoder answers to every name. None when there is no such one.
  static std::shared_ptr<Imaging::TextureDecoder> TryGetTextureDecoder(const std::string& textureName,
                                                                       const DecodedTextures* decompressedTextures);

  void BakeMesh();  // stands still from then on, as it is posed now

 private:
  std::vector<Ref<OzuRootComponent>> skinBindBoneSources_;
  std::vector<HiddenSkin>& HiddenSkins();
  std::vector<HiddenSkin> hiddenSkins_;  // from the first use on
  std::shared_ptr<const int> owners_ = std::make_shared<const int>();  // it and its copies

 public:
  using Root = OzuRootComponent;
  struct Fields
      : FieldList<&Root::ParentNode, &Root::HasShoeHeight, &Root::HasHeelHeight, &Root::ShoeHeight, &Root::HeelHeight, &Root::Covers,
                  &Root::Outline, &Root::Bones, &Root::VisualObjects, &Root::Textures, &Root::Materials, &Root::MorphChannelParameters,
                  &Root::SkinBindComponents, &Root::MorphComponents, &Root::MaterialComponents, &Root::MeshFilters, &Root::MeshRenderers,
                  &Root::SkinnedMeshRenderers, &Root::CleanUpOnDestroy, &Root::TextureMipLevel, &Root::MinTextureRes,
                  &Root::skinBindBoneSources_, &Root::owners_> {};
};

}  // namespace Tovani::Ozu
