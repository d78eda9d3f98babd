#include "avatar/CharacterComponent.h"

#include "avatar/components/MaterialComponent.h"
#include "base/Log.h"

using namespace Tovani::Ozu;

namespace {

constexpr float HeadScale = 0.93f;

Ref<Object> BoneOf(const OzuRootComponent& root, const std::string& name) {
  const auto* bone = root.Bones.Find(name);
  return bone ? *bone : nullptr;
}

}  // namespace

void CharacterComponent::SetBody(Ref<OzuRootComponent> body) {
  body_ = std::move(body);
  if (!body_) return;
  body_->Owner().SetName("Body");
  OzuRootComponent::SetParent(body_->Owner(), &Owner());
  bodyPlace_ = body_->Owner().LocalPosition();
  const auto take = [&](const char* bone, const char* name) -> Toe {
    const auto toe = BoneOf(*body_, bone);
    if (!toe) return {};
    toe->SetName(name);
    return {toe, toe->LocalPosition()};
  };
  leftToe_ = take("Bip01 L Toe0", "LToe");
  rightToe_ = take("Bip01 R Toe0", "RToe");
}

void CharacterComponent::SetHead(Ref<OzuRootComponent> head) {
  head_ = std::move(head);
  if (!head_) return;
  head_->Owner().SetName("Head");
  head_->AttachTo(body_, true);
  if (Object* neck = head_->Owner().Parent()) neck->SetLocalScale({HeadScale, HeadScale, HeadScale});
  StoreLocalTransform();
}

void CharacterComponent::StoreLocalTransform() {
  if (!head_ || !headPose_.empty()) return;
  for (const auto& [name, bone] : head_->Bones)
    if (bone) headPose_.push_back({bone, bone->LocalPosition(), bone->LocalRotation()});
}

void CharacterComponent::ResetLocalTransform() {
  for (const Pose& pose : headPose_)
    if (pose.bone) pose.bone->SetLocalPosition(pose.place), pose.bone->SetLocalRotation(pose.turn);
}

void CharacterComponent::Apply(const Ref<OzuRootComponent>& asset, int renderQueue) {
  Assets.push_back(asset);
  outwards_.emplace(renderQueue, asset);
  isHiddenSkinOld_ = true;
  const bool onHead = head_ && BoneOf(*head_, asset->ParentNode);
  asset->AttachTo(onHead ? head_ : body_);
  if (head_) asset->AddSkinBindBoneSource(head_);
  asset->AddSkinBindBoneSource(body_);
  asset->ApplySkinBind();
}

void CharacterComponent::Unapply(const Ref<OzuRootComponent>& asset) {
  asset->RemoveSkinBindBoneSource(body_);
  if (head_) asset->RemoveSkinBindBoneSource(head_);
  asset->ResetSkinBind();
  asset->Detach();
  std::erase(Assets, asset);
  std::erase_if(outwards_, [&](const auto& worn) { return worn.second == asset; });
  isHiddenSkinOld_ = true;
}

// From the outermost thing inwards: each hides what lies below it, and draws in what is wider. Her skin lies below all.
void CharacterComponent::HideCoveredSkin() {
  if (!std::exchange(isHiddenSkinOld_, false)) return;
  std::erase_if(outwards_, [](const auto& worn) { return !worn.second; });
  CoveredPoints covered;
  WornOver outer;
  for (auto first = outwards_.begin(); first != outwards_.end();) {
    const auto end = outwards_.upper_bound(first->first);
    for (auto at = first; at != end; ++at) at->second->HideCovered(covered), at->second->FitInto(outer.For(at->second->Outline));
    for (; first != end; ++first) covered |= first->second->Covers, outer.Add(first->second->Outline);
  }
  for (const auto& skin : {body_, head_})
    if (skin) skin->HideCovered(covered);
}

void CharacterComponent::SetShoesParameters(float heelheight, float shoeheight) {
  if (!body_ || !leftToe_.bone || !rightToe_.bone) return;
  for (const Toe& toe : {leftToe_, rightToe_}) toe.bone->SetLocalPosition(toe.place + Vec3(heelheight, 0, -heelheight));
  body_->Owner().SetLocalPosition(bodyPlace_ + Vec3(0, heelheight + shoeheight));
}

// By its depth, since sleeves make a gown wide.
float CharacterComponent::WidthOfHem() const {
  constexpr float Ankle = 0.12f;
  float width = 0;
  for (const auto& worn : Assets)
    for (const auto& part : worn->SkinnedMeshRenderers)
      if (const auto mesh = part->MeshAtRest(); mesh && mesh->Bounds().low.y < Ankle) width = std::max(width, mesh->Bounds().Size().z);
  return width;
}

float CharacterComponent::Height() const {
  float height = 0;
  for (const auto& worn : Assets)
    for (const auto& part : worn->SkinnedMeshRenderers)
      if (const auto mesh = part->MeshAtRest()) height = std::max(height, mesh->Bounds().high.y);
  return body_ ? height + body_->Owner().LocalPosition().y - bodyPlace_.y : height;
}

void CharacterComponent::ApplyFaceShape(const MapIgnoringCase<float>& properties) {
  if (!head_) return LogError("Set Head before apply face shape");
  head_->ResetMorphChannelParameters();
  head_->ApplyMorph(properties);
}

void CharacterComponent::ApplyMaterialCustomizer(const std::shared_ptr<MaterialCustomizer>& materialCustomizer) {
  MaterialCustomizers.push_back(materialCustomizer);
  if (body_) body_->ApplyMaterialCustomizers(materialCustomizer, false);
  if (head_) head_->ApplyMaterialCustomizers(materialCustomizer, false);
}

void CharacterComponent::UnapplyMaterialCustomizer(const std::shared_ptr<MaterialCustomizer>& materialCustomizer) {
  if (head_) head_->ApplyMaterialCustomizers(materialCustomizer, true);
  if (body_) body_->ApplyMaterialCustomizers(materialCustomizer, true);
  std::erase(MaterialCustomizers, materialCustomizer);
}

void CharacterComponent::RefreshMaterial(CosmeticPart part, bool compressed, ShaderBinaryBlend::Quality RTQuality,
                                         ShaderBinaryBlend::Colorbits RTColorType, TextureFormat tempformat) {
  const auto refresh = [&](OzuRootComponent& root, CosmeticPart parts) {
    root.SetRenderQuality(compressed, RTQuality, RTColorType, tempformat);
    root.RenderMaterials(parts);
  };
  if (body_ && Has(part, CosmeticPart::FullBody)) refresh(*body_, CosmeticPart(int(part) & int(CosmeticPart::FullBody)));
  if (head_ && Has(part, CosmeticPart::Head)) refresh(*head_, CosmeticPart::None);
}

void CharacterComponent::ClearTattooTemporaries() {
  for (const auto& root : {head_, body_})
    if (root)
      for (const auto& material : root->MaterialComponents) material->ForgetComposite();
}
