#include "avatar/IEquipmentControllerExtensions.h"

#include "base/Contains.h"
#include "data/db/Category.h"
#include "data/db/Item.h"
#include "data/db/Product.h"

using Tovani::KIV::DB::Category;
using Tovani::KIV::DB::Item;
using Tovani::KIV::DB::ProductType;

namespace IEquipmentControllerExtensions {

namespace {

bool IsAnimation(const Product& product) { return Contains({Category::PoseId, Category::Expression}, product->CategoryId); }

bool HasLayer(const Item& item, int layer) {
  return Contains({item.ConflictLayerId1, item.ConflictLayerId2, item.ConflictLayerId3, item.ConflictLayerId4}, layer);
}

// Underwear that she wears by default goes under nothing that bares it.
bool ReplacesDefault(const Product& standard, const Product& other) {
  const int category = other->CategoryId;
  if (Contains({Category::Bras, Category::TopsId}, standard->CategoryId)) {
    if (Contains({Category::DressesId, Category::TopsId, Category::SwimWearId, Category::LingerieId, Category::Jumpsuits,
                  Category::Bras},
                 category))
      return true;
    const auto item = category == Category::Bikinis ? other->Item() : nullptr;
    return item && (HasLayer(*item, 68) || HasLayer(*item, 1));
  }
  return Contains({Category::SkirtsId, Category::ShortsId, Category::PantsId, Category::Panties}, standard->CategoryId) &&
         Contains({Category::DressesId, Category::SkirtsId, Category::ShortsId, Category::SwimWearId, Category::LingerieId,
                   Category::Jumpsuits, Category::Panties, Category::Bikinis},
                  category);
}

bool HaveConflictingLayers(EquipmentController& controller, const Product& putOn, const Product& worn) {
  const auto above = putOn->Item(), below = worn->Item();
  if (!above || !below) return false;
  return std::ranges::any_of(above->GetConflictLayerIds(), [&](int layer) {
    return std::ranges::any_of(controller.DisplacedLayers(layer), [&](int displaced) {
      return Contains(below->GetConflictLayerIds(), displaced);
    });
  });
}

}  // namespace

bool IsItemConflictedFull(EquipmentController& controller, const Product& putOn, const Product& worn, const Products& defaults) {
  const auto isDefault = [&](const Product& product) { return Contains(defaults, product); };
  const bool first = isDefault(putOn), second = isDefault(worn);
  if (first && second) return false;
  if (first != second && (first ? ReplacesDefault(putOn, worn) : ReplacesDefault(worn, putOn))) return true;
  const bool isJson = putOn->ProductType() == ProductType::Json || worn->ProductType() == ProductType::Json;
  if (isJson) return putOn->CategoryId == worn->CategoryId;
  return HaveConflictingLayers(controller, putOn, worn);
}

void UnequipConflictedItems(EquipmentController& controller, const Product& product, const Products& defaults) {
  Products conflicted = controller.GetEquippedItems();
  std::erase_if(conflicted, [&](const Product& worn) {
    return worn == product || !IsItemConflictedFull(controller, product, worn, defaults);
  });
  controller.UnequipItems(conflicted);
}

void PutOnDefaultItems(EquipmentController& controller, const Products& defaults) {
  const Products worn = controller.GetEquippedItems();
  Products missing = defaults;
  std::erase_if(missing, [&](const Product& standard) {
    return IsAnimation(standard) || controller.IsEquipped(standard) || std::ranges::any_of(worn, [&](const Product& one) {
      return IsItemConflictedFull(controller, standard, one, defaults);
    });
  });
  controller.EquipAllItems(missing);
}

void EquipItemChecked(EquipmentController& controller, const Product& product, const Products& defaults) {
  if (IsAnimation(product)) return;
  UnequipConflictedItems(controller, product, defaults);
  controller.EquipItem(product);
  PutOnDefaultItems(controller, defaults);
}

void UnequipItemChecked(EquipmentController& controller, const Product& product, const Products& defaults) {
  if (IsAnimation(product) || !controller.IsEquipped(product)) return;
  controller.UnequipItem(product);
  PutOnDefaultItems(controller, defaults);
}

}  // namespace IEquipmentControllerExtensions
