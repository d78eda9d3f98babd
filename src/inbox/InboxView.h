#pragma once
#include "inbox/InBoxElementView.h"
#include "rewards/daily/DailyBonusView.h"

class InboxViewModel : public BaseViewModel {
 public:
  InboxElementAdapter::Items InBoxVMList;
  void OnViewShowing() override;  // follows the player's messages from then on
};

// The player's inbox by itself.
class InboxView : public UIView<InboxViewModel> {
 public:
  Ref<InboxElementAdapter> InBoxListAdapter;
  Ref<DailyBonusView> DBV;  // not shown
  struct Fields : ViewFields<&InboxView::InBoxListAdapter, &InboxView::DBV> {};

  void FinishInit() override { Follow<&InboxViewModel::InBoxVMList>(InBoxListAdapter); }
};
