#include "wardrobe/studio/Sheet.h"

#include "wardrobe/geometry/Parallel.h"

namespace {

// Looks at a part of her: its middle, how much can be seen from top to bottom, and from where.
Camera Close(Vec3 middle, float height, Vec3 toward) {
  constexpr float Distance = 60;
  return {middle + toward.Normalized() * Distance, middle, 2 * std::atan(height / 2 / Distance) * 180 / Pi};
}

Camera CameraFor(const House& house, const Shot& shot) {
  const DressForm& form = house.form;
  if (shot.near == Shot::Part::Head) return Close({0, form.neck + 1.35f, .3f}, 4.2f, {.12f, .03f, 1});
  if (shot.near == Shot::Part::Neck) return Close({0, form.neck - .5f, 0}, 3, {.12f, .03f, 1});
  if (shot.near == Shot::Part::Feet) return Close({0, form.floor + .9f, 0}, 4.2f, {.12f, .06f, 1});
  const Order& order = house.tables.orders.at(shot.look.wears.at(0));
  switch (order.category) {
    case 2: return {{5, 5.5f, 62}, {0, 3.9f, 0}, 12};
    case 5: return {{22, form.floor + 8, 28}, {0, form.floor + 1.6f, .4f}, 11};
    case 6: return Close({2.5f, .2f, 0}, 10, {.12f, .03f, 1});
    case 17: return {{14, 9, 40}, {0, 6.2f, .2f}, 14};
    case 21: case 22: return Close({0, form.neck + 1.2f, .3f}, 4.2f, {.35f, .02f, 1});
    case 24: return Close({0, form.neck + 1.9f, .3f}, 7.5f, {.35f, .08f, 1});
    case 25: return Close({0, form.neck - .5f, .3f}, 5, {.15f, .05f, 1});
    case 26: return Close(form.wrist + Vec3(.2f, -.8f, 0), 3, {1, .2f, .7f});
    case 30: return {{18, 6, 45}, {2.7f, 3.6f, .3f}, 9};
    case 31: return Close({0, form.neck - .8f, 0}, 5, {.3f, .25f, 1});
    case 34: return Close(form.ankle + Vec3(0, .2f, 0), 4, {.4f, .15f, 1});
    case 50: return Close({0, form.waist, 0}, 8, {.15f, .05f, 1});
    case 72: return Close(form.wrist * Vec3(-1, 1, 1) + Vec3(0, -.2f, 0), 3, {-.7f, .2f, 1});
    case 73: return Close(form.wrist + Vec3(0, -.2f, 0), 3, {1, .15f, .7f});
    default: return WholeFigure();
  }
}

}  // namespace

Picture ContactSheet(const House& house, const std::vector<Shot>& shots) {
  constexpr int MostColumns = 10, Height = 410;
  const bool isWide = shots[0].near != Shot::Part::Product;
  const int columns = std::min(isWide ? MostColumns / 2 : MostColumns, int(shots.size()));
  const int large = shots.size() > 4 ? 1 : isWide ? 2 : 3;  // few can be looked at closely
  const int width = (isWide ? Height : 200) * large, height = Height * large;
  Picture sheet(width * columns, height * ((int(shots.size()) + columns - 1) / columns));
  InParallel(int(shots.size()), [&](int i) {
    const Shot& shot = shots[std::size_t(i)];
    Look look = shot.look;
    look.wears = WithBasics(house, look.wears);
    constexpr int FittingRoomHair = 509;
    const auto fits = [&](int id) { return house.tables.CanWear(house.tables.orders.at(FittingRoomHair), house.tables.orders.at(id)); };
    if (std::ranges::all_of(look.wears, fits)) look.wears.push_back(FittingRoomHair);
    const Picture one = Draw(Sitter(house, look).Things(), CameraFor(house, shot), width, height);
    for (int y = 0; y < height; ++y)
      std::copy_n(one.At(0, y), width * 4, sheet.At(i % columns * width, sheet.height - (i / columns + 1) * height + y));
  });
  return sheet;
}
