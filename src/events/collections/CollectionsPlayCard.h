#pragma once
#include <functional>

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/collections/CollectionsService.h"
#include "ui/lists/ElementRows.h"

namespace Pellida::CollectionsEvent {

class CollectionContentViewModel : public UICollectionViewModel {
 public:
  explicit CollectionContentViewModel(const CollectionContent& content) : Content(content) {}
  const CollectionContent Content;
  bool IsOwned() const;
};

enum class PlayViewState { Play, ShuffleAnimating, Picking, Collect, Animating, Completed };  // of the game with the cards

// A card of the hand, with a piece on its other side.
class CollectionsPlayCard : public UICollectionView<CollectionContentViewModel> {
 public:
  Ref<Button> Body;  // leaves the card's place and takes another one
  Ref<Image> Back, Product;
  Ref<Object> Front, pickBanner, checkIcon;  // on its back: that it may be turned, and that its piece is hers
  struct Fields : ViewFields<&CollectionsPlayCard::Body, &CollectionsPlayCard::Back, &CollectionsPlayCard::Product,
                             &CollectionsPlayCard::Front, &CollectionsPlayCard::pickBanner, &CollectionsPlayCard::checkIcon> {};

  std::function<void()> OnPressCard;  // for one that lies face down and isn't hers
  void ShowItem() override;
  void MoveTo(Vec2 place, std::function<void()> onArrived = {});  // within the hand
  void Flipfront() { Flip(true); }
  void Flipback() { Flip(false); }
  void SetupFromPlayViewState(PlayViewState state);

 private:
  void Flip(bool toFront);

  bool isFlipped_ = false;
};

class CollectionsHand : public ElementRows<CollectionsPlayCard> {};

}  // namespace Pellida::CollectionsEvent
