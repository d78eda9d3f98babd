#include "wardrobe/studio/Sheet.h"

#include "wardrobe/geometry/Parallel.h"
#include "wardrobe/studio/Outfit.h"

namespace {

Camera CameraFor(const House& house, const Order& order) {
  const float floor = house.form.floor;
  if (order.category == 17) return {{14, 9, 40}, {0, 6.2f, .2f}, 14};
  if (order.category == 2) return {{5, 5.5f, 62}, {0, 3.9f, 0}, 12};
  if (order.category == 30) return {{18, 6, 45}, {2.7f, 3.6f, .3f}, 9};
  return order.category == 5 ? Camera{{22, floor + 8, 28}, {0, floor + 1.6f, .4f}, 11} : WholeFigure();
}

}  // namespace

Picture ContactSheet(const House& house, const std::vector<std::vector<int>>& outfits, const std::vector<Pose>& poses, int columns) {
  columns = std::min(columns, int(outfits.size()));
  const int large = outfits.size() <= 4 ? 3 : 1, width = 200 * large, height = 410 * large;  // few can be looked at closely
  Picture sheet(width * columns, height * ((int(outfits.size()) + columns - 1) / columns));
  InParallel(int(outfits.size()), [&](int i) {
    const std::vector<int>& products = outfits[std::size_t(i)];
    const Outfit outfit(house, WithBasics(house, products));
    const Picture one = Draw(outfit.In(poses[std::size_t(i)]), CameraFor(house, house.tables.orders.at(products[0])), width, height);
    for (int y = 0; y < height; ++y) std::copy_n(one.At(0, y), width * 4, sheet.At(i % columns * width, sheet.height - (i / columns + 1) * height + y));
  });
  return sheet;
}
