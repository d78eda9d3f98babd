#include "avatar/import/OzuAssetImporter.h"

#include "avatar/import/AssetMaker.h"
#include "formats/kru/Kru.h"
#include "formats/ozu/AssetXMLParser.h"

namespace Tovani::Ozu {

namespace {

void TakeDefinition(OzuRootComponent& root, const AssetXMLParser& definition) {
  if (!definition.ParentNode.empty()) root.ParentNode = definition.ParentNode;
  root.HasHeelHeight = definition.HasHeelHeight;
  root.HeelHeight = definition.HeelHeight;
  root.HasShoeHeight = definition.HasShoeHeight;
  root.ShoeHeight = definition.ShoeHeight;
  root.Covers = ReadCoveredPoints(definition.DisplayObject);
  root.Outline = Outline::Read(definition.Outline);
}

}  // namespace

std::shared_ptr<Texture> OzuAssetImporter::CreateEditorBumpMap(const std::shared_ptr<Texture>& texture) {
  if (!texture || HasAlpha(texture->Format())) return texture;
  Picture picture = texture->ToPicture();
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
    std::uint8_t* pixel = &picture.pixels[i];
    pixel[3] = std::exchange(pixel[0], 0), pixel[2] = 0;
  }
  return Texture::Of(std::move(picture), texture->Name);
}

void OzuAssetImporter::Import(const OzuBundle& bundle, const ImportOptions& options) {
  for (Routine routine = ImportRoutine(bundle, options); routine.Step();) {}
}

Routine OzuAssetImporter::ImportRoutine(const OzuBundle& bundle, ImportOptions options) {
  assetId_ = bundle.AssetId;
  OzuRootObject = nullptr;
  OzuComponent = nullptr;
  for (const auto& kru : bundle.KruLoaders) {
    if (kru->isAnimation()) movements_.push_back(kru);
    if (kru->isAnimation() || options.IgnoreAsset) continue;
    AssetMaker maker(bundle, *kru, options);
    while (maker.Step()) co_await NextFrame();
    OzuComponent = maker.Root();
  }
  if (OzuComponent) {
    OzuRootObject = &OzuComponent->Owner();
    if (bundle.AssetDefinition) TakeDefinition(*OzuComponent, *bundle.AssetDefinition);
    OzuComponent->CollectComponents();
    OzuComponent->ApplySkinBind();
  }
  ImportAnimationClips(options);
}

void OzuAssetImporter::ImportAnimationClips(const ImportOptions& options) {
  if (options.IgnoreAnimation || !options.AnimationRoot || movements_.empty()) return;
  const AnimationClipBuilder builder(options.HeadComponent, options.BodyComponent, options.OzuComponent);
  const WantedClips wanted{options.AnimationLayers, options.WithUnknownLayer, options.CombineLayers, options.LegacyAnimation};
  for (const auto& movement : movements_) {
    auto clips = builder.CreateAnimationClip(movement->AnimBlock->Tracks, *options.AnimationRoot, assetId_, wanted);
    if (!clips.empty()) AnimationClips.push_back(std::move(clips));
  }
}

}  // namespace Tovani::Ozu
