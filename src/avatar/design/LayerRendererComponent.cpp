#include "avatar/design/LayerRendererComponent.h"

#include "avatar/components/MaterialComponent.h"
#include "engine/loop/Engine.h"

LayerRendererComponent::~LayerRendererComponent() {
  if (ResultTexture) ResultTexture->Destroy();
}

void LayerRendererComponent::GrabBaseTexture() {
  const auto material = Get<Tovani::Ozu::MaterialComponent>();
  if (!material) return;
  const LayerProperties base{material->Base(), {}, material->BaseColor()};
  Render(&base);
}

void LayerRendererComponent::GrabMaterialTexture() {
  const auto renderer = Get<SurfaceRenderer>();
  if (!renderer || renderer->SharedMaterials.empty()) return;
  const Material& material = *renderer->SharedMaterials[0];
  const LayerProperties base{material.GetTexture("_MainTex"), {}, material.GetColor("_Color")};
  Render(&base);
}

void LayerRendererComponent::RenderLayers() { Render(nullptr); }

void LayerRendererComponent::Render(const LayerProperties* base) {
  Object* object = Engine::Instance().FindByTag(TattooRendererComponent::Tag);
  const auto renderer = object ? object->Get<TattooRendererComponent>() : nullptr;
  if (!renderer || (base && !IsLive(base->Texture))) return;
  renderer->UsePingPong = true;
  renderer->SetRTQuality(ShaderBinaryBlend::Quality::R512, ShaderBinaryBlend::Colorbits::ARGB, true);
  renderer->PreRenderSetup(Name());
  if (base) renderer->RenderLayer(*base, true);
  for (const LayerProperties& layer : Layers) renderer->RenderLayer(layer);
  if (ResultTexture) ResultTexture->Destroy();
  ResultTexture = renderer->GetClonedTexture(false, Name(), true);
  renderer->PostRenderTeardown();
}

void LayerRendererComponent::AssignTextureToMaterial() {
  const auto renderer = Get<SurfaceRenderer>();
  if (!renderer || renderer->SharedMaterials.empty()) return;
  renderer->SharedMaterials[0]->SetTexture("_MainTex", ResultTexture);
  renderer->Overrides.Clear();  // they would hide it
}
