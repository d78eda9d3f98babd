#pragma once
#include "rewards/InBoxElementView.h"

class InboxViewModel : public BaseViewModel {
 public:
  InboxElementAdapter::Items InBoxVMList;
  void OnViewShowing() override;  // follows the player's messages from then on
};

// The player's inbox by itself.
class InboxView : public UIView<InboxViewModel> {
 public:
  Ref<InboxElementAdapter> InBoxListAdapter;
  struct Fields : ViewFields<&InboxView::InBoxListAdapter> {};

  void FinishInit() override { Follow<&InboxViewModel::InBoxVMList>(InBoxListAdapter); }
};
