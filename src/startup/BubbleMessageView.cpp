#include "startup/BubbleMessageView.h"

#include "engine/ui/LayoutType.h"

static const Registered<BubbleMessageView> registered;

void BubbleMessageView::FinishInit() {
  UIView::FinishInit();
  Msg->SetText(ViewModel().Msg);
}
