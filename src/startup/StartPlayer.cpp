#include "avatar/CharacterManager.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "startup/StartViewModel.h"

void StartViewModel::UserLogIn(const TaskLoader& loader) {
  const auto player = std::make_shared<::UserDataService>(std::make_shared<UserData>(newUserId_));
  for (const auto* products : {&CharacterManager::Instance()->DefaultItems(), &CharacterManager::Instance()->PresetItems()})
    for (const auto& product : *products) player->UserData->OwenedProducts.push_back(product->ProductId);
  Service<::UserDataService>() = player;
  Finish(loader, "UserLogIn", StatisticsService::LoadFunnel::USER_LOGIN);
}
