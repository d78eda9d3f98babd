#include "base/Needed.h"
#include "events/collections/CollectionsBuyVouchersView.h"
#include "events/collections/CollectionsCardsReceivedView.h"
#include "events/collections/CollectionsInfoView.h"
#include "events/collections/CollectionsPlayView.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static CollectionsService& Collections() { return Needed(Service<CollectionsService>().Get()); }

void CollectionsPlayViewModel::SetupCollection(std::shared_ptr<Collection> collection) {
  if (!collection) return;
  collection_ = std::move(collection);
  OnPropertyChanged<&CollectionsPlayViewModel::CollectionData>();
  Collections().UpdateLastCollectionCardCount(Needed(collection_).CollectionId);
}

CollectionsHand::Items CollectionsPlayViewModel::CollectionContentList() const {
  CollectionsHand::Items items;
  for (const auto& content : Collections().ContentsOf(Needed(collection_).CollectionId))
    items.push_back(std::make_shared<CollectionContentViewModel>(content));
  return items;
}

int CollectionsPlayViewModel::CollectionCardCount() const { return Collections().GetCollectionCardCount(Needed(collection_).CollectionId); }

bool CollectionsPlayViewModel::IsCompleted() const {
  return Collections().GetCollectionContentsOwnedInCollection(Needed(collection_).CollectionId) >= Needed(collection_).ItemCount();
}

std::shared_ptr<Collection> CollectionsPlayViewModel::Neighbour(int step) const {
  const auto found = Collections().CollectionsDict.find(Needed(collection_).CollectionId + step);
  return found == Collections().CollectionsDict.end() ? nullptr : found->second;
}

bool CollectionsPlayViewModel::OnPickCard(const CollectionContent& content) {
  const bool isPaid = Collections().AddToCollectionContentOwned(content.CollectionId, content.CollectionContentId, true);
  if (!isPaid) return OnPressCardBuyButton(), false;
  Service<::UserDataService>()->AddToOwnedItem({content.Value});
  bingo_ = Collections().ClaimLines(content);
  received_.push_back({content.RewardType(), 1, content.Value});
  return true;
}

void CollectionsPlayViewModel::OnViewShowed() {
  BaseViewModel::OnViewShowed();
  Follow<&UserData::UserCollectionCard>(Player(), [this] {
    OnPropertyChanged<&CollectionsPlayViewModel::CollectionCardCount>();
  });
}

void CollectionsPlayViewModel::OnPressCollectButton() {
  if (received_.empty()) return;
  UIViewController::Instance().LoadView<CollectionsCardsReceivedView>([pieces = std::exchange(received_, {})](auto& view, auto&) {
    view.SetupReceivedCards(pieces);
  });
}

void CollectionsPlayViewModel::OnPressInfoButton() { UIViewController::Instance().LoadView<CollectionsInfoView>(); }
void CollectionsPlayViewModel::OnPressCardBuyButton() {
  UIViewController::Instance().LoadView<CollectionsBuyVouchersView>([collection = collection_](auto&, auto& shop) {
    shop.CollectionData = collection;
  });
}
void CollectionsPlayViewModel::OnPressBackButton() { UIViewController::Instance().CloseView(this); }

void CollectionsPlayViewModel::Close() {
  if (collection_) CollectionsService::PayOutLines();  // in case she left before they were shown
  BaseViewModel::Close();
}

}  // namespace Pellida::CollectionsEvent
