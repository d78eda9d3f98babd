#pragma once
#include "engine/ui/Toggle.h"
#include "rewards/AdRewardsView.h"
#include "rewards/daily/DailyRewardsView.h"
#include "shop/IAPElementView.h"
#include "shop/SkipAdsIAPView.h"
#include "startup/Entrance.h"

// The treasury: gems for real money, and coins and tickets for gems.
class IAPViewModel : public BaseViewModel {
 public:
  using Cells = IAPElementListAdapter::Items;
  IAPViewModel();

  const Cells& GemIAPElementList() const { return gems_; }
  const Cells& CoinIAPElementList() const { return coins_; }
  const Cells& TicketIAPElementList() const { return tickets_; }

  static bool HasAllowance();  // for whoever has entered a few challenges

 private:
  Cells gems_, coins_, tickets_;
};

class IAPView : public UIView<IAPViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<Button> BackBtn;
  Ref<Toggle> GemToggle, CoinToggle, TicketToggle;
  Ref<IAPElementListAdapter> GemIAPListAdapter, CoinIAPListAdapter, TicketIAPListAdapter;
  Ref<::DailyRewardsView> DailyRewardsView;
  Ref<::AdRewardsView> AdRewardsView;
  Ref<::SkipAdsIAPView> SkipAdsIAPView;
  struct Fields : ViewFields<&IAPView::BackBtn, &IAPView::GemToggle, &IAPView::CoinToggle, &IAPView::TicketToggle,
                             &IAPView::GemIAPListAdapter, &IAPView::CoinIAPListAdapter, &IAPView::TicketIAPListAdapter,
                             &IAPView::DailyRewardsView, &IAPView::AdRewardsView, &IAPView::SkipAdsIAPView> {};

  bool HidesTabs() const override { return false; }
  void FinishInit() override;
};
