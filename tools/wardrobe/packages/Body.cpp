#include "wardrobe/Worklist.h"
#include "wardrobe/packages/BodyParts.h"
#include "wardrobe/packages/Package.h"
#include "wardrobe/packages/SkinPart.h"
#include "wardrobe/packages/SkinPictures.h"
#include "wardrobe/paint/Relief.h"

namespace {

constexpr int CamisoleId = 507;  // of the house: the slip below all clothes has its colour

void AddSkin(ShapeFile& shape, const House& house) {
  const NeckCut cut(house.skin);
  const BodyParts parts(house.skin, cut);
  for (const auto& [name, part] : {std::pair{"body", BodyParts::Trunk}, {"UpperLimbs", BodyParts::Arms}, {"LowerLimbs", BodyParts::Legs}}) {
    SkinPart piece{.faces = parts.Of(part), .sides = BodyParts::SidesOf(part)};
    piece.uv = [&, part = part](int point, int side) { return BodyParts::PlaceOf(house, part, point, side); };
    piece.bones = [&](int point) {
      return Rig::Strongest(house.rig.SharesOf(house.skin.places[std::size_t(point)], house.skin.weights[std::size_t(point)]));
    };
    if (part == BodyParts::Trunk) piece.share = 1;  // larger triangles would show beside necklines, or be missing there
    shape.Add({name, name, name}, MadeOf(house.skin, piece).model);  // pictures have the same names
  }
}

// Plain underwear that lies closer than anything of the shop but tights.
Surface CutTop(const DressForm& form) {
  return Fitted(form, .03f, 3).Carved([&](const Point& p) {
    const float line = form.bust + .45f + .25f * SmoothStep(std::abs(p.skin.x), .2f, .7f) - .5f * (1 - form.Front(p.skin));
    const float strap = .09f - std::abs(std::abs(p.skin.x) - .74f);
    return std::min({.08f - form.Armhole(p.skin), p.skin.y - (form.bust - .85f), std::max(line - p.skin.y, strap)});
  });
}

Surface CutPants(const DressForm& form) {
  return Fitted(form, .06f, 3).Carved([&](const Point& p) {
    const float leg = form.crotch - .03f + .68f * SmoothStep(std::abs(p.skin.x), .25f, 1.5f);
    return std::min({-form.Armhole(p.skin), form.crotch + 1.75f - p.skin.y, p.skin.y - leg});
  });
}

void AddSlip(ShapeFile& shape, const House& house, const char* name, const Surface& cut, int number) {
  const Fabric fabric = Plain("jersey", {});
  Model model = house.finisher.Finish(Garment().Add(cut, fabric), 3000).opaque;
  for (Corner& corner : model.corners) corner.near = number;  // all of it goes when clothes dress, or bare, this part of her
  shape.Add({name, name, "slip"}, model);
}

Package BodyPackage(const House& house) {
  ShapeFile shape(house.rig);
  AddSkeleton(shape, house.rig, 0, Rig::BodyCount);
  AddSkin(shape, house);
  AddSlip(shape, house, "slip_top", CutTop(house.form), SlipTop);
  AddSlip(shape, house, "slip_pants", CutPants(house.form), SlipPants);
  const Color white = house.tables.orders.at(CamisoleId).mainColour;
  return {{"shape.kru", shape.Data()},
          PictureEntry("body", TrunkPicture()),
          PictureEntry("body_NM", TrunkRelief().Painted()),
          PictureEntry("UpperLimbs", ArmsPicture()),
          PictureEntry("LowerLimbs", LegsPicture()),
          PictureEntry("slip", PlainPicture(8, 8, int(white.g * 255))),
          WearingEntry("<sip/>")};
}

void AddBody(Worklist& list, const Tables& tables) {
  const auto make = [](const House& house, const std::filesystem::path& file) { WriteZip(file, BodyPackage(house)); };
  list.push_back({"Avatar/Female_body_new.ozu", tables.orders.at(CamisoleId).words, make});
}

const Adds body(AddBody);

}  // namespace
