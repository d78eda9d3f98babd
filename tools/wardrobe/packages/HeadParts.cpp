#include "wardrobe/packages/HeadParts.h"

#include "wardrobe/House.h"
#include "wardrobe/figure/Expression.h"
#include "wardrobe/geometry/Corners.h"
#include "wardrobe/geometry/Neighbours.h"
#include "wardrobe/packages/Lashes.h"
#include "wardrobe/packages/SkinPictures.h"

namespace {

// What lies well behind her lips as seen from the front.
std::vector<bool> BehindLips(const std::vector<Vec3>& neutral) {
  std::vector<std::size_t> near;
  for (std::size_t i = 0; i < neutral.size(); ++i)
    if (const Vec3 p = neutral[i]; std::abs(p.x) < .34f && p.y > 6.3f && p.y < 6.84f && p.z > .3f) near.push_back(i);
  std::vector<bool> result(neutral.size());
  for (const std::size_t i : near) {
    float front = -99;
    for (const std::size_t k : near)
      if ((neutral[k] - neutral[i]).Flat().Length() < .035f) front = std::max(front, neutral[k].z);
    result[i] = neutral[i].z < front - .085f;
  }
  return result;
}

// The whole inside of the mouth, with its floor and roof: the only way there over the skin leads behind the lips.
std::vector<bool> Mouth(const Skin& skin) {
  const std::vector<bool> behindLips = BehindLips(skin.neutral);
  const Neighbours neighbours(skin.quads, skin.neutral.size());
  std::vector<bool> inside(skin.neutral.size(), true);
  std::vector<int> ways{int(std::ranges::min_element(skin.neutral, {}, &Vec3::y) - skin.neutral.begin())};  // from her toes
  while (!ways.empty()) {
    const int point = ways.back();
    ways.pop_back();
    if (behindLips[std::size_t(point)] || !inside[std::size_t(point)]) continue;
    inside[std::size_t(point)] = false;
    ways.insert(ways.end(), neighbours.Of(point).begin(), neighbours.Of(point).end());
  }
  return inside;
}

}  // namespace

FaceLayout::FaceLayout(const Skin& skin) : skin_(skin), mouth_(Mouth(skin)) {}

FaceLayout::Side FaceLayout::SideOf(const Quad& quad) const {
  constexpr float Behind = .35f, Below = 5.5f;  // what lies there has plain skin
  const auto isOutside = [&](int point) {
    return skin_.neutral[std::size_t(point)].z < Behind || skin_.neutral[std::size_t(point)].y < Below;
  };
  if (std::ranges::all_of(quad, [&](int point) { return mouth_[std::size_t(point)]; })) return InMouth;
  return std::ranges::any_of(quad, isOutside) ? Plain : Painted;
}

Vec2 FaceLayout::PlaceOf(int point, int side) const {
  if (side != Painted) return side == Plain ? Vec2(.002f, .002f) : Vec2(.996f, .996f);
  const Vec3 p = skin_.neutral[std::size_t(point)];
  return {std::clamp((p.y - FaceBottom) / FaceSpan, .002f, .998f), std::clamp((p.x - FaceLeft) / FaceSpan, .002f, .998f)};
}

const std::vector<std::pair<std::string, HumanData::Mix>>& FaceShapes() {
  static const std::vector<std::pair<std::string, HumanData::Mix>> shapes = {
      {"chin", {{"chin/chin-width-min", -1}, {"chin/chin-triangle", -.5f}}},
      {"jaw_width", {{"head/head-scale-horiz-more", .3f}}},
      {"cheekbones", {{"cheek/l-cheek-bones-out", 1}}},
      {"cheeks", {{"cheek/l-cheek-volume-inflate", .6f}}},
      {"face_length", {{"head/head-scale-vert-more", .65f}, {"chin/chin-height-min", -.4f}}},
      {"jaw_angle", {{"chin/chin-bones-in", -1.5f}}},
      // What makes the House's own people different: no player can choose these.
      {"own_jaw", {{"chin/chin-bones-in", -1.6f}, {"chin/chin-width-min", -1.2f}, {"chin/chin-triangle", -.7f}}},
      {"own_length", {{"head/head-scale-vert-more", .9f}, {"chin/chin-height-min", -.6f}, {"chin/chin-jaw-drop-less", -.5f}}},
      {"own_fullness", {{"cheek/l-cheek-volume-inflate", 1.1f}, {"head/head-scale-horiz-more", .3f}}},
      {"own_nose_width",
       {{"nose/nose-scale-horiz-decr", -.9f}, {"nose/nose-nostril-width-min", -.8f}, {"nose/nose-point-width-less", -.8f}}},
      {"own_nose_length", {{"nose/nose-scale-vert-decr", -.9f}, {"nose/nose-point-up", -.9f}}},
      {"own_nose_bridge", {{"nose/nose-curve-concave", -1}, {"nose/nose-scale-depth-decr", -.8f}}},
      {"own_mouth", {{"mouth/mouth-scale-horiz-decr", -.9f}}},
      {"own_eyes", {{"eyes/l-eye-height2-max", .8f}, {"eyes/l-eye-height3-max", .8f}}},
      {"own_eye_corners", {{"eyes/l-eye-corner2-up", 2}, {"eyes/l-eye-corner1-down", .8f}}},
      {"own_brows", {{"expression/units/caucasian/eyebrows-left-up", .7f}, {"expression/units/caucasian/eyebrows-right-up", .7f}}},
      {"own_east", {{"macrodetails/asian-female-young", .6f}, {"macrodetails/caucasian-female-young", -.6f}}},
      {"own_south", {{"macrodetails/african-female-young", .6f}, {"macrodetails/caucasian-female-young", -.6f}}},
      {"own_outline", {{"head/head-round", .8f}, {"head/head-diamond", -.8f}}},
      {"own_nose_point", {{"nose/nose-volume-potato", .9f}, {"nose/nose-hump-morehump", -.9f}}},
      {"own_lips", {{"mouth/mouth-upperlip-height-max", .8f}, {"mouth/mouth-lowerlip-height-max", .8f}}},
      {"own_lids",
       {{"eyes/l-eye-eyefold-down", 1.2f}, {"eyes/l-eye-epicanthus-in", .7f}, {"expression/units/caucasian/eye-left-closure", .12f},
        {"expression/units/caucasian/eye-right-closure", .12f}}},
      {"own_brow_slant", {{"eyebrows/eyebrows-angle-up", 1}}},
      {"own_years", {{"macrodetails/caucasian-female-old", 1}, {"macrodetails/caucasian-female-young", -1}, {"eyes/l-eye-bag-min", -.6f}}}};
  return shapes;
}

std::vector<Vec3> MovesOfFaceShape(const HumanData& data, const HumanData::Mix& shapes) {
  HumanData::Mix lids, others;
  for (const auto& shape : shapes)
    (shape.first.starts_with("eye") || shape.first.starts_with("expression/") ? lids : others).insert(shape);
  std::vector<Vec3> moves = MovesOf(data, others);
  const auto shiftOf = [&](std::string_view part) {
    const std::vector<int> points = PointsOf(data.parts.find(part)->second);
    Vec3 sum;
    for (const int point : points) sum += moves[std::size_t(point)] * Vec3(0, 1, 1);
    return sum / float(points.size());
  };
  const Vec3 head = shiftOf("helper-l-eye"), mouth = shiftOf("helper-upper-teeth") - head;
  for (std::size_t i = 0; i < moves.size(); ++i) {
    const Vec3 p = data.base[i];
    const float fromEye = std::hypot(std::abs(p.x) - .31f, p.y - 7.28f), fromMouth = std::hypot(p.x, (p.y - 6.6f) * 1.5f);
    const Vec3 move = moves[i] - head - mouth * (1 - SmoothStep(fromMouth, .2f, .55f));
    const float onFace = SmoothStep(7.55f - p.y, 0, .45f) * SmoothStep(p.z, .2f, .6f) * SmoothStep(p.y, 5.5f, 6);
    const float belowHair = SmoothStep(p.y, 6.7f, 7) * SmoothStep(std::abs(p.x), .52f, .66f);  // long hair lies close there
    moves[i] = move * (SmoothStep(fromEye, .18f, .40f) * onFace * (1 - belowHair));
  }
  data.Apply(moves, lids);
  return moves;
}

// The picture covers its front, with a rim.
Model Eyeball() {
  constexpr int Around = 32, Down = 16;
  constexpr float Farthest = 1.75f, Picture = 230.f / 256;
  Model model;
  for (int row = 0; row <= Down; ++row)
    for (int i = 0; i <= Around; ++i) {
      const float a = 2 * Pi * float(i) / Around, b = Farthest * float(row) / Down;
      const Vec3 out(std::sin(b) * std::cos(a), std::sin(b) * std::sin(a), std::cos(b));
      model.corners.push_back({.position = out, .normal = out, .uv = Vec2(.5f, .5f) + out.Flat() * (Picture / 2), .sheen = Sheen::Skin});
      if (row == Down || i == Around) continue;
      const int at = row * (Around + 1) + i, below = at + Around + 1;
      model.triangles.insert(model.triangles.end(), {{at, below, below + 1}, {at, below + 1, at + 1}});
    }
  return model;
}

Model LashStrips(const std::vector<Vec3>& places) {
  Model model;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const int column = int(i) % LashColumns, row = int(i) / LashColumns % LashRows;
    model.corners.push_back({.position = places[i], .uv = {float(column) / (LashColumns - 1), .01f + .98f * float(row) / (LashRows - 1)}});
    if (column + 1 == LashColumns || row + 1 == LashRows) continue;
    const int a = int(i), b = a + 1, c = a + LashColumns;
    model.triangles.insert(model.triangles.end(), {{a, b, c + 1}, {a, c + 1, c}});
  }
  const std::vector<Vec3> normals = SmoothNormals(places, model.triangles);
  for (std::size_t i = 0; i < normals.size(); ++i) model.corners[i].normal = normals[i];
  return model;
}

Model UpperTeeth(const House& house) {
  const std::vector<Quad>& quads = house.data.parts.at("helper-upper-teeth");
  const std::vector<int> used = PointsOf(quads);
  std::vector<Vec3> places;
  for (const int point : used)
    places.push_back(house.figure.Points()[std::size_t(point)] * Vec3(.84f, 1, 1) - Vec3(0, .020f, .03f));  // clear of the lips
  Model model;
  for (Triangle t : Triangulated(quads)) {
    for (int& corner : t) corner = int(std::ranges::lower_bound(used, corner) - used.begin());
    model.triangles.push_back(t);
  }
  const std::vector<Vec3> normals = SmoothNormals(places, model.triangles);
  const auto [low, high] = std::ranges::minmax(places, {}, &Vec3::y);
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Vec2 uv(.5f + places[i].x * 1.6f, (places[i].y - low.y) / (high.y - low.y));
    model.corners.push_back({.position = places[i], .normal = Unit(normals[i] * .3f + Vec3(0, .2f, 1)), .uv = uv});  // no hollows
  }
  return model;
}
