#include "wardrobe/House.h"

#include "wardrobe/packages/BodyParts.h"
#include "wardrobe/packages/HeadParts.h"
#include "wardrobe/packages/Makeup.h"

House::House(const std::filesystem::path& content)
    : data(content / "figure/figure.gz"), figure(data), form(figure), rig(form), skin(form), finisher(form, rig, skin),
      tables(content / "tables") {
  for (const auto& [id, order] : tables.orders) worn_[id], painted_[id];
}

std::size_t House::MostTriangles(const Order& order) {
  const bool isDense = order.category == 17 || order.category == 5;  // hair and shoes
  return isDense ? 10'000 : 8'000;
}

const Wearable& House::Worn(int product) const {
  const Order& order = tables.orders.at(product);
  const bool isShoe = order.category == 5;
  return worn_.at(product).Of([&] { return finisher.Finish(MakeGarment(form, order), MostTriangles(order), isShoe); });
}

const Picture& House::Painted(int product) const {
  return painted_.at(product).Of([&] { return PaintedBy(tables.orders.at(product)); });
}

const std::vector<SkinModel>& House::Bare() const {
  return bare_.Of([&] {
    const NeckCut cut(skin);
    const FaceLayout face(skin);
    const BodyParts body(skin, cut);
    std::vector<SkinModel> models;
    const auto add = [&](std::vector<SkinPart::Face> faces, int sides, const auto& placeOf) {
      const auto bones = [&](int point) {
        return Rig::Strongest(rig.SharesOf(skin.places[std::size_t(point)], skin.weights[std::size_t(point)]));
      };
      models.push_back(MadeOf(skin, {std::move(faces), sides, placeOf, bones, {}, 1}));
    };
    for (const auto part : {BodyParts::Trunk, BodyParts::Arms, BodyParts::Legs})
      add(body.Of(part), BodyParts::SidesOf(part), [&, part](int point, int side) { return BodyParts::PlaceOf(*this, part, point, side); });
    std::vector<SkinPart::Face> head;
    for (std::size_t i = 0; i < skin.quads.size(); ++i)
      if (cut.IsHead(int(i))) head.push_back({int(i), face.SideOf(skin.quads[i])});
    add(std::move(head), FaceLayout::Sides, [&](int point, int side) { return face.PlaceOf(point, side); });
    return models;
  });
}
