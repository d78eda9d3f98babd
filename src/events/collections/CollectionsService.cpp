#include "events/collections/CollectionsService.h"

#include <algorithm>

#include "base/Parse.h"
#include "base/RandomId.h"
#include "events/collections/CollectionsConvertGemView.h"
#include "events/collections/CollectionsGachaView.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/EventFiles.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/Entrance.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static const At<GameMoment::PlayerIsKnown> moment([] {
  Service<CollectionsService>() = std::make_shared<CollectionsService>();
  Service<CollectionsService>()->Init();
});

namespace {

constexpr int GemsForCard = 30;  // unless the tables say otherwise
constexpr std::string_view LinePayment = "FullLines";

bool IsPack(const OwedReward& owed) { return owed.Type == RewardType::CollectionCard && owed.Payment.starts_with(PackPayment); }

}  // namespace

int Collection::ItemCount() const { return int(Service<CollectionsService>()->ContentsOf(CollectionId).size()); }
TimeSpan Collection::TimeLeft() const { return SeasonalEndDateTime - TimeManager::Instance()->CurrentTime(); }

// What the collections consist of

void CollectionsService::Init() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const auto settings = Service<FirebaseRemoteConfigService>().Get();
  if (settings->GetConfigStringValueByTag(Tag::ENABLE_COLLECTIONS) != "1") return;
  isLoading_ = true;
  const int version = EventFiles::Version(Tag::Collections_VERSION, Tag::Collections_DEBUG_VERSION);
  EventFiles::Fetch<CollectionTables>(FeatureName, version, Weakly(this, [this](const auto& tables) {
    OnLoadJsonData(tables ? std::move(*tables) : CollectionTables());
  }));
}

void CollectionsService::OnLoadJsonData(CollectionTables tables) {
  isLoading_ = false;
  Begin(std::move(tables));
  OnPropertyChanged<&CollectionsService::IsEnable>();
}

void CollectionsService::Begin(CollectionTables tables) {
  CollectionConfigsDict.clear(), CollectionsDict.clear(), CollectionPacksDict.clear(), CollectionContentListDict.clear();
  for (const auto& config : tables.CollectionConfig) CollectionConfigsDict[config.Config] = config.Value;
  for (const auto& collection : tables.Collection) CollectionsDict[collection->CollectionId] = collection;
  for (const auto& pack : tables.CollectionPacks) CollectionPacksDict[pack.CollectionPacksId] = pack;
  for (const auto& content : tables.CollectionContent) CollectionContentListDict[content.CollectionId].push_back(content);
  CollectionsBingosList = std::move(tables.CollectionBingo);
  for (const auto& title : tables.Titles) {
    const auto collection = CollectionsDict.find(title.CollectionId);
    if (collection != CollectionsDict.end() && !title.Title.empty()) collection->second->Name = title.Title;
  }
}

const std::vector<CollectionContent>& CollectionsService::ContentsOf(int collectionId) const {
  static const std::vector<CollectionContent> none;
  const auto contents = CollectionContentListDict.find(collectionId);
  return contents == CollectionContentListDict.end() ? none : contents->second;
}

// Cards

void CollectionsService::EarnCollectionCards(const std::vector<int>& collectionIds, TransactionPlace place) {
  std::vector<RewardData> cards;
  for (const int id : collectionIds) {
    const auto same = std::ranges::find(cards, id, &RewardData::ContentId);
    if (id == 0) continue;
    if (same == cards.end()) cards.push_back({RewardType::CollectionCard, 1, id});
    else ++same->Amount;
  }
  for (const RewardData& card : cards) GameManager::Instance()->Give(card.RewardType, card.ContentId, card.Amount, place, nullptr, false);
}

int CollectionsService::GetCollectionCardCount(int collectionId) const {
  return Service<UserDataService>()->GetCollectionCardCount(collectionId);
}

int CollectionsService::GetLastCollectionCardCount(int collectionId) const {
  const auto& counts = Player().UserLastCollectionCards;
  const auto last = std::ranges::find(counts, collectionId, &UserCollection::CollectionId);
  return last == counts.end() ? 0 : last->CardCount;
}

void CollectionsService::UpdateLastCollectionCardCount(int collectionId) {
  const int count = GetCollectionCardCount(collectionId);
  if (count == GetLastCollectionCardCount(collectionId)) return;
  auto& counts = Player().UserLastCollectionCards;
  std::erase_if(counts, [=](const UserCollection& last) { return last.CollectionId == collectionId; });
  counts.push_back({collectionId, count});
  Player().SaveList<&UserData::UserLastCollectionCards>();
}

int CollectionsService::GetCollectionToGemConversion(int cardCount) const {
  const auto rate = CollectionConfigsDict.find("CollectionCardToGem");
  return cardCount * (rate == CollectionConfigsDict.end() ? GemsForCard : ParseInt(rate->second).value_or(0));
}

int CollectionsService::GetRemainingToCompleteCollection(int collectionId) const {
  if (!CollectionsDict.contains(collectionId)) return 0;
  const int missing = int(ContentsOf(collectionId).size()) - GetCollectionContentsOwnedInCollection(collectionId);
  return std::max(0, missing - GetCollectionCardCount(collectionId));
}

int CollectionsService::GetAllRemainingToCompleteCollections() const {
  int sum = 0;
  for (const auto& [id, collection] : CollectionsDict) sum += GetRemainingToCompleteCollection(id);
  return sum;
}

RewardData CollectionsService::WorthOf(const RewardData& prize) const {
  const bool isCard = prize.RewardType == RewardType::CollectionCard && CollectionsDict.contains(prize.ContentId);  // and not a pack
  if (!isCard || GetRemainingToCompleteCollection(prize.ContentId) > 0) return prize;
  return {RewardType::Gem, GetCollectionToGemConversion(prize.Amount)};
}

int CollectionsService::ChangeSurplus(int collectionId, int cardCount, TransactionPlace place) {
  if (!CollectionsDict.contains(collectionId)) return cardCount;  // not here yet
  const int needed = std::min(cardCount, GetRemainingToCompleteCollection(collectionId));
  if (needed < cardCount) CollectionsConvertGemViewModel::Convert(place, cardCount - needed);
  return needed;
}

// Pieces

int CollectionsService::GetCollectionContentsOwnedInCollection(int collectionId) const {
  return int(std::ranges::count(Player().UserCollectionContentsList, collectionId, &UserCollectionContent::CollectionId));
}

bool CollectionsService::IsCollectionContentOwned(int collectionId, int collectionContentId) const {
  return std::ranges::any_of(Player().UserCollectionContentsList, [=](const UserCollectionContent& owned) {
    return owned.CollectionId == collectionId && owned.CollectionContentId == collectionContentId;
  });
}

bool CollectionsService::AddToCollectionContentOwned(int collectionId, int contentId, bool consumeCard) {
  const bool isOwned = IsCollectionContentOwned(collectionId, contentId);
  if (consumeCard && (isOwned || GetCollectionCardCount(collectionId) < 1)) return false;
  const auto pay = [=] {
    return GameManager::Instance()->SpendCurrency(RewardType::CollectionCard, 1, collectionId, TransactionPlace::Collection);
  };
  if (consumeCard && !pay()) return false;
  if (isOwned) return true;
  Player().UserCollectionContentsList.push_back({collectionId, contentId});
  Player().SaveList<&UserData::UserCollectionContentsList>();
  return true;
}

// Full lines

// The table lists the columns from its beginning and the rows from its end.
const CollectionBingo* CollectionsService::GetBingoData(int row, int column) const {
  const int id = row > 0 ? int(CollectionsBingosList.size()) - row : column;
  const auto line = std::ranges::find(CollectionsBingosList, id, &CollectionBingo::CollectionBingoId);
  return line == CollectionsBingosList.end() ? nullptr : &*line;
}

bool CollectionsService::IsCollectionBingoOwned(int collectionId, int row, int column) const {
  const CollectionBingo* line = GetBingoData(row, column);
  return !line || std::ranges::any_of(Player().UserCollectionBingoList, [&](const UserCollectionBingo& owned) {
    return owned.CollectionId == collectionId && owned.CollectionBingoId == line->CollectionBingoId;
  });
}

void CollectionsService::AddToCollectionBingoOwned(int collectionId, int bingoId) {
  Player().UserCollectionBingoList.push_back({collectionId, bingoId});
  Player().SaveList<&UserData::UserCollectionBingoList>();
}

std::optional<BingoType> CollectionsService::ClaimLines(const CollectionContent& picked) {
  const auto& contents = ContentsOf(picked.CollectionId);
  const auto place = std::ranges::find(contents, picked.CollectionContentId, &CollectionContent::CollectionContentId) - contents.begin();
  const int row = int(place) / Columns, column = int(place) % Columns;
  const auto claim = [&](int first, int step, int count, int lineRow, int lineColumn) {
    for (int i = 0; i < count; ++i) {
      const std::size_t cell = std::size_t(first + i * step);
      if (cell >= contents.size() || !IsCollectionContentOwned(picked.CollectionId, contents[cell].CollectionContentId)) return false;
    }
    if (IsCollectionBingoOwned(picked.CollectionId, lineRow, lineColumn)) return false;
    const CollectionBingo& line = *GetBingoData(lineRow, lineColumn);
    AddToCollectionBingoOwned(picked.CollectionId, line.CollectionBingoId);
    Owe(TransactionPlace::Collection, {{line.RewardTypeEnum(), line.Value}}, std::string(LinePayment));
    return true;
  };
  const bool isRow = claim(row * Columns, 1, Columns, row + 1, 0), isColumn = claim(column, Columns, Rows, 0, column + 1);
  if (!isRow && !isColumn) return std::nullopt;
  return isRow && isColumn ? BingoType::Both : isRow ? BingoType::Horizontal : BingoType::Vertical;
}

void CollectionsService::PayOutLines() { PayOutPayment(std::string(LinePayment)); }

// Packs

void CollectionsService::GivePack(TransactionPlace place, int count) {
  Owe(place, {{RewardType::CollectionCard, count}}, std::string(PackPayment) + RandomId());
  OpenNextPack();
}

void CollectionsService::OpenNextPack() {
  const auto& owed = Player().OwedRewards;
  const auto found = std::ranges::find_if(owed, IsPack);
  if (isLoading_ || found == owed.end()) return;
  const OwedReward pack = *found;
  if (!IsEnable()) {
    SettlePayment(pack.Payment);
    PayOut(pack.Place, {{RewardType::Gem, GetCollectionToGemConversion(pack.Amount)}});
    return OpenNextPack();
  }
  UIViewController::Instance().LoadView<CollectionsGachaView>([this, pack](auto&, auto& opening) {
    opening.Init(pack.Place, pack.Amount, pack.Payment);
    opening.OnClosed += Weakly(this, [this] { OpenNextPack(); });
  });
}

}  // namespace Pellida::CollectionsEvent
