#include "contest/WornLook.h"

#include "avatar/CharacterManager.h"
#include "data/db/Product.h"

std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> WornLook(bool includedDefault) {
  const auto characters = CharacterManager::Instance();
  auto look = characters->GetEquippedItems();
  for (const auto& animation : {characters->MainCharacter()->Pose(), characters->MainCharacter()->Expression()})
    if (animation) look.push_back(animation);
  if (!includedDefault)
    std::erase_if(look, [&](const auto& product) {
      return std::ranges::count(characters->DefaultItems(), product->ProductId, [](const auto& one) { return one->ProductId; }) > 0;
    });
  return look;
}
