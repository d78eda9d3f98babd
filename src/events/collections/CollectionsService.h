#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/NotifyProperty.h"
#include "events/collections/CollectionTables.h"
#include "rewards/RewardData.h"
#include "rewards/TransactionPlace.h"

namespace Pellida::CollectionsEvent {

enum class BingoType { Horizontal, Vertical, Both };  // a full row, a full column

// The collections. Each card of one wins one of its pieces, and each full line of its grid pays once. Cards that no collection needs are
// worth gems.
class CollectionsService : public NotifyPropertyBase {
 public:
  static constexpr std::string_view FeatureName = "Collections";
  static constexpr int Rows = 3, Columns = 4;  // of each grid

  void Init();  // fetches what the collections consist of
  void OnLoadJsonData(CollectionTables tables);
  bool IsEnable() const { return !CollectionsDict.empty(); }

  std::map<std::string, std::string> CollectionConfigsDict;
  std::map<int, std::shared_ptr<Collection>> CollectionsDict;
  std::vector<CollectionBingo> CollectionsBingosList;
  std::map<int, CollectionPacks> CollectionPacksDict;
  std::map<int, std::vector<CollectionContent>> CollectionContentListDict;  // each list row by row
  const std::vector<CollectionContent>& ContentsOf(int collectionId) const;  // none for an unknown one

  // Cards
  void EarnCollectionCards(const std::vector<int>& collectionIds, TransactionPlace place);  // one of each; 0 is none
  int GetCollectionCardCount(int collectionId) const;
  int GetLastCollectionCardCount(int collectionId) const;  // when the player last looked
  void UpdateLastCollectionCardCount(int collectionId);
  int GetCollectionToGemConversion(int cardCount) const;

  // Those that a collection can still use, beside the ones that the player holds.
  int GetRemainingToCompleteCollection(int collectionId) const;
  int GetAllRemainingToCompleteCollections() const;
  RewardData WorthOf(const RewardData& prize) const;  // gems for a card whose collection needs no more; all else as it is
  int ChangeSurplus(int collectionId, int cardCount, TransactionPlace place);  // into gems; returns how many cards are left

  // Pieces
  int GetCollectionContentsOwnedInCollection(int collectionId) const;
  bool IsCollectionContentOwned(int collectionId, int collectionContentId) const;
  bool AddToCollectionContentOwned(int collectionId, int contentId, bool consumeCard);  // false without a card, or when it is hers

  // Full lines. Rows and columns count from 1, and 0 is neither.
  const CollectionBingo* GetBingoData(int row, int column) const;
  bool IsCollectionBingoOwned(int collectionId, int row, int column) const;  // a line that pays nothing counts as paid
  void AddToCollectionBingoOwned(int collectionId, int bingoId);
  std::optional<BingoType> ClaimLines(const CollectionContent& picked);  // those it has filled are paid for once
  static void PayOutLines();  // shows what they bring

  // Packs wait until they are opened, one after the other, and whatever becomes of the game. Without collections they are worth gems.
  void GivePack(TransactionPlace place, int count);
  void OpenNextPack();

 private:
  void Begin(CollectionTables tables);

  bool isLoading_ = false;
};

}  // namespace Pellida::CollectionsEvent
