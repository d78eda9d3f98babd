#include "engine/graphics/SurfaceRenderer.h"

#include "engine/graphics/Figures.h"
#include "engine/loop/Engine.h"

std::shared_ptr<Material> SurfaceRenderer::OwnMaterial() {
  if (SharedMaterials.empty() || !IsLive(SharedMaterials.front())) return nullptr;
  auto& first = SharedMaterials.front();
  if (own_.lock() != first) own_ = first = first->Copy();
  return first;
}

::Bounds SurfaceRenderer::Bounds() const {
  const auto mesh = ShownMesh();
  return mesh ? mesh->Bounds().MovedBy(Owner().LocalToWorld()) : ::Bounds();
}

void SurfaceRenderer::OnEnabled() { Engine::Instance().Figures().Add(*this); }
void SurfaceRenderer::OnDisabled() { Engine::Instance().Figures().Remove(*this); }
