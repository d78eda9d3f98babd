#pragma once
#include "avatar/components/TattooRendererComponent.h"
#include "engine/data/Material.h"

// Lets a designer try a picture or a colour on a whole asset, at whose root it stands, before the asset's material gets it.
class FabricDesignerComponent : public Component {
 public:
  enum class Mode { RenderMode, LayerEdit, ColorEdit };

  std::shared_ptr<Material> Preview;  // what the asset shows while it is edited: its colour may be changed
  LayerProperties Layer;              // lies on top once the design is finalized
  Mode CurrentMode() const { return mode_; }

  void SetToLayerDesignerEditMaterial() { Edit(Mode::LayerEdit); }
  void SetToColorDesignerEditMaterial() { Edit(Mode::ColorEdit); }
  void FinalizeDesign();          // colour and layer become part of the preview's picture
  void ExitEditModeAndFinalize();  // and that becomes the asset's own
  void ExitEditModeOriginal() { Exit(); }

 private:
  void Edit(Mode mode);
  void Exit();
  void Show(const std::shared_ptr<Material>& material);
  std::shared_ptr<Material> Own() const;  // none when the asset has none

  Mode mode_ = Mode::RenderMode;
};
