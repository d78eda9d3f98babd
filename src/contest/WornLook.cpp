#include "contest/WornLook.h"

#include "avatar/CharacterManager.h"
#include "data/db/Product.h"
#include "dressup/KeptOutfit.h"
#include "player/UsedProductService.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"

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

std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> JudgedLook() {
  return WornLook(Service<UserDataService>()->ContainFirstStat(ToText(StatisticsService::FirstStat::TUTORIAL_DONE)));
}

void KeepSubmittedLook(const std::string& challenge, const std::vector<int>& worn) {
  KeptOutfit::Keep(challenge, worn);
  Service<UsedProductService>()->SetToUsedProduct(worn);
  Service<UserDataService>()->RemoveRentedProduct(worn);
}
