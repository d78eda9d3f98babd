#include "avatar/design/FabricDesignerComponent.h"

#include "avatar/components/OzuRootComponent.h"

using Tovani::Ozu::OzuRootComponent;

std::shared_ptr<Material> FabricDesignerComponent::Own() const {
  const auto root = Get<OzuRootComponent>();
  return root && !root->Materials.empty() ? root->Materials[0] : nullptr;
}

void FabricDesignerComponent::Edit(Mode mode) {
  const auto own = Own();
  const auto picture = own ? own->GetTexture("_MainTex") : nullptr;
  if (!picture) return;
  Exit();
  mode_ = mode;
  Layer = {};
  Preview = own->Copy();
  ground_ = picture->ToPicture();
  groundColor_ = own->GetColor("_Color");
  for (const auto& renderer : Get<OzuRootComponent>()->SkinnedMeshRenderers)
    if (renderer) parts_.push_back({renderer, std::exchange(renderer->SharedMaterials, {Preview}), std::exchange(renderer->Overrides, {})});
}

void FabricDesignerComponent::ShowLayer() {
  if (!Preview) return;
  LayeredPicture design(512, 512, {0, 0, 0, 0});
  design.Add({ground_, groundColor_});
  if (IsLive(Layer.Texture)) design.Add({Layer.Texture->ToPicture(), Layer.Color, Layer.Tiling, Layer.Offset, Layer.RotDegrees});
  Preview->SetTexture("_MainTex", Texture::Of(design.Take(), "design"));
  Preview->SetColor("_Color", {});
}

void FabricDesignerComponent::FinalizeDesign() {
  if (!Preview) return;
  if (mode_ == Mode::ColorEdit) groundColor_ = Preview->GetColor("_Color");
  ShowLayer();
  Layer = {};
  ground_ = Preview->GetTexture("_MainTex")->ToPicture();
  groundColor_ = {};
}

void FabricDesignerComponent::ExitEditModeAndFinalize() {
  if (const auto own = Own(); own && Preview) {
    *own = *Preview;
    for (Part& part : parts_) part.overrides.Clear();
  }
  Exit();
}

void FabricDesignerComponent::Exit() {
  for (auto& [renderer, materials, overrides] : std::exchange(parts_, {}))
    if (renderer) renderer->SharedMaterials = std::move(materials), renderer->Overrides = std::move(overrides);
  Preview = nullptr;
  mode_ = Mode::RenderMode;
}
