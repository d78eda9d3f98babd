#include "startup/BubbleMessageView.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<BubbleMessageView> registered;
static const Sample<BubbleMessageView> sample([](auto& bubble) {
  bubble.ViewModel().Init(GlobalNamingText::InUse()->ContinueOtherRequirementBubble());
});

void BubbleMessageView::FinishInit() { Msg->SetText(ViewModel().Msg); }
