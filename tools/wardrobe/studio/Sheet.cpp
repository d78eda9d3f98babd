#include "wardrobe/studio/Sheet.h"

#include "wardrobe/geometry/Parallel.h"

namespace {

Picture Plain(Color colour) {
  Picture picture(4, 4);
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
    std::uint8_t* pixel = &picture.pixels[i];
    for (const float part : {colour.r, colour.g, colour.b, 1.f}) *pixel++ = std::uint8_t(part * 255);
  }
  return picture;
}

// Her skin, without what clothes hide.
Model BodyUnder(const House& house, const Covered& covered) {
  Model model;
  const Skin& skin = house.skin;
  for (std::size_t i = 0; i < skin.places.size(); ++i) {
    model.corners.push_back(skin.CornerOf(int(i)));
    model.corners.back().bones = Rig::Strongest(house.rig.SharesOf(skin.places[i], skin.weights[i]));
  }
  const auto isHidden = [&](int corner) { return covered[std::size_t(skin.near[std::size_t(corner)])]; };
  for (const Triangle& t : Triangulated(skin.quads))
    if (!std::ranges::all_of(t, isHidden)) model.triangles.push_back(t);
  return model;
}

Camera CameraFor(const House& house, const Order& order) {
  const float floor = house.form.floor;
  if (order.category == 17) return {{14, 9, 40}, {0, 6.2f, .2f}, 14};
  return order.category == 5 ? Camera{{22, floor + 8, 28}, {0, floor + 1.6f, .4f}, 11} : WholeFigure();
}

}  // namespace

void StandOnHeels(const House& house, const Order& order, std::vector<Matrix4>& moves) {
  const float rise = std::max(0.f, order.heel - order.sole) * .1f;
  for (const char* side : {"L", "R"}) {
    const Matrix4 foot = moves[std::size_t(house.rig.Number(std::string("Bip01 ") + side + " Foot"))];
    moves[std::size_t(house.rig.Number(std::string("ball_") + side))] = foot * Matrix4::Of({0, -rise, -rise * .35f}, {}, {1, 1, 1});
  }
}

Picture ContactSheet(const House& house, const std::vector<int>& products, const std::vector<Pose>& poses, int columns) {
  columns = std::min(columns, int(products.size()));
  const int large = products.size() <= 4 ? 3 : 1, width = 200 * large, height = 410 * large;  // few can be looked at closely
  Picture sheet(width * columns, height * ((int(products.size()) + columns - 1) / columns));
  const Picture tone = Plain(ColourOf("#E5B9A0"));
  InParallel(int(products.size()), [&](int i) {
    const Order& order = house.tables.orders.at(products[std::size_t(i)]);
    std::vector<Matrix4> moves = house.rig.Moves(poses[std::size_t(i) % poses.size()]);
    const Matrix4 head = moves[std::size_t(house.rig.Number("Bip01 Head"))];
    moves.resize(house.rig.Bones().size(), head);  // hair hangs on the face's bones
    StandOnHeels(house, order, moves);
    const Wearable worn = house.finisher.Finish(MakeGarment(house.form, order));
    const Model body = BodyUnder(house, worn.covered);
    std::vector<Shown> things = {Posed(body, tone, moves), Posed(worn.opaque, worn.picture, moves), Posed(worn.sheer, worn.picture, moves)};
    things.back().isSheer = true;
    const Picture one = Draw(things, CameraFor(house, order), width, height);
    for (int y = 0; y < height; ++y) std::copy_n(one.At(0, y), width * 4, sheet.At(i % columns * width, sheet.height - (i / columns + 1) * height + y));
  });
  return sheet;
}
