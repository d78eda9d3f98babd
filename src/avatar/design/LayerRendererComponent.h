#pragma once
#include "avatar/components/TattooRendererComponent.h"

// Lays pictures over a surface, for whoever designs fabrics, and keeps the result until it is good enough to be shown.
class LayerRendererComponent : public Component {
 public:
  ~LayerRendererComponent() override;

  std::vector<LayerProperties> Layers;     // from the bottom up
  std::shared_ptr<Texture> ResultTexture;  // owned

  void GrabBaseTexture();      // layers over the material as it was made
  void GrabMaterialTexture();  // over the material as it looks now
  void RenderLayers();         // over nothing
  void AssignTextureToMaterial();

 private:
  void Render(const LayerProperties* base);
};
