/*
 * Finds the shown row that has the shortest way to the middle and, once the list is slow and not
 * held, eases it there frame by frame.
 */
#include "engine/ui/lists/ListSnap.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/loop/Engine.h"
#include "engine/ui/lists/ListCore.h"

namespace {

// How far the list has to move until that row stands in the middle, or as near to it as the list's ends allow.
float FromRest(const ListCore& list, const ListCore::Row& row) {
  const float middle = list.Offset() + list.StartInWindow(row) + row.item.size / 2 - list.WindowSize() / 2;
  // In a window of 300, row 0 of size 100 would need offset -100; clamped to 0, it is at rest at
  // the list's start.
  return std::clamp(middle, 0.f, std::max(0.f, list.ContentSize() - list.WindowSize())) - list.Offset();
}

const ListCore::Row* Nearest(const ListCore& list) {
  const ListCore::Row* nearest = nullptr;
  for (const auto* row : list.Shown())
    if (!nearest || std::abs(FromRest(list, *row)) < std::abs(FromRest(list, *nearest))) nearest = row;
  return nearest;
}

}  // namespace

int NearestRow(const ListCore& list) {
  const auto* nearest = Nearest(list);
  return nearest ? nearest->index : -1;
}

void SnapToNearest(ListCore& list) {
  constexpr float slow = 600;
  const auto* nearest = Nearest(list);
  if (!nearest || list.Scroll().IsDragged() || list.Scroll().Velocity.Length() > slow) return;
  list.Scroll().StopMovement();
  const float left = FromRest(list, *nearest);
  if (std::abs(left) < 0.01f) return;
  // The share depends on the time passed, not on the frame rate: after 1/60 second it is about 18%
  // of the way.
  const float step = left * (1 - std::exp(-Engine::Instance().Time.unscaledDelta * 12));
  list.MoveTo(list.Offset() + (std::abs(left - step) < 0.5f ? left : step));
}
