#include "wardrobe/House.h"

#include "wardrobe/packages/HeadParts.h"

House::House(const std::filesystem::path& content)
    : data(content / "figure/figure.gz"), figure(data), form(figure), rig(form), skin(form), finisher(form, rig, skin),
      tables(content / "tables") {
  for (const auto& [id, order] : tables.orders) worn_[id];
}

const Wearable& House::Worn(int product) const {
  const Order& order = tables.orders.at(product);
  const bool isDense = order.category == 17 || order.category == 5;  // hair and shoes
  return worn_.at(product).Of([&] { return finisher.Finish(MakeGarment(form, order), isDense ? 10'000 : 8'000); });
}

const SkinModel& House::Bare() const {
  return bare_.Of([&] {
    const FaceLayout face(skin);
    SkinPart part{.sides = FaceLayout::Sides, .share = 1};
    for (std::size_t i = 0; i < skin.quads.size(); ++i) part.faces.push_back({int(i), face.SideOf(skin.quads[i])});
    part.uv = [&](int point, int side) { return face.PlaceOf(point, side); };
    part.bones = [&](int point) { return Rig::Strongest(rig.SharesOf(skin.places[std::size_t(point)], skin.weights[std::size_t(point)])); };
    return MadeOf(skin, part);
  });
}
