#include "engine/ui/lists/ItemViewsHolder.h"

#include "engine/scene/Object.h"

void ItemViewsHolder::Init(const Object& pattern, Object& parent, int itemIndex) {
  ItemIndex = itemIndex;
  Root = &pattern.CopyTo(parent);
  Root->SetActive(true);
  CollectViews();
}
