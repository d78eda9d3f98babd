#pragma once
#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/lists/GridAdapter.h"

// What comes out of a small pack lies in the middle of the screen: fewer in a row, and the rows further down.
inline void LayInTheMiddle(GridAdapter& cards, int count) {
  constexpr int MostRows = 3;
  constexpr float RowHeight = 460;
  cards.CellsPerGroup = std::clamp(count, 1, cards.CellsPerGroup);
  const int rows = (count + cards.CellsPerGroup - 1) / cards.CellsPerGroup;
  cards.Owner().UiRect().AnchoredPosition.y -= float(std::max(0, MostRows - rows)) * RowHeight / 2;
}
