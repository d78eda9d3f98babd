#include "avatar/solo/Character.h"

#include <numbers>

#include "avatar/import/OzuAssetImporter.h"
#include "base/Contains.h"
#include "base/Format.h"
#include "base/Log.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/loop/Engine.h"

namespace Tovani::Ozu {

namespace {

constexpr float FadeSeconds = 0.5f;
constexpr std::string_view EndClip = "EndClip";
constexpr const char* Tongue = "Dummy_tougue1";

}  // namespace

Character& Character::Instantiate(const std::string& name) { return Engine::Instance().Scene().AddChild(name).Add<Character>(); }

// Her body

void Character::Choose(CharacterSex sex) {
  body_ = std::make_shared<OzuLoader>(sex == CharacterSex::Male ? "Avatar/Male_body_new.ozu" : "Avatar/Female_body_new.ozu");
  head_ = std::make_shared<OzuLoader>("Avatar/UniversalHead_new.ozu");
}

bool Character::Load(CharacterSex sex) {
  Choose(sex);
  return body_->Load() && head_->Load() && Assemble();
}

Routine Character::LoadRoutine(CharacterSex sex) {
  Choose(sex);
  const Loader body = body_, head = head_;  // another call may choose others
  co_await body->LoadRoutine();
  co_await head->LoadRoutine();
  if (body == body_ && !Assemble()) LogError("The packages of " + Name() + " aren't there");
}

bool Character::Assemble() {
  if (!body_->OzuComponent || !head_->OzuComponent) return false;
  figure_ = &Owner().GetOrAdd<CharacterComponent>();
  figure_->SetBody(body_->OzuComponent);
  figure_->SetHead(head_->OzuComponent);
  for (const Loader& part : {body_, head_}) part->OzuComponent->Owner().SetActive(true);
  Owner().SetLayerOfTree(Owner().Layer());
  for (const char* name : {"UpperTooth", "LowerTooth", Tongue})
    if (Object* bone = Owner().FindChild(name)) mouth_[name] = {bone, bone->LocalPosition()};
  for (const auto& action : std::exchange(waiting_, {})) Safely("what waited for her", action);
  return true;
}

void Character::WhenLoaded(std::function<void()> action) {
  if (CharacterLoaded()) action();
  else waiting_.push_back(std::move(action));
}

Bounds Character::FullBodyBounds() const {
  return SceneObjectExtensions::GetBounds(Owner());
}

Bounds Character::FaceBounds() const { return CharacterLoaded() ? SceneObjectExtensions::GetBounds(figure_->Head()->Owner()) : Bounds(); }

void Character::OnLateFrame() {
  if (!CharacterLoaded()) return;
  MoveMouth();
  TurnEyes();
}

void Character::TurnEyes() const {
  for (const auto& [bone, ball] : {std::pair("Dummy_Leye", "girl_head.0"), {"Dummy_Reye", "girl_head.1"}}) {
    Object *eye = Owner().FindChild(bone), *mesh = Owner().FindChild(ball);
    if (eye && EyesLookAt) eye->SetRotation(Quaternion::Looking(eye->Position() - EyesLookAt->Position(), eye->Up()));
    if (!UpdateEyesAnimation || !eye || !mesh || eye->FindChild(ball)) continue;
    if (const auto material = mesh->Get<MaterialComponent>()) UpdateEyesTextureOffset(*material, eye->LocalAngles(), 0.6f, {1, 1});
  }
}

void Character::UpdateEyesTextureOffset(const MaterialComponent& eye, Vec3 localAngles, float multiplier, Vec2 eyeScaling) {
  if (!eye.Material) return;
  constexpr float PerDegree = std::numbers::pi_v<float> / 360;
  const auto turned = [&](float degrees) { return (degrees > 180 ? degrees - 360 : degrees) * multiplier * PerDegree; };
  const Vec2 whole(1 / eyeScaling.x, 1 / eyeScaling.y), away = Vec2(turned(localAngles.y), -turned(localAngles.x)) * whole;
  const auto place = [&](const char* picture, Vec2 scale) {
    eye.Material->SetTextureScale(picture, scale);
    eye.Material->SetTextureOffset(picture, Vec2(0.5f, 0.5f) - scale / 2 + away);
  };
  for (const char* picture : {"_MainTex", "_EyeTex", "_PupilTex"}) place(picture, whole);
  place("_ContactLensTex", whole * 2);  // a lens covers the middle half
}

// Teeth and tongue stay behind the lips of a face whose mouth stands higher or lower.
void Character::MoveMouth() const {
  const float* up = figure_->Head()->MorphChannelParameters.Find("mouth_up");
  if (!up) return;
  const float way = (50 - *up) / 50;
  const bool isLow = way > 0;
  const Vec3 teeth = Vec3(0, 0.006f) * way * (isLow ? 1 : 0.5f);
  const Vec3 tongue = isLow ? Vec3(0, 0.006f, 0.01f) * way * 1.2f : Vec3(0, 0.006f, -0.01f) * way * 0.25f;
  for (const auto& [name, bone] : mouth_)
    if (bone.first) bone.first->SetLocalPosition(bone.second + (name == Tongue ? tongue : teeth));
}

// What she wears

void Character::Apply(const Loader& ozu) {
  if (!CharacterLoaded() || !ozu->Bundle.Loaded) return LogError(ozu->Bundle.FilePath + " can't be worn before she and it are loaded");
  if (Contains(worn_, ozu)) return;
  worn_.push_back(ozu);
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
  if (!CharacterLoaded() || std::erase(worn_, ozu) == 0) return;
  if (ozu->FaceShape) figure_->ApplyFaceShape({});
  if (ozu->Bundle.MaterialCustomizer) figure_->UnapplyMaterialCustomizer(ozu->Bundle.MaterialCustomizer);
  if (ozu->OzuComponent) {
    ozu->OzuComponent->Owner().SetActive(false);
    figure_->Unapply(ozu->OzuComponent);
  }
  Refresh();
}

void Character::RemoveAllItems() {
  for (const Loader& ozu : std::vector(worn_)) UnApply(ozu);
}

void Character::Refresh() {
  float heel = 0, shoe = 0;
  for (const auto& asset : figure_->Assets) heel = std::max(heel, asset->HeelHeight), shoe = std::max(shoe, asset->ShoeHeight);
  if (UpdateHeel) figure_->SetShoesParameters(heel, shoe);
  figure_->HideCoveredSkin();
  figure_->RefreshMaterial(CosmeticPart::All, false, ShaderBinaryBlend::Quality::R512, ShaderBinaryBlend::Colorbits::ARGB,
                           TextureFormat::RGBA32);
}

// How she moves

int Character::ApplyAnimation(const Loader& ozu, AnimLayers layers, Ended ended, std::size_t ClipIndex) {
  if (!CharacterLoaded()) {
    waiting_.push_back([=, this] { ApplyAnimation(ozu, layers, ended, ClipIndex); });
    return 0;
  }
  const auto& movements = ClipsOf(*ozu);
  if (ClipIndex >= movements.size()) return LogError(Format("{0} has no movement {1}", ozu->Bundle.FilePath, ClipIndex)), 0;
  if (ozu->OzuComponent) Apply(ozu);
  auto& player = Owner().GetOrAdd<AnimationPlayer>();
  int count = 0;
  for (const auto& [layer, clip] : movements[ClipIndex]) {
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

void Character::ReturnIdleCallback(AnimationState& state) {
  if (idle) ApplyAnimation(idle, AnimLayers(state.Layer), LoopAnimationcallback);
}

const std::vector<AnimationClipMap>& Character::ClipsOf(const OzuLoader& ozu) {
  const auto [known, isNew] = clips_.try_emplace(ozu.Bundle.AssetId);
  if (!isNew) return known->second;
  OzuAssetImporter importer;
  importer.Import(ozu.Bundle, {.IgnoreAsset = true, .AnimationRoot = &Owner(), .HeadComponent = figure_->Head(),
                               .BodyComponent = figure_->Body(), .OzuComponent = ozu.OzuComponent});
  const AnimLayers free = FreeLayer();
  for (const AnimationClipMap& movement : importer.AnimationClips) {
    const std::size_t index = known->second.size();
    auto& clips = known->second.emplace_back();
    float length = 0;
    for (const auto& [layer, clip] : movement) length = std::max(length, clip->Length());
    for (const auto& [layer, clip] : movement) {
      if (index > 0) clip->Name = Format("{0}:{1}", index, clip->Name);
      clip->Events.push_back({length, std::string(EndClip), {}});
      clips.emplace(layer == AnimLayers::Other1 ? free : layer, clip);
    }
  }
  return known->second;
}

// Things that move by themselves don't stop each other, unless there are more than eight.
AnimLayers Character::FreeLayer() const {
  const auto isTaken = [this](AnimLayers layer) {
    return std::ranges::any_of(clips_, [&](const auto& package) {
      return std::ranges::any_of(package.second, [&](const AnimationClipMap& clips) { return clips.contains(layer); });
    });
  };
  for (int layer = int(AnimLayers::Other1); layer >= int(AnimLayers::Other8); layer >>= 1)
    if (!isTaken(AnimLayers(layer))) return AnimLayers(layer);
  return AnimLayers::Other1;
}

void Character::RemoveAnimation(const Loader& ozu) {
  const auto known = clips_.find(ozu->Bundle.AssetId);
  if (known == clips_.end()) return;
  if (const auto player = Get<AnimationPlayer>())
    for (const auto& movement : known->second)
      for (const auto& [layer, clip] : movement) player->RemoveClip(clip->Name);
  clips_.erase(known);
  if (ozu->OzuComponent) UnApply(ozu);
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
