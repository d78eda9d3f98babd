#include "ui/lists/SimpleListView.h"

#include "engine/ui/LayoutType.h"

static const Registered<SimpleListView> registered;

void SimpleListView::ResetListView() {
  Template->SetActive(false);
  for (int i = Content->ChildCount() - 1; i >= 0; --i)
    if (&Content->Child(i) != Template.Get()) Content->Child(i).Destroy();
}
