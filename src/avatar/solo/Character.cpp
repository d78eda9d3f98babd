#include "avatar/solo/Character.h"

#include "avatar/import/OzuAssetImporter.h"
#include "base/Log.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/loop/Engine.h"

namespace Tovani::Ozu {

namespace {

constexpr float FadeSeconds = 0.5f;
constexpr std::string_view EndClip = "EndClip";

}  // namespace

Character& Character::Instantiate(const std::string& name) { return Engine::Instance().Scene().AddChild(name).Add<Character>(); }

// Her body

bool Character::Load(CharacterSex sex) {
  body_ = std::make_shared<OzuLoader>(sex == CharacterSex::Male ? "Avatar/Male_body_new.ozu" : "Avatar/Female_body_new.ozu");
  head_ = std::make_shared<OzuLoader>("Avatar/UniversalHead_new.ozu");
  if (!body_->Load() || !head_->Load() || !body_->OzuComponent || !head_->OzuComponent) return false;
  figure_ = &Owner().GetOrAdd<CharacterComponent>();
  figure_->SetBody(body_->OzuComponent);
  figure_->SetHead(head_->OzuComponent);
  for (const Loader& part : {body_, head_}) part->OzuComponent->Owner().SetActive(true);
  Owner().SetLayerOfTree(Owner().Layer());
  return true;
}

Bounds Character::FullBodyBounds() const {
  return SceneObjectExtensions::GetBounds(Owner());
}

void Character::OnLateFrame() {
  if (!EyesLookAt || !CharacterLoaded()) return;
  for (const char* name : {"Dummy_Leye", "Dummy_Reye"})
    if (Object* eye = Owner().FindChild(name)) eye->SetRotation(Quaternion::Looking(eye->Position() - EyesLookAt->Position(), eye->Up()));
}

// What she wears

void Character::Apply(const Loader& ozu) {
  if (!CharacterLoaded() || !ozu->Bundle.Loaded) return LogError(ozu->Bundle.FilePath + " can't be worn before she and it are loaded");
  if (ozu->FaceShape) figure_->ApplyFaceShape(*ozu->FaceShape);
  if (const auto& customizer = ozu->Bundle.MaterialCustomizer) {
    customizer->DecompressedTextures = ozu->Bundle.DecompressedTextures;
    figure_->ApplyMaterialCustomizer(customizer);
  }
  if (ozu->OzuComponent) {
    figure_->Apply(ozu->OzuComponent);
    ozu->OzuComponent->Owner().SetLayerOfTree(Owner().Layer());
    ozu->OzuComponent->Owner().SetActive(true);
  }
  Refresh();
}

void Character::UnApply(const Loader& ozu) {
  if (!CharacterLoaded()) return;
  if (ozu->FaceShape) figure_->ApplyFaceShape({});
  if (ozu->Bundle.MaterialCustomizer) figure_->UnapplyMaterialCustomizer(ozu->Bundle.MaterialCustomizer);
  if (ozu->OzuComponent) {
    ozu->OzuComponent->Owner().SetActive(false);
    figure_->Unapply(ozu->OzuComponent);
  }
  Refresh();
}

void Character::Refresh() {
  float heel = 0, shoe = 0;
  for (const auto& asset : figure_->Assets) heel = std::max(heel, asset->HeelHeight), shoe = std::max(shoe, asset->ShoeHeight);
  figure_->SetShoesParameters(heel, shoe);
  figure_->RefreshMaterial(CosmeticPart::All, false, ShaderBinaryBlend::Quality::R512, ShaderBinaryBlend::Colorbits::ARGB,
                           TextureFormat::RGBA32);
}

// How she moves

int Character::ApplyAnimation(const Loader& ozu, AnimLayers layers, Ended ended) {
  auto& player = Owner().GetOrAdd<AnimationPlayer>();
  int count = 0;
  for (const auto& [layer, clip] : ClipsOf(*ozu)) {
    if ((int(layer) & int(layers)) == 0) continue;
    if (!player.State(clip->Name)) player.AddClip(clip, clip->Name);
    const auto state = player.State(clip->Name);
    state->Layer = int(layer);
    state->Time = 0;
    playing_[layer] = {clip, ended};
    player.CrossFade(clip->Name, FadeSeconds);
    ++count;
  }
  return count;
}

const AnimationClipMap& Character::ClipsOf(const OzuLoader& ozu) {
  const auto [known, isNew] = clips_.try_emplace(ozu.Bundle.AssetId);
  if (!isNew || !CharacterLoaded()) return known->second;
  OzuAssetImporter importer;
  importer.Import(ozu.Bundle, {.IgnoreAsset = true, .AnimationRoot = &Owner(), .HeadComponent = figure_->Head(),
                               .BodyComponent = figure_->Body(), .OzuComponent = ozu.OzuComponent});
  if (importer.AnimationClips.empty()) return known->second;
  float length = 0;
  for (const auto& [layer, clip] : importer.AnimationClips.front()) length = std::max(length, clip->Length());
  for (const auto& [layer, clip] : importer.AnimationClips.front()) {
    clip->Events.push_back({length, std::string(EndClip), {}});
    known->second.emplace(layer == AnimLayers::Other1 ? FreeLayer() : layer, clip);
  }
  return known->second;
}

// Things that move by themselves don't stop each other, unless there are more than eight.
AnimLayers Character::FreeLayer() const {
  const auto isTaken = [this](AnimLayers layer) {
    return std::ranges::any_of(clips_, [&](const auto& package) { return package.second.contains(layer); });
  };
  for (int layer = int(AnimLayers::Other1); layer >= int(AnimLayers::Other8); layer >>= 1)
    if (!isTaken(AnimLayers(layer))) return AnimLayers(layer);
  return AnimLayers::Other1;
}

void Character::RemoveAnimation(const Loader& ozu) {
  const auto known = clips_.find(ozu->Bundle.AssetId);
  if (known == clips_.end()) return;
  if (const auto player = Get<AnimationPlayer>())
    for (const auto& [layer, clip] : known->second) player->RemoveClip(clip->Name);
  clips_.erase(known);
}

Ref<AnimationState> Character::StateOf(AnimLayers layer) const {
  const auto player = Get<AnimationPlayer>();
  const auto playing = playing_.find(layer);
  return player && playing != playing_.end() ? player->State(playing->second.clip->Name) : nullptr;
}

// A movement that another one has replaced may still come to its end.
void Character::OnAnimationEvent(const AnimationEvent& event) {
  if (event.method != EndClip || !event.state || event.state != StateOf(AnimLayers(event.state->Layer))) return;
  if (const Ended ended = playing_[AnimLayers(event.state->Layer)].ended) ended(*event.state);
}

}  // namespace Tovani::Ozu
