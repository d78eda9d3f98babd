#pragma once
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "avatar/CharacterComponent.h"
#include "avatar/import/AnimationClipBuilder.h"
#include "formats/ozu/OzuBundle.h"
#include "shell/SceneManager.h"

// Folders of packages, below the save folder.
struct AssetOzuManagerInfo {
  std::string AvatarPath, AnimationPath, MaterialPath;
};

// Owns the avatar's packages: reads each once, makes bodies, heads and clothes of them, and shares their textures and movements
// among all who wear them. A package whose file is missing gives nothing, and is tried again at the next question.
class AssetOzuManager : public SceneManager<AssetOzuManager> {
 public:
  using OzuBundle = Tovani::Ozu::OzuBundle;
  using OzuRootComponent = Tovani::Ozu::OzuRootComponent;
  using Bundle = std::shared_ptr<OzuBundle>;
  using Textures = std::vector<std::shared_ptr<Texture>>;
  using ExceptionCallback = OzuBundle::ExceptionCallback;  // hears of damaged packages

  AssetOzuManagerInfo ManagerInfo;
  void Init(AssetOzuManagerInfo info);  // first of all

  Bundle BodyOzu() { return BundleOf(bodyPath_); }  // maybe not read yet
  Bundle HeadOzu() { return BundleOf(headPath_); }
  void PreLoadBody() { GetOzu(bodyPath_); }
  void PreLoadHead() { GetOzu(headPath_); }
  // Reads packages on other threads, and fetches those anew that are damaged. True once all that exist are there, which may be inside the
  // call; false when there are no folders yet.
  void PreloadOzu(const std::vector<std::string>& fileNames, std::function<void(bool)> cb,
                  ExceptionCallback exceptionCallback = {});
  Bundle GetOzu(const std::string& fileName, const ExceptionCallback& exceptionCallback = {});  // never none, but maybe empty

  // Inactive until somebody wears it; none when the package has no shape. Goes back with DespawnAsset().
  Ref<OzuRootComponent> SpawnAsset(const std::string& fileName, const ExceptionCallback& exceptionCallback, int textureMipLevel = 0,
                                   int minTextureRes = 0);
  void DespawnAsset(const Ref<OzuRootComponent>& asset);
  // With materials of their own, to be painted. Throw when the package has no shape.
  Ref<OzuRootComponent> SpawnBody(const ExceptionCallback& exceptionCallback, int textureMipLevel = 0, int minTextureRes = 0);
  Ref<OzuRootComponent> SpawnHead(const ExceptionCallback& exceptionCallback);

  int SharedTextureCount() const { return int(textures_.size()); }  // packages whose textures somebody wears

  // How the parts of the avatar move; parts that the package leaves alone are missing.
  const Tovani::Ozu::AnimationClipMap& GetAnimationClips(const std::string& fileName,
                                                         const ExceptionCallback& exceptionCallback = {});
  // The movements that come with a worn thing, which may move itself as well as its wearer. They are kept in the bundle.
  void ImportAnimation(OzuBundle& bundle, const Ref<OzuRootComponent>& worn, Object& wearer);
  static std::string GetAnimationPath(int animationAssetId);  // empty for an id below 1

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  struct SharedTextures {
    Textures textures;
    int wearers = 0;
  };

  Bundle BundleOf(const std::string& fileName);
  void ReadAhead(const std::string& fileName, const ExceptionCallback& exceptionCallback, const std::shared_ptr<void>& whenAllAreRead,
                 bool mayFetch);
  Ref<OzuRootComponent> Import(const OzuBundle& bundle);
  Ref<OzuRootComponent> SpawnSkin(const std::string& fileName, const ExceptionCallback& exceptionCallback, int textureMipLevel,
                                  int minTextureRes);
  Textures GetTexture(const OzuBundle& bundle, int textureMipLevel, int minTextureRes);
  void ReleaseTexture(const std::shared_ptr<Texture>& texture);
  CharacterComponent& FemaleBone();

  std::string bodyPath_, headPath_;
  std::unordered_map<std::string, Bundle> bundles_;  // by their paths, for the whole run
  std::set<std::string> fetchedAnew_;                // those that were damaged here
  std::map<std::pair<int, std::string>, SharedTextures> textures_;  // by smallest resolution and package
  std::unordered_map<std::string, Tovani::Ozu::AnimationClipMap> clips_;  // by package
  std::vector<Ref<OzuRootComponent>> imported_;
  Ref<CharacterComponent> femaleBone_;  // an unseen skeleton: clips are fitted to its bones
};
