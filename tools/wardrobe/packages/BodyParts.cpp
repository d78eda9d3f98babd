#include "wardrobe/packages/BodyParts.h"

#include "wardrobe/House.h"

namespace {

// By the bones that a point hangs on.
BodyParts::Part OwnerOf(const Weights& weights) {
  float arms = 0, legs = 0;
  for (std::size_t i = 0; i < Bones().size(); ++i) {
    const std::string& name = Bones()[i].name;
    const auto has = [&](const char* word) { return name.find(word) != name.npos; };
    if (has("UpperArm") || has("Forearm") || has("Hand") || has("Finger")) arms += weights.of[i];
    if (has("Thigh") || has("Calf") || has("Foot") || has("ball")) legs += weights.of[i];
  }
  return arms > .5f ? BodyParts::Arms : legs > .5f ? BodyParts::Legs : BodyParts::Trunk;
}

}  // namespace

BodyParts::BodyParts(const Skin& skin, const NeckCut& cut) : skin_(skin) {
  std::vector<Part> owners;
  for (const Weights& weights : skin.weights) owners.push_back(OwnerOf(weights));
  for (std::size_t i = 0; i < skin.quads.size(); ++i) {
    if (cut.IsHead(int(i))) continue;
    const Quad& quad = skin.quads[i];
    const auto count = [&](Part part) {
      return std::ranges::count_if(quad, [&](int point) { return owners[std::size_t(point)] == part; });
    };
    const Part part = count(Arms) > 2 ? Arms : count(Legs) > 2 ? Legs : Trunk;
    faces_[part].push_back({int(i), SideOf(quad, part)});
  }
}

int BodyParts::SideOf(const Quad& quad, Part part) const {
  Vec3 place, normal;
  for (const int point : quad) place += skin_.places[std::size_t(point)], normal += skin_.normals[std::size_t(point)];
  if (part == Trunk) return normal.z < 0;
  return place.x > 0 ? normal.x < 0 : 2 + (normal.x > 0);
}

// Up the trunk and the legs, and along the arms, u goes from one end of the picture to the other.
Vec2 BodyParts::PlaceOf(const House& house, Part part, int point, int side) {
  const DressForm& form = house.form;
  const Vec3 p = house.skin.places[std::size_t(point)];
  const auto [length, axis] = form.AlongArm(p);
  const float along = part == Arms   ? length / (form.ArmLength() + 2)
                      : part == Legs ? (p.y - form.floor) / (form.hip.y + 1 - form.floor)
                                     : (p.y - form.crotch) / (form.neck + 1 - form.crotch);
  const float across = part == Trunk ? p.x / 2 : part == Arms ? (p.z - axis.z) / .6f : p.z - .4f;
  return {std::clamp(along, .002f, .998f), (float(side) + .5f + .47f * std::clamp(across, -1.f, 1.f)) / float(SidesOf(part))};
}
