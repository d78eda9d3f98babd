#include "avatar/design/FabricDesignerComponent.h"

#include "avatar/components/OzuRootComponent.h"

using Tovani::Ozu::OzuRootComponent;

std::shared_ptr<Material> FabricDesignerComponent::Own() const {
  const auto root = Get<OzuRootComponent>();
  return root && !root->Materials.empty() ? root->Materials[0] : nullptr;
}

void FabricDesignerComponent::Show(const std::shared_ptr<Material>& material) {
  for (const auto& renderer : Get<OzuRootComponent>()->SkinnedMeshRenderers)
    if (renderer) renderer->SharedMaterials = {material};
}

void FabricDesignerComponent::Edit(Mode mode) {
  const auto own = Own();
  if (!own) return;
  mode_ = mode;
  Layer = {};
  Preview = own->Copy();
  Show(Preview);
}

void FabricDesignerComponent::FinalizeDesign() {
  const auto shown = Preview ? Preview->GetTexture("_MainTex") : nullptr;
  if (!shown) return;
  const Picture base = shown->ToPicture(), layer = IsLive(Layer.Texture) ? Layer.Texture->ToPicture() : Picture();
  LayeredPicture design(512, 512, {0, 0, 0, 0});
  design.Add({base, Preview->GetColor("_Color")});
  if (layer.width > 0) design.Add({layer, Layer.Color, Layer.Tiling, Layer.Offset, Layer.RotDegrees});
  Preview->SetTexture("_MainTex", Texture::Of(design.Take(), "design"));
  Preview->SetColor("_Color", {});
  Layer = {};
}

void FabricDesignerComponent::ExitEditModeAndFinalize() {
  if (const auto own = Own(); own && Preview) *own = *Preview;
  Exit();
}

void FabricDesignerComponent::Exit() {
  if (!Preview) return;
  Show(Own());
  Preview = nullptr;
  mode_ = Mode::RenderMode;
}
