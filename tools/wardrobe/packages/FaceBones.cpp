#include "wardrobe/packages/FaceBones.h"

#include "wardrobe/packages/Lashes.h"
#include "wardrobe/packages/Learning.h"

namespace {

// What a shape does to the points of skin and lashes. The cut around the neck stays where it is.
std::vector<Vec3> MovesOnHead(const House& house, const NeckCut& cut, const std::string& shape, float share) {
  std::vector<Vec3> moves = MovesOf(house.data, {{shape, share}}), moved = house.figure.Points();
  for (std::size_t i = 0; i < moves.size(); ++i) moved[i] += moves[i];
  moves.resize(HumanData::SkinPoints);
  std::vector<Vec3> result = house.figure.Rounder().Of(moves);
  for (std::size_t i = 0; i < result.size(); ++i) result[i] = result[i] * SmoothStep(cut.Distance(int(i)), 0, .35f);
  const std::vector<Vec3> still = LashPlaces(house.data, house.figure.Points()), lashes = LashPlaces(house.data, moved);
  for (std::size_t i = 0; i < lashes.size(); ++i) result.push_back(lashes[i] - still[i]);
  return result;
}

}  // namespace

FaceBones::FaceBones(const House& house) : rig_(house.rig), skin_(house.skin), cut_(house.skin), skinPoints_(house.skin.places.size()) {
  constexpr float Least = 5e-4f, Lively = .1f;
  std::vector<std::vector<Vec3>> shapes;
  for (const auto& [name, share] : StrongestShapes()) {
    learned_.push_back({name, share, {}});
    shapes.push_back(MovesOnHead(house, cut_, name, share));
  }
  std::vector<std::size_t> moving;
  for (std::size_t i = 0; i < shapes.front().size(); ++i) {
    float most = 0;
    for (const auto& shape : shapes) most = std::max(most, shape[i].Length());
    if (most > Least) moving.push_back(i);
    lively_.push_back(most > Lively);
  }
  for (auto& shape : shapes) {
    std::vector<Vec3> some;
    for (const std::size_t i : moving) some.push_back(shape[i]);
    shape = std::move(some);
  }
  MovingBones<Rig::FaceCount> bones = Learn(shapes);
  weights_.resize(lively_.size());
  for (std::size_t i = 0; i < moving.size(); ++i) weights_[moving[i]] = bones.weights[i];
  for (std::size_t i = 0; i < learned_.size(); ++i) learned_[i].moves = std::move(bones.moves[i]);

  std::vector<Vec3> places = house.skin.places;
  const std::vector<Vec3> lashes = LashPlaces(house.data, house.figure.Points());
  places.insert(places.end(), lashes.begin(), lashes.end());
  PlaceBones(places);
}

void FaceBones::PlaceBones(const std::vector<Vec3>& places) {
  for (std::size_t bone = 0; bone < Rig::FaceCount; ++bone) {
    Vec3 sum;
    float total = 0;
    for (std::size_t i = 0; i < places.size(); ++i) sum += places[i] * weights_[i][bone], total += weights_[i][bone];
    if (total > 0) rig_.Place(rig_.Number("face00") + int(bone), sum / total);
  }
}

Rig::Shares FaceBones::SharesOf(std::size_t point) const {
  const int first = rig_.Number("face00");
  Rig::Shares shares;
  float rest = 1;
  for (std::size_t i = 0; i < Rig::FaceCount; ++i)
    if (const float weight = weights_[point][i]; weight > 0) shares.push_back({first + int(i), weight}), rest -= weight;
  shares.push_back({rig_.Number("skull"), std::max(0.f, rest)});
  return shares;
}

// The neck bends with the bones of the body, but not the nape, on which hair lies. Where head and body meet, no expression moves it.
BoneWeight FaceBones::SkinWeight(int point) const {
  static const int head = BoneNumber("Bip01 Head");
  const float away = cut_.Distance(point), still = 1 - SmoothStep(away, 0, .35f), bends = 1 - SmoothStep(away, .3f, .8f);
  Rig::Shares shares = rig_.SharesOf(skin_.places[std::size_t(point)], skin_.weights[std::size_t(point)]);
  float rest = 0;
  for (auto& [bone, share] : shares) {
    const float kept = bone == head ? 0 : share * bends;
    rest += std::exchange(share, kept) - kept;
  }
  for (const auto& [bone, share] : SharesOf(std::size_t(point))) shares.push_back({bone, rest * share * (1 - still)});
  shares.push_back({rig_.Number("dummy_head"), rest * still});
  return Rig::Strongest(std::move(shares));
}

BoneWeight FaceBones::LashWeight(int point) const { return Rig::Strongest(SharesOf(skinPoints_ + std::size_t(point))); }

std::vector<Vec3> FaceBones::MovesFor(const HumanData::Mix& shapes) const {
  std::vector<Vec3> moves(Rig::FaceCount);
  for (const auto& [name, share, own] : learned_)
    if (const auto used = shapes.find(name); used != shapes.end())
      for (std::size_t i = 0; i < moves.size(); ++i) moves[i] += own[i] * (used->second / share);
  return moves;
}
