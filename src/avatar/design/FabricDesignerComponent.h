#pragma once
#include "avatar/components/TattooRendererComponent.h"
#include "engine/data/Material.h"
#include "engine/graphics/SkinnedMeshRenderer.h"

// Lets a designer try a picture or a colour on a whole asset, at whose root it stands, before the asset's first material gets it.
class FabricDesignerComponent : public Component {
 public:
  enum class Mode { RenderMode, LayerEdit, ColorEdit };

  std::shared_ptr<Material> Preview;  // what the asset shows while it is edited: its colour may be changed when that is designed
  LayerProperties Layer;              // lies on top
  Mode CurrentMode() const { return mode_; }

  void SetToLayerDesignerEditMaterial() { Edit(Mode::LayerEdit); }
  void SetToColorDesignerEditMaterial() { Edit(Mode::ColorEdit); }
  void ShowLayer();                // after each change of it
  void FinalizeDesign();           // colour and layer become part of the preview's picture
  void ExitEditModeAndFinalize();  // and that becomes the asset's own
  void ExitEditModeOriginal() { Exit(); }

 private:
  struct Part {
    Ref<SkinnedMeshRenderer> renderer;
    std::vector<std::shared_ptr<Material>> materials;  // that it shows otherwise
    PropertyBlock overrides;                           // would hide the design
  };

  void Edit(Mode mode);
  void Exit();
  std::shared_ptr<Material> Own() const;  // none when the asset has none

  Mode mode_ = Mode::RenderMode;
  Picture ground_;  // what the layer lies on
  Color groundColor_;
  std::vector<Part> parts_;
};
