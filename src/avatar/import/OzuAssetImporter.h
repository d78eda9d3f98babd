#pragma once
#include "avatar/components/OzuRootComponent.h"
#include "avatar/import/AnimationClipBuilder.h"
#include "engine/loop/Routine.h"
#include "formats/ozu/OzuBundle.h"

namespace Tovani::Ozu {

// What is made of a package.
struct ImportOptions {
  bool IgnoreAsset = false;  // movements only
  bool IgnoreMesh = false, IgnoreMorph = false, IgnoreTexture = false;
  bool IgnoreAnimation = false;  // movements wait for ImportAnimationClips
  Ref<Object> AnimationRoot;     // clips move what stands below it; without one there are no clips
  AnimLayers AnimationLayers = AnimLayers::All;
  bool WithUnknownLayer = true;  // also clips for the asset's own bones
  bool CombineLayers = false;
  bool LegacyAnimation = false;  // twist bones stay where they are, and keep their tracks
  Ref<OzuRootComponent> HeadComponent, BodyComponent, OzuComponent;  // whose bones move
  int TextureMipLevel = 0, MinTextureRes = 0;
  // In place of those that OzuLoader names: under RGBA32 or ARGB32 for what can be seen through, under RGB24 for all else.
  std::map<TextureFormat, std::string> ReplacementShaders;
};

// Makes scene objects of a package: bones, meshes, materials, and the components that let the avatar wear them. They stand
// directly in the scene and stay inactive until somebody shows them. Movements become clips.
class OzuAssetImporter {
 public:
  using ImportOptions = Ozu::ImportOptions;
  using AnimationClipBuilder = Ozu::AnimationClipBuilder;
  static inline float DefaultAlphaCutOffB = 0.25f;  // what is fainter is a hole in clothes; from the next import on

  // Of the shape in the package; none when it holds movements only, or nothing that can be used.
  Ref<Object> OzuRootObject;
  Ref<OzuRootComponent> OzuComponent;
  std::vector<AnimationClipMap> AnimationClips;  // one map for each movement that gave clips; grows with each call

  // A normal map as skin takes it: its red in the alpha. One that has an alpha is such a map already.
  static std::shared_ptr<Texture> CreateEditorBumpMap(const std::shared_ptr<Texture>& texture);

  void Import(const OzuBundle& bundle, const ImportOptions& options = {});
  // The same in steps of a frame each, which are as small as one object. The bundle must outlive it.
  Routine ImportRoutine(const OzuBundle& bundle, ImportOptions options);
  void ImportAnimationClips(const ImportOptions& options);  // of the movements that were found so far

 private:
  std::string assetId_;
  std::vector<std::shared_ptr<Kru::Kru>> movements_;
};

}  // namespace Tovani::Ozu
