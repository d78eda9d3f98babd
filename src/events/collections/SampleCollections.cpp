#include "events/collections/SampleCollections.h"

#include "player/UserDataService.h"
#include "shell/ServiceManager.h"

std::shared_ptr<Pellida::CollectionsEvent::Collection> SampleCollections::Fill() {
  using namespace Pellida::CollectionsEvent;
  constexpr int Pieces = CollectionsService::Rows * CollectionsService::Columns, FirstProduct = 486;
  CollectionTables tables;
  for (const char* name : {"The Midnight Zoo", "Lost Property", "The Paper Circus", "Salt and Stars"})
    tables.Collection.push_back(std::make_shared<Collection>(Collection{int(tables.Collection.size()) + 1, name}));
  for (int i = 0; i < 4 * Pieces; ++i)
    tables.CollectionContent.push_back({i + 1, 1 + i / Pieces, int(RewardType::Product), FirstProduct + i});
  for (int id = 1; id <= 8; ++id)  // four columns, three rows from the last to the first, and one that no line uses
    tables.CollectionBingo.push_back({id, 0, 0, "", int(id > 4 ? RewardType::Gem : RewardType::Coin), id > 4 ? 5 * id : 100 * id});
  tables.CollectionPacks = {{1, "Gem", 2, 30, "CollectionCard", 5, 1}, {2, "Gem", 2, 80, "CollectionCard", 5, 3},
                            {3, "Gem", 2, 200, "CollectionCard", 5, 9}};
  tables.CollectionConfig = {{"CollectionCardToGem", "10"}, {"SpecificCollectionGemCostPerCard", "45"},
                             {"AdditionalDiscountFor3Cards", "0.9"}, {"AdditionalDiscountFor9to12Cards", "0.8"},
                             {"SpecificCollectionSalesAmount", "1,3,6,9,12"}};
  Service<CollectionsService>() = std::make_shared<CollectionsService>();
  Service<CollectionsService>()->OnLoadJsonData(tables);

  UserData& player = Player();
  player.UserCollectionCard = {{1, 3}, {4, 1}}, player.UserLastCollectionCards = {{1, 1}};
  player.UserCollectionContentsList = {{1, 1}, {1, 2}, {1, 6}, {1, 7}, {1, 10}, {2, 13}, {2, 14}, {2, 18}};
  for (int content = 25; content <= 36; ++content) player.UserCollectionContentsList.push_back({3, content});
  return tables.Collection.front();
}
