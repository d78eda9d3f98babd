#include "startup/IndicatorView.h"

#include "base/Format.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<IndicatorView> registered;
static const Sample<IndicatorView> sample([](auto& mark) { mark.SetCount(3); });

void IndicatorView::SetCount(int count) {
  count_ = count;
  IndicatorImage->Owner().SetActive(count > 0);
  CountText->Owner().SetActive(count > 0 && CanDisplayText);
  CountText->SetText(ToText(count));
}
