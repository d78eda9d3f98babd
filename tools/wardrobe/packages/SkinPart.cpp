#include "wardrobe/packages/SkinPart.h"

#include "wardrobe/geometry/Thinning.h"
#include "wardrobe/packages/Space.h"

namespace {

// Points where the part meets the rest of the skin.
std::vector<bool> RimOf(const Skin& skin, const SkinPart& part) {
  std::vector<bool> isOwn(skin.quads.size()), own(skin.places.size()), rim(skin.places.size());
  for (const auto& face : part.faces) isOwn[std::size_t(face.quad)] = true;
  for (const auto& face : part.faces)
    for (const int point : skin.quads[std::size_t(face.quad)]) own[std::size_t(point)] = true;
  for (std::size_t i = 0; i < skin.quads.size(); ++i)
    for (const int point : skin.quads[i])
      if (!isOwn[i] && own[std::size_t(point)]) rim[std::size_t(point)] = true;
  return rim;
}

}  // namespace

SkinModel MadeOf(const Skin& skin, const SkinPart& part) {
  const std::size_t count = skin.places.size();
  const std::vector<bool> rim = RimOf(skin, part);
  std::vector<bool> keep;
  std::vector<Vec3> places;
  SkinModel result;
  Model& model = result.model;
  for (int side = 0; side < part.sides; ++side)
    for (std::size_t i = 0; i < count; ++i) {
      Corner corner = skin.CornerOf(int(i));
      corner.uv = part.uv(int(i), side);
      corner.bones = part.bones(int(i));
      corner.near = int(i);  // for now
      model.corners.push_back(corner);
      places.push_back(corner.position);
      keep.push_back(rim[i] || (!part.keep.empty() && part.keep[i]));
    }
  std::vector<Quad> quads;
  for (const auto& [number, side] : part.faces) {
    Quad quad = skin.quads[std::size_t(number)];
    for (int& point : quad) point += side * int(count);
    quads.push_back(quad);
  }
  const std::vector<Triangle> triangles = Triangulated(quads);
  model.triangles = part.share < 1 ? Thinned(places, triangles, std::size_t(float(triangles.size()) * part.share), keep) : triangles;
  model.Compact();
  for (Corner& corner : model.corners) {
    result.points.push_back(corner.near);
    corner.near = skin.near[std::size_t(corner.near)];
  }
  return result;
}

NeckCut::NeckCut(const Skin& skin) : isHead_(skin.quads.size()) {
  constexpr float Height = 5.86f;  // on the neutral mesh: two centimetres below the jaw
  std::vector<bool> above(skin.places.size()), below(skin.places.size());
  for (std::size_t i = 0; i < skin.quads.size(); i += 4) {  // the four that were one before the skin was made rounder
    const float middle = skin.neutral[std::size_t(skin.quads[i][2])].y;
    for (std::size_t k = i; k < i + 4; ++k) {
      isHead_[k] = middle > Height;
      for (const int point : skin.quads[k]) (isHead_[k] ? above : below)[std::size_t(point)] = true;
    }
  }
  std::vector<Vec3> rim;
  for (std::size_t i = 0; i < skin.places.size(); ++i)
    if (above[i] && below[i]) rim.push_back(skin.places[i]);
  const Nearest cut(std::move(rim));
  for (const Vec3 place : skin.places) distances_.push_back(cut.To(place).distance);
}

std::vector<ShapeFile::Node> AddSkeleton(ShapeFile& shape, const Rig& rig, int from, int to, Vec3 origin, float scale) {
  // What shoes do to the toes, (heel, 0, -heel) in their parent, becomes "down, and a third of it back".
  constexpr float Half = .70710678f, Back = .35f;
  std::vector<ShapeFile::Node> nodes(static_cast<std::size_t>(to));
  // Parents don't always stand before their children: toes hang from a bone that comes later.
  const std::function<ShapeFile::Node(int)> add = [&](int number) {
    ShapeFile::Node& node = nodes[std::size_t(number)];
    if (node) return node;  // it was somebody's parent
    const auto& [name, parent, place] = rig.Bones()[std::size_t(number)];
    const Vec3 above = parent < 0 ? origin : InGame(rig.Bones()[std::size_t(parent)].place);
    Tovani::Kru::Placement own{(InGame(place) - above) / scale, {}, {1, 1, 1}};
    if (name.starts_with("heel_")) own.Rot = {Half, -Half, 0, 0}, own.Scale.z = Back;
    if (name.find("Toe") != name.npos) own.Rot = {-Half, Half, 0, 0}, own.Scale.z = 1 / Back;
    if (name == "UpperTooth") own.Scale = Vec3(1, 1, 1) * .01f;  // an expression that opens the lips shows it
    return node = shape.AddBone(name, parent < 0 ? nullptr : add(parent), own);
  };
  for (int number = from; number < to; ++number) add(number);
  return nodes;
}
