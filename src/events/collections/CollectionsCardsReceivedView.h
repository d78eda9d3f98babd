#pragma once
#include "engine/ui/Button.h"
#include "rewards/RewardElementView.h"

namespace Pellida::CollectionsEvent {

class CollectionsCardsReceived : public UICollectionView<RewardElementViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Details;
  struct Fields : ViewFields<&CollectionsCardsReceived::Icon, &CollectionsCardsReceived::Details> {};

  void ShowItem() override;
};

class ReceivedList : public ElementRows<CollectionsCardsReceived> {};

// The pieces that she has just won, three in a row.
class CollectionsCardsReceivedView : public UIView<BaseViewModel>, public IPopupView {
 public:
  Ref<Button> closeBtn;
  Ref<ReceivedList> cardsReceived;
  struct Fields : ViewFields<&CollectionsCardsReceivedView::closeBtn, &CollectionsCardsReceivedView::cardsReceived> {};

  void FinishInit() override;
  void SetupReceivedCards(const std::vector<RewardData>& pieces);
};

}  // namespace Pellida::CollectionsEvent
