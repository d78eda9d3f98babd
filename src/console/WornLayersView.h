#pragma once
#include <map>

#include "avatar/EquipableAssetController.h"
#include "avatar/EquipmentController.h"
#include "engine/ui/Button.h"
#include "ui/BaseView.h"

// Which layer each thing takes that she wears, and why the last change took something off.
class WornLayersViewModel : public BaseViewModel {
 public:
  const std::string& Layers() const { return layers_; }
  const std::string& Changes() const { return changes_; }
  void Look(EquipmentController& clothes);  // once a frame

 private:
  using Product = EquipmentController::Product;
  using Products = std::vector<Product>;

  void ReadLayers();
  void ReadChanges(EquipmentController& clothes, const Products& before);

  Products worn_;
  std::string layers_, changes_;
};

// Stays over the game while she is dressed.
class WornLayersView : public UIView<WornLayersViewModel>, public IDebugView {
 public:
  Ref<::Text> Layers, Changes;
  Ref<Button> CloseBtn;
  struct Fields : ViewFields<&WornLayersView::Layers, &WornLayersView::Changes, &WornLayersView::CloseBtn> {};

  void FinishInit() override;
  void OnFrame() override;
};
