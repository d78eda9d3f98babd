#include "wardrobe/studio/Outfit.h"

#include "wardrobe/packages/Space.h"

namespace {

Picture Plain(Color colour) {
  Picture picture(4, 4);
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
    std::uint8_t* pixel = &picture.pixels[i];
    for (const float part : {colour.r, colour.g, colour.b, 1.f}) *pixel++ = std::uint8_t(part * 255);
  }
  return picture;
}

Model BodyOf(const House& house) {
  Model model;
  const Skin& skin = house.skin;
  for (std::size_t i = 0; i < skin.places.size(); ++i) {
    model.corners.push_back(skin.CornerOf(int(i)));
    model.corners.back().bones = Rig::Strongest(house.rig.SharesOf(skin.places[i], skin.weights[i]));
  }
  model.triangles = Triangulated(skin.quads);
  return model;
}

void Hide(Model& model, const Covered& covered) {
  std::erase_if(model.triangles, [&](const Triangle& t) {
    return std::ranges::all_of(t, [&](int corner) { return covered[std::size_t(model.corners[std::size_t(corner)].near)]; });
  });
}

void FitInto(Model& model, const Tovani::Ozu::Outline& outer, const Rig& rig) {
  std::vector<Vec3> before, places;
  for (const Corner& corner : model.corners) {
    before.push_back(InGame(corner.position));
    places.push_back(InGame(FittedInto(outer, corner, rig)));
  }
  std::vector<int> corners;
  for (const Triangle& t : model.triangles) corners.insert(corners.end(), t.begin(), t.end());
  Trimmings(before, corners).Follow(before, places);
  for (std::size_t i = 0; i < places.size(); ++i) model.corners[i].position = FromGame(places[i]);
}

}  // namespace

Vec3 FittedInto(const Tovani::Ozu::Outline& outer, const Corner& corner, const Rig& rig) {
  if (corner.isStarched) return corner.position;
  const auto nameOf = [&](std::size_t bone) { return std::string_view(rig.Bones()[bone].name); };
  return FromGame(outer.Within(InGame(corner.position), Tovani::Ozu::Outline::IsOnArm(corner.bones, nameOf)));
}

void StandOnHeels(const House& house, const Order& order, std::vector<Matrix4>& moves) {
  const float rise = std::max(0.f, order.heel - order.sole) * .1f;
  for (const char* side : {"L", "R"}) {
    const Matrix4 foot = moves[std::size_t(house.rig.Number(std::string("Bip01 ") + side + " Foot"))];
    moves[std::size_t(house.rig.Number(std::string("ball_") + side))] = foot * Matrix4::Of({0, -rise, -rise * .35f}, {}, {1, 1, 1});
  }
}

Outfit::Outfit(const House& house, const std::vector<int>& products)
    : house_(house), body_(BodyOf(house)), tone_(Plain(ColourOf("#E5B9A0"))) {
  for (const int product : products) {
    const Wearable& made = house.Worn(product);
    things_.push_back({&house.tables.orders.at(product), &made, made.opaque, made.sheer});
  }
  std::ranges::stable_sort(things_, {}, [](const Worn& worn) { return worn.order->queue; });
  Covered& covered = hidden_;
  covered.resize(std::size_t(Cloud) + 1);
  Tovani::Ozu::WornOver outer;
  for (auto end = things_.end(); end != things_.begin();) {
    const auto isBeside = [&](const Worn& worn) { return worn.order->queue == (end - 1)->order->queue; };
    const auto first = std::find_if(things_.begin(), end, isBeside);
    for (auto at = first; at != end; ++at)
      for (Model* model : {&at->opaque, &at->sheer}) FitInto(*model, outer.For(at->made->outline), house.rig), Hide(*model, covered);
    for (; end != first; --end) {
      const Wearable& made = *(end - 1)->made;
      for (std::size_t k = 0; k < covered.size(); ++k) covered[k] = covered[k] || made.covered[k];
      outer.Add(made.outline);
    }
  }
  Hide(body_, covered);
}

std::vector<Shown> Outfit::In(std::vector<Matrix4> moves) const {
  const Matrix4 head = moves[std::size_t(house_.rig.Number("Bip01 Head"))];
  moves.resize(house_.rig.Bones().size(), head);  // hair hangs on the face's bones
  for (const Worn& worn : things_)
    if (worn.order->heel > 0) StandOnHeels(house_, *worn.order, moves);
  std::vector<Shown> shown = {Posed(body_, tone_, moves)};
  for (const Worn& worn : things_) {
    shown.push_back(Posed(worn.opaque, worn.made->picture, moves));
    shown.push_back(Posed(worn.sheer, worn.made->picture, moves));
    shown.back().isSheer = true;
  }
  return shown;
}

std::vector<int> WithBasics(const House& house, std::vector<int> products) {
  for (const int base : {507, 508}) {
    const auto found = house.tables.orders.find(base);
    if (found == house.tables.orders.end() || !CanMake(found->second)) continue;
    if (std::ranges::all_of(products, [&](int product) { return house.tables.CanWear(found->second, house.tables.orders.at(product)); }))
      products.push_back(base);
  }
  return products;
}
