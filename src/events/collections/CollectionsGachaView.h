#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/collections/CollectionsService.h"
#include "startup/Entrance.h"
#include "ui/lists/ElementGridAdapter.h"

namespace Pellida::CollectionsEvent {

// A drawn card. Below zero: no collection needs it, and it is worth gems.
class GachaCardViewModel : public UICollectionViewModel {
 public:
  explicit GachaCardViewModel(int collectionId) : CollectionId(collectionId) {}
  const int CollectionId;
  bool IsFlipped = false, IsClaimed = false;
};

class CollectionsGachaCard : public UICollectionView<GachaCardViewModel> {
 public:
  Ref<Button> Body;
  Ref<Object> wildCardCover;
  Ref<Image> cardIcon;
  Ref<::Text> Name;
  struct Fields : ViewFields<&CollectionsGachaCard::Body, &CollectionsGachaCard::wildCardCover, &CollectionsGachaCard::cardIcon,
                             &CollectionsGachaCard::Name> {};

  void ShowItem() override;
  void Flipfront();
};

class CollectionsGachaList : public ElementGridAdapter<CollectionsGachaCard> {};

class CollectionsGachaViewModel : public BaseViewModel {
 public:
  const CollectionsGachaList::Items& RewardCards() const { return cards_; }
  int CardCount() const { return count_; }
  bool IsAllClaimed() const;

  void Init(TransactionPlace place, int count, const std::string& payment);
  void OnViewShowed() override;
  void OnPressCardToClaim(int index);
  void OnPressClaimAll();
  void OnPressBuyMoreButton();
  void Close() override;  // gives them, however the screen was left

 private:
  void RandomizeCardRewards();
  void Claim(const CollectionsGachaList::Items& cards);

  TransactionPlace place_ = TransactionPlace::NONE;
  int count_ = 0;
  std::string payment_;  // under which the pack is owed
  CollectionsGachaList::Items cards_;
};

// A pack of cards, and which collections they are of.
class CollectionsGachaView : public UIView<CollectionsGachaViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Button> revealButton, collectButton, claimAllButton, buyMoreButton;
  Ref<::Text> cardCountTMP;
  Ref<Object> mainLayer, revealLayer;
  Ref<CollectionsGachaList> cardLayer;
  struct Fields : ViewFields<&CollectionsGachaView::revealButton, &CollectionsGachaView::collectButton,
                             &CollectionsGachaView::claimAllButton, &CollectionsGachaView::buyMoreButton,
                             &CollectionsGachaView::cardCountTMP, &CollectionsGachaView::mainLayer, &CollectionsGachaView::revealLayer,
                             &CollectionsGachaView::cardLayer> {};

  void FinishInit() override;

 private:
  void Reveal();
  void OnPressClaimAll();
};

}  // namespace Pellida::CollectionsEvent
