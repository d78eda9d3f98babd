#include "wardrobe/packages/Wearable.h"

#include "base/Require.h"
#include "wardrobe/geometry/Thinning.h"
#include "wardrobe/packages/Bands.h"
#include "wardrobe/packages/Outlines.h"

namespace {

// A wide skirt comes near her hands, and gloves would hide it there.
std::vector<Vec3> SkinBesideArms(const DressForm& form) {
  constexpr Vec3 Away(0, 99, 0);
  std::vector<Vec3> skin = form.Wearer().Skin();
  for (Vec3& place : skin)
    if (form.OnArm(place) > 0) place = Away;
  return skin;
}

// Both sides of a cord move as the cloth does in its middle: where others of its bones are the strongest, it would gape.
Surface MovedAsOne(Surface cord) {
  for (Point& point : cord.points) point.position = point.skin;
  return cord;
}

// A hem near the floor belongs to her ankles. Her toes and heels are nearer, but nothing that is worn over it hides them.
Vec3 AboveFeet(const DressForm& form, Vec3 place) {
  const float above = form.ankle.y + .5f;
  return place.y > above ? place : Vec3(place.x, above, form.ankle.z);
}

}  // namespace

Finisher::Finisher(const DressForm& form, const Rig& rig, const Skin& skin)
    : form_(form), rig_(rig), figure_(form.Wearer().Skin()), trunk_(SkinBesideArms(form)), sky_(skin.places, Triangulated(skin.quads)) {}

void Finisher::AddPiece(Model& model, const Piece& piece, const Surface* skirt, std::string_view carriedBy) const {
  std::vector<Vec3> places;
  for (const Point& point : piece.surface.points) {
    Require(std::isfinite(point.position.x + point.position.y + point.position.z), "every point of a garment lies somewhere");
    places.push_back(point.position);
  }
  const std::vector<Vec3> normals = piece.normals.size() == places.size() ? piece.normals : piece.surface.Normals();
  const int first = int(model.corners.size());
  const bool isCarried = !carriedBy.empty();
  const std::vector<BoneWeight> bones = isCarried ? std::vector(places.size(), BoneWeight{{rig_.Number(carriedBy)}, {1}})
                                                  : rig_.Carriers(piece.isCord ? MovedAsOne(piece.surface) : piece.surface,
                                                                  piece.hangs ? skirt : nullptr);
  const Vec3 hand = isCarried ? rig_.Bones()[std::size_t(rig_.Number("Bag"))].place - Vec3(0, .25f, 0) : Vec3();
  for (std::size_t i = 0; i < places.size(); ++i) {
    const int near = piece.isCloud ? Cloud
                     : piece.root  ? figure_.To(piece.root(places[i])).point + 1
                     : piece.hangs ? trunk_.To(AboveFeet(form_, places[i])).point + 1
                                   : 0;
    const Vec2 uv = piece.surface.points[i].uv;
    model.corners.push_back({places[i] + hand, normals[i], uv, bones[i], near, 0, piece.fabric.sheen, piece.isCord, piece.isStarched});
  }
  for (const auto& [a, b, c] : piece.surface.triangles) model.triangles.push_back({a + first, b + first, c + first});
}

namespace {

// Linings, tiers and trims go along with each other.
Surface SkirtOf(const Garment& garment) {
  Surface whole;
  for (const Piece& piece : garment.pieces)
    if (piece.hangs) whole.Add(piece.surface);
  return whole;
}

}  // namespace

Wearable Finisher::Finish(const Garment& garment, std::size_t mostTriangles, bool isStiff) const {
  const Bands bands(garment);
  Wearable result{{}, {}, bands.Painted(), CoveredBy(garment), OutlineOf(garment, form_)};
  const Surface skirt = SkirtOf(garment);
  for (Piece piece : garment.pieces) {
    piece.surface = bands.Laid(piece);
    AddPiece(piece.fabric.isSheer ? result.sheer : result.opaque, piece, &skirt, garment.carriedBy);
  }
  constexpr float Anywhere = 10;  // however far the surface has to move
  constexpr std::size_t Enough = 3'000;
  const std::size_t count = result.Triangles();
  for (Model* model : {&result.opaque, &result.sheer}) {
    if (model->triangles.empty()) continue;
    std::vector<Vec3> places;
    std::vector<bool> keep;
    for (const Corner& corner : model->corners) {
      places.push_back(Bent(corner));
      const float lowered = corner.position.y - places.back().y;  // stockings need all their points where a heel bends her foot
      keep.push_back(corner.isKept || (!isStiff && lowered > .05f && lowered < .95f));
    }
    const std::size_t own = model->triangles.size();
    if (isStiff) model->triangles = Thinned(places, model->triangles, Enough * own / count, keep, Unseen / 2);
    model->triangles = Thinned(places, model->triangles, mostTriangles * own / count, keep, Anywhere);
    model->Compact();
    sky_.Shade(*model);
    for (Corner& corner : model->corners)
      if (corner.near == 0 && !corner.isStarched) corner.near = figure_.To(corner.position).point + 1;
  }
  return result;
}

// Things are thinned as they are worn: soles bend as soon as there is a heel.
Vec3 Finisher::Bent(const Corner& corner) const {
  static const int balls[] = {rig_.Number("ball_L"), rig_.Number("ball_R")};
  Vec3 place = corner.position;
  for (std::size_t i = 0; i < corner.bones.bones.size(); ++i)
    if (std::ranges::count(balls, corner.bones.bones[i]) > 0) place.y -= corner.bones.weights[i];
  return place;
}

Covered Finisher::CoveredBy(const Garment& garment) const {
  Covered covered(std::size_t(Cloud) + 1);
  covered[std::size_t(Cloud)] = garment.isInHair;
  if (!garment.covers) return covered;
  const std::vector<Vec3> skin = form_.Wearer().Skin();
  for (std::size_t i = 0; i < skin.size(); ++i) covered[i + 1] = garment.covers(skin[i]) > 0;
  covered[std::size_t(SlipTop)] = covered[std::size_t(figure_.To({.66f, form_.bust, 1.5f}).point) + 1];
  constexpr float Beside = .3f;  // the middle, where a neckline in a V counts as open all the way down
  covered[std::size_t(SlipPants)] = covered[std::size_t(figure_.To({Beside, form_.crotch + .5f, 1.2f}).point) + 1];
  return covered;
}
