#include "console/WornLayersView.h"

#include "avatar/CharacterManager.h"
#include "base/Contains.h"
#include "data/db/Item.h"
#include "data/db/Product.h"
#include "engine/ui/LayoutType.h"
#include "ui/UIViewController.h"

static const Registered<WornLayersView> registered;

using Tovani::CharacterSystem::EquipableAssetController;

namespace {

using Product = EquipmentController::Product;

std::string NameOf(const Product& product) { return Format("{0} ({1})", product->LocaleName(), product->ProductId); }

// The layer of the worn thing that the other one needs free; 0 for none.
int ClearedLayer(EquipmentController& clothes, const Product& putOn, const Product& worn) {
  if (!putOn->Item() || !worn->Item()) return 0;
  for (const int layer : putOn->Item()->GetConflictLayerIds())
    for (const int cleared : clothes.DisplacedLayers(layer))
      if (Contains(worn->Item()->GetConflictLayerIds(), cleared)) return cleared;
  return 0;
}

}  // namespace

void WornLayersViewModel::Look(EquipmentController& clothes) {
  if (clothes.GetEquippedItems() == worn_) return;
  const Products before = std::exchange(worn_, clothes.GetEquippedItems());
  ReadLayers();
  ReadChanges(clothes, before);
  OnPropertyChanged<&WornLayersViewModel::Layers>();
  OnPropertyChanged<&WornLayersViewModel::Changes>();
}

void WornLayersViewModel::ReadLayers() {
  EquipableAssetController::Assets assets;
  std::map<const void*, Product> products;
  for (const Product& product : worn_)
    if (const auto item = product->Item()) assets.push_back(item), products[assets.back().get()] = product;
  EquipableAssetController controller;
  controller.ResetEquippedAssets(assets);
  layers_.clear();
  for (const auto& [layer, asset] : controller.LayerAssets()) {
    const std::string name = std::visit([](const auto& id) { return ToText(id); }, layer);
    layers_ += Format("{0}{1} -> {2}", layers_.empty() ? "" : "\n", name, NameOf(products[asset.get()]));
  }
}

void WornLayersViewModel::ReadChanges(EquipmentController& clothes, const Products& before) {
  changes_.clear();
  Products putOn = worn_;
  std::erase_if(putOn, [&](const Product& product) { return Contains(before, product); });
  for (const Product& product : putOn) changes_ += Format("+ {0}\n", NameOf(product));
  for (const Product& product : before) {
    if (Contains(worn_, product)) continue;
    changes_ += Format("- {0}\n", NameOf(product));
    for (const Product& other : putOn)
      if (const int layer = ClearedLayer(clothes, other, product))
        changes_ += Format("    {0} needs layer {1}\n", NameOf(other), layer);
  }
}

void WornLayersView::FinishInit() {
  Follow<&WornLayersViewModel::Layers>(Layers);
  Follow<&WornLayersViewModel::Changes>(Changes);
  OnTap<&WornLayersView::CloseBtn>([this] { UIViewController::Instance().CloseView(&ViewModel(), true); });
}

void WornLayersView::OnFrame() {
  const auto characters = CharacterManager::Instance();
  const auto her = characters ? characters->MainCharacter() : nullptr;
  if (her && her->EquipmentController) ViewModel().Look(*her->EquipmentController);
}
