#include "formats/ozu/MorphChannel.h"

#include <algorithm>

namespace Tovani::Ozu {

bool MorphChannel::IsValid() const {
  if (Targets.size() < 2) return !Targets.empty();
  const auto fits = [&](const MorphTarget& target) { return target.Vertices && int(target.Vertices->size()) == VertexCount(); };
  return TargetPercentages.size() == Targets.size() && std::ranges::all_of(Targets, fits);
}

float MorphChannel::GetTargetPercentage(int which) const {
  return which >= -1 && which + 1 < TargetCount() ? TargetPercentages.at(std::size_t(which + 1)) : 0;
}

}  // namespace Tovani::Ozu
