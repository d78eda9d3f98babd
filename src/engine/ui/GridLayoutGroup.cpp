#include "engine/ui/GridLayoutGroup.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/RectTransform.h"

int GridLayoutGroup::ColumnCount() const {
  if (Columns > 0) return Columns;
  return std::max(1, int((Room(Axis::Horizontal) + Spacing.x + 0.001f) / (CellSize.x + Spacing.x)));
}

SizeWish GridLayoutGroup::ContentSize(Axis axis) const {
  const int count = int(ActiveChildren().size()), columns = ColumnCount();
  const int cells = axis == Axis::Horizontal ? std::min(count, columns) : (count + columns - 1) / columns;
  const float size = PaddingOf(axis) + float(cells) * Along(CellSize, axis) + float(std::max(0, cells - 1)) * Along(Spacing, axis);
  return {size, size, 0};
}

std::vector<LayoutGroup::Place> GridLayoutGroup::PlacesOf(Axis axis) const {
  const float step = Along(CellSize, axis) + Along(Spacing, axis);
  const float spare = Room(axis) + PaddingOf(axis) - Wish(axis).min;
  const float from = PaddingBefore(axis) + std::max(0.f, spare) * Alignment(axis);
  std::vector<Place> places;
  const int columns = ColumnCount();
  for (RectTransform* child : ActiveChildren()) {
    const int i = int(places.size()), cell = axis == Axis::Horizontal ? i % columns : i / columns;
    places.push_back({child, from + float(cell) * step, Along(CellSize, axis)});
  }
  return places;
}
