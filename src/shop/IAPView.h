#pragma once
#include "engine/ui/Toggle.h"
#include "rewards/AdRewardsView.h"
#include "rewards/daily/DailyRewardsView.h"
#include "shop/DealBannerView.h"
#include "shop/IAPElementView.h"
#include "shop/SkipAdsIAPView.h"
#include "startup/Entrance.h"

// The treasury: gems for real money, and coins, tickets and cards for gems.
class IAPViewModel : public BaseViewModel {
 public:
  using Cells = IAPElementListAdapter::Items;
  IAPViewModel();

  const Cells& GemIAPElementList() const { return gems_; }
  const Cells& CoinIAPElementList() const { return coins_; }
  const Cells& TicketIAPElementList() const { return tickets_; }
  const Cells& CollectionCardIAPElementList() const { return cards_; }
  void ParseCollectionCardIAPElementList();  // packs that the collections still need

  static bool HasAllowance();  // for whoever has entered a few challenges

 private:
  Cells gems_, coins_, tickets_, cards_;
};

class IAPView : public UIView<IAPViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Button> BackBtn;
  Ref<Toggle> GemToggle, CoinToggle, TicketToggle, CollectionsToggle;
  Ref<IAPElementListAdapter> GemIAPListAdapter, CoinIAPListAdapter, TicketIAPListAdapter, CollectionCardIAPListAdapter;
  Ref<Button> CollectionViewButton;
  Ref<RawImage> CollectionPicture;
  Ref<::DealBannerView> DealBannerView;
  Ref<::DailyRewardsView> DailyRewardsView;
  Ref<::AdRewardsView> AdRewardsView;
  Ref<::SkipAdsIAPView> SkipAdsIAPView;
  struct Fields : ViewFields<&IAPView::BackBtn, &IAPView::GemToggle, &IAPView::CoinToggle, &IAPView::TicketToggle,
                             &IAPView::CollectionsToggle, &IAPView::GemIAPListAdapter, &IAPView::CoinIAPListAdapter,
                             &IAPView::TicketIAPListAdapter, &IAPView::CollectionCardIAPListAdapter, &IAPView::CollectionViewButton,
                             &IAPView::CollectionPicture, &IAPView::DealBannerView,
                             &IAPView::DailyRewardsView, &IAPView::AdRewardsView, &IAPView::SkipAdsIAPView> {};

  bool HidesTabs() const override { return false; }
  void FinishInit() override;

 private:
  void FollowCollections();
};
