#include "ui/widgets/DynamicScrollActivator.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/LayoutType.h"

static const Registered<DynamicScrollActivator> registered;

void DynamicScrollActivator::OnFrame() {
  if (!Content || MaxHeight <= 0 || Content->Height() == cachedHeight_) return;
  cachedHeight_ = Content->Height();
  const bool scrolls = cachedHeight_ > MaxHeight;
  Owner().UiRect().SetHeight(scrolls ? MaxHeight : std::max(cachedHeight_, MinHeight));
  if (const auto view = Get<ScrollView>()) view->Vertical = scrolls;
}
