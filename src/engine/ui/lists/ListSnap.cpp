#include "engine/ui/lists/ListSnap.h"

#include <cmath>
#include <tuple>

#include "engine/loop/Engine.h"
#include "engine/ui/lists/ListCore.h"

namespace {

float FromMiddle(const ListCore& list, const ListCore::Row& row) {
  return list.StartInWindow(row) + row.item.size / 2 - list.WindowSize() / 2;
}

const ListCore::Row* Nearest(const ListCore& list) {
  const ListCore::Row* nearest = nullptr;
  for (const auto* row : list.Shown())
    if (!nearest || std::abs(FromMiddle(list, *row)) < std::abs(FromMiddle(list, *nearest))) nearest = row;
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
  const float left = FromMiddle(list, *nearest);
  if (std::abs(left) < 0.01f) return;
  const float step = left * (1 - std::exp(-Engine::Instance().Time.unscaledDelta * 12));
  list.MoveTo(list.Offset() + (std::abs(left - step) < 0.5f ? left : step));
}
