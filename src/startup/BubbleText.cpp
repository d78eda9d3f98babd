#include "startup/BubbleText.h"

#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<BubbleText> registered;
static const Sample<BubbleText> sample([](auto& bubble) { bubble.SetText("Changed your mind? Step back"); });

void BubbleText::Furnish() { layout::MakeTarget<::Text>(&Text, Owner(), "Text"); }

bool BubbleText::IsActive() const { return Owner().ActiveSelf(); }

void BubbleText::SetActive(bool active, bool animate) {
  if (!active && IsActive() && BubbleTick && animate) BubbleTick->SetActive(true);
  else Owner().SetActive(active);
}

void BubbleText::Replay() {
  Owner().SetActive(false);
  Owner().SetActive(true);
}
