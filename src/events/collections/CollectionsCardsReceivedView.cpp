#include "events/collections/CollectionsCardsReceivedView.h"

#include "rewards/RewardManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace Pellida::CollectionsEvent {

static const Registered<CollectionsCardsReceived> registeredCard;
static const Registered<ReceivedList> registeredList;
static const Registered<CollectionsCardsReceivedView> registered;
static const Sample<CollectionsCardsReceivedView> sample([](auto& view) {
  std::vector<RewardData> pieces;
  for (const int id : {486, 490, 495, 497}) pieces.push_back({RewardType::Product, 1, id});
  view.SetupReceivedCards(pieces);
});

void CollectionsCardsReceived::ShowItem() {
  const RewardData& piece = ViewModel().Data;
  RewardManager::SetRewardImage(piece, Icon, {});
  Details->SetText(RewardManager::GetDisplayName(piece.RewardType, piece.ContentId, false));
}

void CollectionsCardsReceivedView::FinishInit() {
  OnTap<&CollectionsCardsReceivedView::closeBtn>([this] { UIViewController::Instance().CloseView(&ViewModel()); });
}

void CollectionsCardsReceivedView::SetupReceivedCards(const std::vector<RewardData>& pieces) {
  ReceivedList::Items items;
  for (const RewardData& piece : pieces) items.push_back(std::make_shared<RewardElementViewModel>(piece));
  cardsReceived->ShowItems(items);
}

}  // namespace Pellida::CollectionsEvent
