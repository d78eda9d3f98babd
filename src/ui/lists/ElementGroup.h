#pragma once
#include "ui/lists/UICollectionView.h"

// A row of a grid, with its cells from left to right.
class ElementGroup : public Component {
 public:
  std::vector<Ref<LoopListViewItem2>> mItemList;
  struct Fields : FieldList<&ElementGroup::mItemList> {};

  // Puts as many cells as fit into the width, with equal gaps at the ends and between them. Returns their number.
  int Fill(float width);
};
