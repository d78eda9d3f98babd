#pragma once
#include "avatar/EquipmentController.h"

// What can be worn together. Putting something on takes off what conflicts with it, and default products come back wherever
// nothing is in their way. ShowChanges() is up to the caller, as with the controller's own operations.
namespace IEquipmentControllerExtensions {

using Product = EquipmentController::Product;
using Products = std::vector<Product>;

void EquipItemChecked(EquipmentController& controller, const Product& product, const Products& defaults);
void UnequipItemChecked(EquipmentController& controller, const Product& product, const Products& defaults);
void UnequipConflictedItems(EquipmentController& controller, const Product& product, const Products& defaults);
void PutOnDefaultItems(EquipmentController& controller, const Products& defaults);

// Whether the worn product must go when the other one is put on. The other way round the answer may differ.
bool IsItemConflictedFull(EquipmentController& controller, const Product& putOn, const Product& worn, const Products& defaults);

}  // namespace IEquipmentControllerExtensions
