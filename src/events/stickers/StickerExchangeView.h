#pragma once
#include "events/stickers/StickersService.h"
#include "rewards/PriceElementView.h"
#include "startup/Entrance.h"
#include "ui/lists/ElementGridAdapter.h"

class StickerExchangeRowViewModel : public UICollectionViewModel {
 public:
  explicit StickerExchangeRowViewModel(const StickerExchange& row) : Row(row) {}
  const StickerExchange Row;
};

// One reward of an offer. It buys the whole offer.
class StickerExchangeBuyBtn : public UICollectionView<StickerExchangeRowViewModel> {
 public:
  Ref<::Image> Image;
  Ref<::Text> CountText;
  Ref<PriceList> PriceText;
  Ref<Button> button, InfoButton;
  struct Fields : ViewFields<&StickerExchangeBuyBtn::Image, &StickerExchangeBuyBtn::CountText, &StickerExchangeBuyBtn::PriceText,
                             &StickerExchangeBuyBtn::button, &StickerExchangeBuyBtn::InfoButton> {};

  void ShowItem() override;
  void OnGameUpdate() override;
};

class StickerExchangeList : public ElementGridAdapter<StickerExchangeBuyBtn> {};

class StickerExchangeViewModel : public BaseViewModel {
 public:
  const StickerExchangeList::Items& StickerExchangeDataList() const { return rows_; }

  void OnViewShowing() override;
  std::vector<RewardData> RewardsOf(int exchangeId) const;
  void OnPressBuy(int exchangeId);
  void OnPressCloseButton();

 private:
  StickerExchangeList::Items rows_;
};

// The remnants counter: what spare stickers are worth.
class StickerExchangeView : public UIView<StickerExchangeViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;  // below what the top bar opens

  Ref<Button> ExitButton, PopupCloseButton;
  Ref<::Text> PointsText;
  Ref<StickerExchangeList> OfferList;
  Ref<Object> PopupContent;
  Ref<PriceList> PopupRewards;
  struct Fields : ViewFields<&StickerExchangeView::ExitButton, &StickerExchangeView::PopupCloseButton, &StickerExchangeView::PointsText,
                             &StickerExchangeView::OfferList, &StickerExchangeView::PopupContent, &StickerExchangeView::PopupRewards> {};

  void FinishInit() override;
  void OnPressItem(int exchangeId);  // shows what the offer holds
};
