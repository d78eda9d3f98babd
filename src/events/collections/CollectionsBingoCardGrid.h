#pragma once
#include <optional>

#include "engine/loop/Tween.h"
#include "events/collections/CollectionsPlayCard.h"

namespace Pellida::CollectionsEvent {

// A piece that is still to be won, or the button that has been sewn on in its place.
class CollectionsBingoCell : public UICollectionView<CollectionContentViewModel> {
 public:
  Ref<Image> Product, Pin;
  Ref<Object> Plate, Glow;  // below the piece; around a full line
  struct Fields : ViewFields<&CollectionsBingoCell::Product, &CollectionsBingoCell::Pin, &CollectionsBingoCell::Plate,
                             &CollectionsBingoCell::Glow> {};

  void ShowItem() override;
  void ShowState();
};

// The twelve pieces of a collection, in rows and columns that pay when they are full.
class CollectionsBingoCardGrid : public ElementRows<CollectionsBingoCell> {
 public:
  void RefreshGrid();  // as things stand
  Routine OnSelectItem(const CollectionContent& content, Ref<Image> flyer);  // it flies out of the grid
  Routine PlayBingoGlowAnim(const CollectionContent& content, BingoType lines);

 private:
  int PlaceOf(const CollectionContent& content) const;

  Tween flight_;
};

}  // namespace Pellida::CollectionsEvent
