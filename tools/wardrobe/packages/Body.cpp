#include "base/Format.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/packages/Package.h"
#include "wardrobe/packages/SkinPart.h"
#include "wardrobe/packages/SkinPictures.h"

namespace {

constexpr int CamisoleId = 507;  // of the house: the slip below all clothes has its colour

enum class Part { Trunk, Arms, Legs };

// Which quads of the skin are trunk, arms and legs, by the bones that they hang on.
class BodyParts {
 public:
  BodyParts(const House& house, const NeckCut& cut) : skin_(house.skin) {
    std::vector<Part> owners;
    for (std::size_t i = 0; i < skin_.places.size(); ++i) owners.push_back(OwnerOf(skin_.weights[i]));
    for (std::size_t i = 0; i < skin_.quads.size(); ++i) {
      if (cut.IsHead(int(i))) continue;
      const Quad& quad = skin_.quads[i];
      const auto count = [&](Part part) { return std::ranges::count_if(quad, [&](int point) { return owners[std::size_t(point)] == part; }); };
      const Part part = count(Part::Arms) > 2 ? Part::Arms : count(Part::Legs) > 2 ? Part::Legs : Part::Trunk;
      faces_[part].push_back({int(i), SideOf(quad, part)});
    }
  }
  const std::vector<SkinPart::Face>& Of(Part part) const { return faces_.at(part); }

 private:
  static Part OwnerOf(const Weights& weights) {
    float arms = 0, legs = 0;
    for (std::size_t i = 0; i < Bones().size(); ++i) {
      const std::string& name = Bones()[i].name;
      const auto has = [&](const char* word) { return name.find(word) != name.npos; };
      if (has("UpperArm") || has("Forearm") || has("Hand") || has("Finger")) arms += weights.of[i];
      if (has("Thigh") || has("Calf") || has("Foot") || has("ball")) legs += weights.of[i];
    }
    return arms > .5f ? Part::Arms : legs > .5f ? Part::Legs : Part::Trunk;
  }

  // The half of the picture: the left limb or the front of the trunk, 0; the right limb or the back, 1.
  int SideOf(const Quad& quad, Part part) const {
    float left = 0, front = 0;
    for (const int point : quad) left += skin_.places[std::size_t(point)].x, front += skin_.normals[std::size_t(point)].z;
    return part == Part::Trunk ? front < 0 : left < 0;
  }

  const Skin& skin_;
  std::map<Part, std::vector<SkinPart::Face>> faces_;
};

// The neck's rim hangs on the head alone, as the head's own rim does.
BoneWeight BodyWeight(const House& house, const NeckCut& cut, int point) {
  static const int head = BoneNumber("Bip01 Head");
  Rig::Shares shares = house.rig.SharesOf(house.skin.places[std::size_t(point)], house.skin.weights[std::size_t(point)]);
  const float near = 1 - SmoothStep(cut.Distance(point), 0, .45f);
  for (auto& [bone, share] : shares) share *= 1 - near;
  const auto own = std::ranges::find(shares, head, &std::pair<int, float>::first);
  if (own != shares.end()) own->second += near;
  else shares.push_back({head, near});
  return Rig::Strongest(std::move(shares));
}

// Up the trunk and the legs, and along the arms, u goes from one end of the picture to the other.
Vec2 PlaceInPicture(const House& house, Part part, int point, int side) {
  const DressForm& form = house.form;
  const Vec3 p = house.skin.places[std::size_t(point)];
  const float along = part == Part::Arms    ? form.AlongArm(p).length / (form.ArmLength() + 2)
                      : part == Part::Legs ? (p.y - form.floor) / (form.hip.y + 1 - form.floor)
                                           : (p.y - form.crotch) / (form.neck + 1 - form.crotch);
  const float across = part == Part::Trunk ? p.x / 2 : (p.z - .3f) / 1.5f;
  return {std::clamp(along, .002f, .998f), float(side) / 2 + .25f + .24f * std::clamp(across, -1.f, 1.f)};
}

void AddSkin(ShapeFile& shape, const House& house) {
  const NeckCut cut(house.skin);
  const BodyParts parts(house, cut);
  for (const auto& [name, part] : {std::pair{"body", Part::Trunk}, {"UpperLimbs", Part::Arms}, {"LowerLimbs", Part::Legs}}) {
    SkinPart piece{.faces = parts.Of(part), .sides = 2};
    piece.uv = [&, part = part](int point, int side) { return PlaceInPicture(house, part, point, side); };
    piece.bones = [&](int point) { return BodyWeight(house, cut, point); };
    if (part == Part::Trunk) piece.share = 1;  // larger triangles would show beside necklines, or be missing there
    shape.Add({name, name, "skin"}, MadeOf(house.skin, piece).model);
  }
}

// Plain underwear that lies closer than anything of the shop.
Surface CutTop(const DressForm& form) {
  return Fitted(form, .03f, 3).Carved([&](const Point& p) {
    const float line = form.bust + .45f + .25f * SmoothStep(std::abs(p.skin.x), .2f, .7f) - .5f * (1 - form.Front(p.skin));
    const float strap = .09f - std::abs(std::abs(p.skin.x) - .74f);
    return std::min({.08f - form.Armhole(p.skin), p.skin.y - (form.bust - .85f), std::max(line - p.skin.y, strap)});
  });
}

Surface CutPants(const DressForm& form) {
  return Fitted(form, .03f, 3).Carved([&](const Point& p) {
    const float leg = form.crotch - .03f + .68f * SmoothStep(std::abs(p.skin.x), .25f, 1.5f);
    return std::min({-form.Armhole(p.skin), form.crotch + 1.75f - p.skin.y, p.skin.y - leg});
  });
}

void AddSlip(ShapeFile& shape, const House& house, const char* name, const Surface& cut, int number) {
  const Fabric fabric = MakeFabric("jersey", "plain", {}, {});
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
  return {{"shape.kru", shape.Data()}, PictureEntry("skin", BodyPicture()), PictureEntry("slip", PlainPicture(8, 8, int(white.g * 255))), WearingEntry("<sip/>")};
}

void AddBody(Worklist& list, const Tables& tables) {
  const auto make = [](const House& house, const std::filesystem::path& file) { WriteZip(file, BodyPackage(house)); };
  list.push_back({"Avatar/Female_body_new.ozu", tables.orders.at(CamisoleId).words, make});
}

const Adds body(AddBody);

}  // namespace
