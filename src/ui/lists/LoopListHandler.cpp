#include "ui/lists/LoopListHandler.h"

bool LoopListHandler::IsNearEnd(int rows) const {
  constexpr int RowsBefore = 3;
  constexpr float Lead = 100;
  const Ref<ListItem> probe = _ListView->ShownForIndex(rows - RowsBefore);
  return probe && _ListView->CornerOf(*probe, Corner::LeftBottom).y + _ListView->ViewportSize() >= Lead;
}
