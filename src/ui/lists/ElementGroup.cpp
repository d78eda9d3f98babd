#include "ui/lists/ElementGroup.h"

#include <algorithm>

#include "engine/ui/LayoutType.h"

static const Registered<ElementGroup> registered;

int ElementGroup::Fill(float width) {
  const Object& pattern = mItemList.at(0)->Owner();
  const float cell = mItemList[0]->RectTransform().Width();
  const int count = std::max(1, int(width / cell));
  while (int(mItemList.size()) < count) mItemList.push_back(pattern.CopyTo(Owner()).Get<LoopListViewItem2>());
  while (int(mItemList.size()) > count) {
    mItemList.back()->Owner().Destroy();
    mItemList.pop_back();
  }
  const float gap = std::max(0.f, (width - cell * float(count)) / float(count + 1));
  for (int i = 0; i < count; ++i) {
    RectTransform& rect = mItemList[std::size_t(i)]->RectTransform();
    rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0, 0.5f};
    rect.AnchoredPosition = {gap + float(i) * (cell + gap), 0};
  }
  return count;
}
