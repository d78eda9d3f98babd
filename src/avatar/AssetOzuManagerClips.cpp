// The movements of the avatar and of what she wears.
#include "avatar/AssetOzuManager.h"
#include "avatar/import/OzuAssetImporter.h"
#include "engine/animation/AnimationPlayer.h"

using namespace Tovani::Ozu;

namespace {

ImportOptions ClipsFor(const CharacterComponent& skeleton) {
  ImportOptions options;
  options.IgnoreAsset = true;
  options.AnimationRoot = &skeleton.Owner();
  options.BodyComponent = skeleton.Body();
  options.HeadComponent = skeleton.Head();
  return options;
}

Ref<OzuRootComponent> ImportBones(const OzuBundle& bundle) {
  ImportOptions options;
  options.IgnoreMesh = options.IgnoreMorph = options.IgnoreTexture = options.IgnoreAnimation = true;
  OzuAssetImporter importer;
  importer.Import(bundle, options);
  return importer.OzuComponent;
}

}  // namespace

std::string AssetOzuManager::GetAnimationPath(int animationAssetId) {
  return animationAssetId < 1 ? "" : Format("3DPackages/Animation/animation.{0}.ozu", animationAssetId);
}

const AnimationClipMap& AssetOzuManager::GetAnimationClips(const std::string& fileName,
                                                           const ExceptionCallback& exceptionCallback) {
  static const AnimationClipMap none;
  if (const auto known = clips_.find(fileName); known != clips_.end()) return known->second;
  const Bundle bundle = GetOzu(fileName, exceptionCallback);
  if (!bundle->HasAnimations()) return none;
  OzuAssetImporter importer;
  importer.Import(*bundle, ClipsFor(FemaleBone()));
  if (importer.AnimationClips.empty()) return none;
  return clips_[fileName] = std::move(importer.AnimationClips.front());
}

void AssetOzuManager::ImportAnimation(OzuBundle& bundle, const Ref<OzuRootComponent>& worn, Object& wearer) {
  OzuAssetImporter importer;
  ImportOptions options = ClipsFor(FemaleBone());
  options.OzuComponent = worn;
  const auto keepFirst = [&] {
    if (!importer.AnimationClips.empty()) bundle.AnimationClips.push_back(std::move(importer.AnimationClips.front()));
    importer.AnimationClips.clear();
  };
  importer.Import(bundle, options);
  keepFirst();
  if (!worn) return;
  options.AnimationRoot = &wearer;
  importer.ImportAnimationClips(options);
  keepFirst();
}

// Made anew as long as the body isn't there yet.
CharacterComponent& AssetOzuManager::FemaleBone() {
  if (femaleBone_ && femaleBone_->Head()) return *femaleBone_;
  if (femaleBone_) femaleBone_->Owner().Destroy();
  auto& skeleton = Owner().AddChild("FemaleBone").Add<CharacterComponent>();
  femaleBone_ = &skeleton;
  skeleton.SetBody(ImportBones(*GetOzu(bodyPath_)));
  if (skeleton.Body()) skeleton.SetHead(ImportBones(*GetOzu(headPath_)));
  if (!skeleton.Head()) return skeleton;
  skeleton.Body()->Owner().SetLocalAngles({0, 180, 0});
  skeleton.Body()->Owner().SetActive(true);
  skeleton.Head()->Owner().SetActive(true);
  return skeleton;
}
