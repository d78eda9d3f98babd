#pragma once
#include "rewards/RewardElementView.h"

// A part of a price: a small picture and a number.
class PriceElementView : public UICollectionView<RewardElementViewModel> {
 public:
  Ref<Image> Icon;
  Ref<::Text> Amount;
  struct Fields : ViewFields<&PriceElementView::Icon, &PriceElementView::Amount> {};

  void ShowItem() override;
};

class PriceList : public ElementRows<PriceElementView> {
 public:
  void ShowPrice(const std::vector<RewardData>& price);
};
