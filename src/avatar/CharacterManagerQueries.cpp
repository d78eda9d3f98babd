// What the figures wear, what of it the player has, and what they wear without him.
#include "avatar/CharacterManager.h"
#include "avatar/IEquipmentControllerExtensions.h"
#include "base/Json.h"
#include "data/AppDataService.h"
#include "data/db/GeneralConfig.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

std::vector<int> CharacterManager::IdsOf(const Products& products) {
  std::vector<int> ids;
  for (const Product& product : products) ids.push_back(product->ProductId);
  return ids;
}

CharacterManager::Products CharacterManager::GetEquippedItems(const Character& c) {
  kivCharacter& character = Of(c);
  Products worn = character.EquipmentController->GetEquippedItems();
  for (const Product& animation : {character.Expression(), character.Pose()})
    if (animation) worn.push_back(animation);
  return worn;
}

std::vector<int> CharacterManager::GetEquippedItemIds(const Character& c) { return IdsOf(GetEquippedItems(c)); }

CharacterManager::Products CharacterManager::Selected(ProductPart productPart, kivCharacter& character) {
  const auto isWanted = [&](ProductPart part) { return productPart == part || productPart == ProductPart::All; };
  Products selected;
  if (isWanted(ProductPart::Product)) selected = character.EquipmentController->GetEquippedItems();
  if (isWanted(ProductPart::Pose)) selected.push_back(character.Pose());
  if (isWanted(ProductPart::Expression)) selected.push_back(character.Expression());
  std::erase(selected, nullptr);
  return selected;
}

std::vector<int> CharacterManager::GetEquippedAndOwnedItemIds(ProductPart productPart, const Character& c) {
  Products owned = Selected(productPart, Of(c));
  std::erase_if(owned, [](const Product& product) { return !product->IsOwned(); });
  return IdsOf(owned);
}

CharacterManager::Products CharacterManager::GetEquippedAndNotOwnedItem(ProductPart productPart, const Character& c) {
  Products others = Selected(productPart, Of(c));
  std::erase_if(others, [](const Product& product) { return product->IsOwned(); });
  return others;
}

void CharacterManager::RemoveNotOwnedItems(const Character& c, bool save) {
  kivCharacter& character = Of(c);
  const auto player = Service<UserDataService>().Get();
  Products removed = GetEquippedAndNotOwnedItem(ProductPart::All, c);
  std::erase_if(removed, [](const Product& product) { return product->IsRented(); });
  auto& controller = *character.EquipmentController;
  for (const Product& product : removed)
    IEquipmentControllerExtensions::UnequipItemChecked(controller, product, character.DefaultItems);
  controller.ShowChanges();

  const Animations saved = AnimationsAmong(player->UserData->EquippedProducts);
  const auto orSaved = [&](int id, const Product& instead) {
    const bool isRemoved = std::ranges::any_of(removed, [&](const Product& product) { return product->ProductId == id; });
    return !isRemoved ? id : instead ? instead->ProductId : 0;
  };
  if (!removed.empty()) character.PlayAnimation(orSaved(character.ExpressionId, saved.expression), orSaved(character.PoseId, saved.pose));
  if (save) player->UpdateEquippedItems(GetEquippedAndOwnedItemIds(ProductPart::All, c));
}

// The game's settings

const CharacterManager::Products& CharacterManager::Configured(const std::string& key) {
  const auto [known, isNew] = configured_.try_emplace(key);
  if (!isNew) return known->second;
  const auto& catalogue = Service<AppDataService>();
  const auto setting = catalogue->GetGeneralConfig(key);
  std::vector<std::string> ids;
  if (!setting || !JsonText(setting->Value.value_or("")).Root().Read(ids))
    LogError(Format("The setting {0} is no list of products", key));
  return known->second = catalogue->GetProductsByProductId(ids);
}

CharacterManager::Animations CharacterManager::AnimationsAmong(const std::vector<int>& productIds) {
  Animations found;
  std::vector<std::string> ids;
  for (const int id : productIds) ids.push_back(ToText(id));
  Service<AppDataService>()->GetAnimations(
      [&](Product expression, Product pose) { found = {std::move(expression), std::move(pose)}; }, ids);
  return found;
}

CharacterManager::Product CharacterManager::DefaultPose() {
  if (!defaults_.pose) defaults_ = AnimationsAmong(IdsOf(DefaultItems()));
  return defaults_.pose;
}

CharacterManager::Product CharacterManager::DefaultExpression() {
  if (!defaults_.expression) defaults_ = AnimationsAmong(IdsOf(DefaultItems()));
  return defaults_.expression;
}
