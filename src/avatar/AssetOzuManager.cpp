#include "avatar/AssetOzuManager.h"

#include "avatar/components/MaterialComponent.h"
#include "avatar/components/MaterialPropertyBlockSetter.h"
#include "avatar/import/OzuAssetImporter.h"
#include "avatar/import/OzuLoader.h"
#include "engine/loop/MainThread.h"
#include "engine/loop/TaskPool.h"
#include "formats/imaging/TextureDecoder.h"
#include "shell/ProjectPath.h"
#include "shell/ResourcesManager.h"

using namespace Tovani::Ozu;

namespace {

constexpr std::string_view BodyOzuFileNameFormat = "Female_body_new.ozu", HeadOzuFileNameFormat = "UniversalHead_new.ozu";

void UseShaders() {
  constexpr const char *TwoSided = "Transparent/Cutout/Diffuse TwoSided", *Skin = "Diffuse";
  OzuLoader::DefaultShader = OzuLoader::DefaultHairShader = TwoSided;
  OzuLoader::DefaultFaceShader = OzuLoader::DefaultUpperLimbsShader = OzuLoader::DefaultLowerLimbsShader = Skin;
  OzuLoader::DefaultSkinShader = Skin;
  OzuLoader::DefaultEyeShader = "Pellida/Surface/Eye Masked";
  OzuLoader::DefaultEyeLensShader = "Pellida/Surface/Eye";
  OzuLoader::DefaultEyeLashShader = "Transparent/Diffuse TwoSided";
}

// Nobody else sees the bundle before it is complete.
std::shared_ptr<OzuBundle> ReadBundle(const std::string& fileName, const OzuBundle::ExceptionCallback& exceptionCallback) {
  auto bundle = std::make_shared<OzuBundle>(fileName);
  if (const auto stream = ResourcesManager::GetStream(fileName)) bundle->Preload(*stream, exceptionCallback);
  return bundle;
}

// Of one package: the colours, and the alpha where it lies apart.
void ShowTextures(OzuRootComponent& asset, const AssetOzuManager::Textures& textures) {
  constexpr const char* properties[] = {"_MainTex", "_Alpha"};
  auto& setter = asset.Owner().GetOrAdd<MaterialPropertyBlockSetter>();
  setter.Renderers.assign(asset.MeshRenderers.begin(), asset.MeshRenderers.end());
  setter.Renderers.insert(setter.Renderers.end(), asset.SkinnedMeshRenderers.begin(), asset.SkinnedMeshRenderers.end());
  setter.TextureOverrides.clear();
  for (std::size_t i = 0; i < std::min(textures.size(), std::size(properties)); ++i)
    setter.TextureOverrides.push_back({properties[i], textures[i]});
  setter.UpdateMaterialPropertyBlock();
  setter.Apply();
}

}  // namespace

void AssetOzuManager::OnCreated() {
  if (BecomeInstance()) UseShaders();
}

void AssetOzuManager::OnDestroyed() {
  for (const auto& asset : imported_)
    if (asset) asset->Owner().DestroyLater();
  for (const auto& [key, shared] : textures_)
    for (const auto& texture : shared.textures) texture->Destroy();
}

void AssetOzuManager::Init(AssetOzuManagerInfo info) {
  ManagerInfo = std::move(info);
  ProjectPath::CreateFolders({ProjectPath::PathCombine(ProjectPath::SAVE_PATH(), {ManagerInfo.AvatarPath}),
                              ProjectPath::PathCombine(ProjectPath::SAVE_PATH(), {ManagerInfo.AnimationPath}),
                              ProjectPath::PathCombine(ProjectPath::SAVE_PATH(), {ManagerInfo.MaterialPath})});
  bodyPath_ = ProjectPath::PathCombine(ManagerInfo.AvatarPath, {BodyOzuFileNameFormat});
  headPath_ = ProjectPath::PathCombine(ManagerInfo.AvatarPath, {HeadOzuFileNameFormat});
}

// Packages

AssetOzuManager::Bundle AssetOzuManager::BundleOf(const std::string& fileName) {
  Bundle& bundle = bundles_[fileName];
  if (!bundle) bundle = std::make_shared<OzuBundle>(fileName);
  return bundle;
}

AssetOzuManager::Bundle AssetOzuManager::GetOzu(const std::string& fileName, const ExceptionCallback& exceptionCallback) {
  Bundle bundle = BundleOf(fileName);
  if (bundle->Loaded) return bundle;
  if (const auto stream = ResourcesManager::GetStream(fileName)) bundle->Preload(*stream, exceptionCallback);
  return bundle;
}

void AssetOzuManager::PreloadOzu(const std::vector<std::string>& fileNames, std::function<void(bool)> cb,
                                 ExceptionCallback exceptionCallback) {
  std::vector<std::string> left = fileNames;
  std::erase_if(left, [this](const std::string& name) { return BundleOf(name)->IsWhole() || !ResourcesManager::Exists(name); });
  if (bodyPath_.empty() || left.empty()) return cb ? cb(!bodyPath_.empty()) : void();
  const auto whenAllAreRead = std::shared_ptr<void>(nullptr, [cb = std::move(cb)](void*) {
    if (cb) MainThread::Post([cb] { cb(true); });
  });
  for (const std::string& fileName : left) ReadAhead(fileName, exceptionCallback, whenAllAreRead, !fetchedAnew_.contains(fileName));
}

// Asked whether there is something newer than a damaged one, the server would say for ever that there is nothing. What it has is fetched
// once: it may be damaged there, too.
void AssetOzuManager::ReadAhead(const std::string& fileName, const ExceptionCallback& exceptionCallback,
                                const std::shared_ptr<void>& whenAllAreRead, bool mayFetch) {
  const auto again = [=, this](bool isHere, auto&&...) {
    if (isHere) fetchedAnew_.insert(fileName);
    ReadAhead(fileName, exceptionCallback, whenAllAreRead, false);
  };
  const std::function<void(const Bundle&)> keep = Weakly(this, [=, this](const Bundle& read) {
    if (read->IsDamaged && mayFetch) return void(ResourcesManager::Instance()->LoadFromNetwork(fileName, Weakly(this, again)));
    if (Bundle& known = bundles_[fileName]; !known || !known->IsWhole()) known = read;
  });
  TaskPool::Shared().Run([fileName, exceptionCallback, keep] {
    MainThread::Post([read = ReadBundle(fileName, exceptionCallback), keep]() mutable { keep(read); });
  });
}

// Things to wear

Ref<OzuRootComponent> AssetOzuManager::Import(const OzuBundle& bundle) {
  OzuAssetImporter importer;
  ImportOptions options;
  options.TextureMipLevel = bundle.MinMipLevel;
  options.MinTextureRes = bundle.MinTextureRes;
  importer.Import(bundle, options);
  const auto root = importer.OzuComponent;
  if (!root) return nullptr;
  root->Owner().SetName(bundle.AssetId);
  root->Owner().ResetPlace();
  for (const auto& material : root->Materials) material->SetFloat("_AlphaTestRef", 0.95f);  // where there is one
  std::erase_if(imported_, [](const auto& asset) { return !asset; });
  imported_.push_back(root);
  return root;
}

Ref<OzuRootComponent> AssetOzuManager::SpawnAsset(const std::string& fileName, const ExceptionCallback& exceptionCallback,
                                                  int textureMipLevel, int minTextureRes) {
  const Bundle bundle = GetOzu(fileName, exceptionCallback);
  const auto asset = Import(*bundle);
  if (!asset) return nullptr;
  const Textures textures = GetTexture(*bundle, textureMipLevel, minTextureRes);
  if (!textures.empty()) ShowTextures(*asset, textures);
  return asset;
}

void AssetOzuManager::DespawnAsset(const Ref<OzuRootComponent>& asset) {
  if (!asset) return;
  if (const auto setter = asset->Get<MaterialPropertyBlockSetter>()) {
    setter->Reset();
    if (!setter->TextureOverrides.empty()) ReleaseTexture(setter->TextureOverrides.front().Value);
    setter->TextureOverrides.clear();
    setter->UpdateMaterialPropertyBlock();
  }
  asset->Owner().SetActive(false);  // a photo may be taken in this frame
  asset->Owner().DestroyLater();
}

Ref<OzuRootComponent> AssetOzuManager::SpawnSkin(const std::string& fileName, const ExceptionCallback& exceptionCallback,
                                                 int textureMipLevel, int minTextureRes) {
  const Bundle bundle = GetOzu(fileName, exceptionCallback);
  bundle->MinMipLevel = textureMipLevel;
  bundle->MinTextureRes = minTextureRes;
  const auto skin = Import(*bundle);
  if (!skin) throw std::runtime_error(Format("{0} has no shape", fileName));
  for (const auto& component : skin->MaterialComponents)
    if (const auto renderer = component->Get<SurfaceRenderer>()) component->Material = renderer->OwnMaterial();
  return skin;
}

Ref<OzuRootComponent> AssetOzuManager::SpawnBody(const ExceptionCallback& exceptionCallback, int textureMipLevel,
                                                 int minTextureRes) {
  return SpawnSkin(bodyPath_, exceptionCallback, textureMipLevel, minTextureRes);
}

Ref<OzuRootComponent> AssetOzuManager::SpawnHead(const ExceptionCallback& exceptionCallback) {
  const auto head = SpawnSkin(headPath_, exceptionCallback, 0, 0);
  if (Object* tongue = head->Owner().FindChild("tougue")) tongue->SetActive(false);
  return head;
}

// Their textures

AssetOzuManager::Textures AssetOzuManager::GetTexture(const OzuBundle& bundle, int textureMipLevel, int minTextureRes) {
  if (bundle.DecompressedTextures->IsEmpty()) return {};
  SharedTextures& shared = textures_[{minTextureRes, bundle.AssetId}];
  const auto& decoder = *bundle.DecompressedTextures->begin()->second;
  for (int i = int(shared.textures.size()); i < decoder.TextureCount(); ++i) {
    shared.textures.push_back(decoder.CreateTexture(i, textureMipLevel, minTextureRes));
    shared.textures.back()->Name = Format("{0}_{1}:{2}", bundle.AssetId, i == 0 ? "Main" : "Alpha", minTextureRes);
  }
  ++shared.wearers;
  return shared.textures;
}

void AssetOzuManager::ReleaseTexture(const std::shared_ptr<Texture>& texture) {
  const auto known = std::ranges::find_if(textures_, [&](const auto& entry) { return entry.second.textures.front() == texture; });
  if (known == textures_.end()) return LogInfo("Unable to find the ref counter!!:" + (texture ? texture->Name : ""));
  if (--known->second.wearers > 0) return;
  for (const auto& shared : known->second.textures) shared->Destroy();
  textures_.erase(known);
}
