#include "wardrobe/packages/Lashes.h"

#include "wardrobe/geometry/Nearest.h"

std::vector<Vec3> LashPlaces(const HumanData& data, const std::vector<Vec3>& points) {
  // Of the left eye, from the inner corner to the outer one.
  constexpr std::array<int, LashColumns> roots = {14763, 14766, 14762, 14761, 14760, 14743, 14742,
                                                  14744, 14745, 14746, 14747, 14748, 14749};
  constexpr std::array<int, LashColumns> tips = {14805, 14808, 14807, 14806, 14809, 14816, 14817, 14815, 14814, 14813, 14812, 14811, 14810};
  const Nearest search(data.base);
  const auto at = [&](int point, bool isRight) {
    const Vec3 place = data.base[std::size_t(point)];
    return points[std::size_t(isRight ? search.To({-place.x, place.y, place.z}).point : point)];
  };
  std::vector<Vec3> places;
  for (const bool isRight : {false, true})
    for (const float t : Steps(0, 1, LashRows))
      for (std::size_t i = 0; i < roots.size(); ++i) {
        const Vec3 root = at(roots[i], isRight), curl(0, .13f * t * t, 0);
        places.push_back(root + (at(tips[i], isRight) - root) * t + curl + Vec3(0, .004f, .022f));
      }
  return places;
}
