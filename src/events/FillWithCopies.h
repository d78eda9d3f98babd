#pragma once
#include "engine/scene/Object.h"

// Holes in a film, marks on a tape: the layout has the first one, and says how they stand.
inline void FillWithCopies(Object& row, int count) {
  while (row.ChildCount() < count) row.Child(0).CopyTo(row);
}
