#pragma once
#include <map>

#include "base/IgnoringCase.h"
#include "engine/scene/Object.h"
#include "formats/kru/AnimationBlock.h"
#include "formats/ozu/AnimLayers.h"

class AnimationClip;

namespace Tovani::Ozu {

class OzuRootComponent;

using AnimationClipMap = std::map<AnimLayers, std::shared_ptr<AnimationClip>>;

// Which parts of a movement become clips.
struct WantedClips {
  AnimLayers AnimationLayers = AnimLayers::All;
  bool WithUnknownLayer = true;  // also what moves the asset itself
  bool CombineLayers = false;    // one clip for all of them
  bool LegacyAnimation = false;  // also the tracks of twist bones
};

// Cuts a movement into clips, one for each part of the avatar, so that her face can smile while her arms wave.
class AnimationClipBuilder {
 public:
  using BoneMap = MapIgnoringCase<Ref<Object>>;
  using TrackSet = Kru::AnimationBlock::TrackTable;

  // Whose bones move: the avatar's, and those of the asset that the movement came with. Each may be missing.
  AnimationClipBuilder(const Ref<OzuRootComponent>& head, const Ref<OzuRootComponent>& body, const Ref<OzuRootComponent>& own);

  // Empty when nothing of it moves anything below the root.
  AnimationClipMap CreateAnimationClip(const TrackSet& tracks, const Object& animationRoot, const std::string& assetId,
                                       const WantedClips& wanted) const;

  static std::string GetAnimationClipName(const std::string& assetId, AnimLayers layer);  // "3DPackages:...:animation.12.ozu:Head"
  static std::string GetRelativePath(const Object& target, const Object& root);  // empty when it doesn't stand below the root

  BoneMap OzuBones, HeadBones, UpperBodyBones, LowerBodyBones, LeftArmBones, RightArmBones;

 private:
  struct Part;
  std::vector<Part> Sorted(const TrackSet& tracks, bool withTwistBones) const;
  static std::shared_ptr<AnimationClip> Build(const std::string& assetId, AnimLayers layer, const std::vector<Part>& parts,
                                              const Object& root);
};

}  // namespace Tovani::Ozu
