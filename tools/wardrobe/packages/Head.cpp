#include "base/Format.h"
#include "formats/kru/PlacedBlock.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/geometry/Corners.h"
#include "wardrobe/packages/Expressions.h"
#include "wardrobe/packages/Lashes.h"
#include "wardrobe/packages/MovementFile.h"
#include "wardrobe/packages/SkinPictures.h"
#include "wardrobe/packages/Space.h"

namespace {

// Which copy of a point takes which place in the painted face.
enum Side { Painted, Plain, InMouth, Sides };

// What lies inside of the mouth: well behind the face as seen from the front.
std::vector<bool> Mouth(const std::vector<Vec3>& neutral) {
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

SkinPart FacePart(const House& house, const FaceBones& face) {
  constexpr float Behind = .35f;  // what lies behind has plain skin
  const Skin& skin = house.skin;
  const std::vector<bool> mouth = Mouth(skin.neutral);
  SkinPart part{.sides = Sides};
  for (std::size_t i = 0; i < skin.quads.size(); ++i) {
    if (!face.Cut().IsHead(int(i))) continue;
    const Quad& quad = skin.quads[i];
    const bool isInside = std::ranges::all_of(quad, [&](int point) { return mouth[std::size_t(point)]; });
    const bool isBehind = std::ranges::any_of(quad, [&](int point) { return skin.neutral[std::size_t(point)].z < Behind; });
    part.faces.push_back({int(i), isInside ? InMouth : isBehind ? Plain : Painted});
  }
  part.uv = [&skin](int point, int side) -> Vec2 {
    if (side != Painted) return side == Plain ? Vec2(.002f, .002f) : Vec2(.996f, .996f);
    const Vec3 p = skin.neutral[std::size_t(point)];
    return {std::clamp((p.y - FaceBottom) / FaceSpan, .002f, .998f), std::clamp((p.x - FaceLeft) / FaceSpan, .002f, .998f)};
  };
  part.bones = [&face](int point) { return face.SkinWeight(point); };
  for (std::size_t i = 0; i < skin.places.size(); ++i) part.keep.push_back(face.IsLively(int(i)));
  return part;
}

// A face shape that a player can choose: what 100 adds, and 0 takes away.
ShapeFile::Part::Channel ChannelOf(const House& house, const FaceBones& face, const char* name, const HumanData::Mix& shapes, const SkinModel& head) {
  std::vector<Vec3> moves = MovesOf(house.data, shapes);
  moves.resize(HumanData::SkinPoints);
  const std::vector<Vec3> fine = house.figure.Rounder().Of(moves);
  ShapeFile::Part::Channel channel{name, {}, {}};
  for (std::size_t i = 0; i < head.points.size(); ++i) {
    const int point = head.points[i];
    const Vec3 rest = head.model.corners[i].position, move = fine[std::size_t(point)] * SmoothStep(face.Cut().Distance(point), 0, .8f);
    channel.least.push_back(rest - move);
    channel.most.push_back(rest + move);
  }
  return channel;
}

void AddFace(ShapeFile& shape, const House& house, const FaceBones& face) {
  static const std::pair<const char*, HumanData::Mix> channels[] = {
      {"chin", {{"chin/chin-width-min", -.5f}}},           {"jaw_width", {{"head/head-scale-horiz-more", .25f}}},
      {"cheekbones", {{"cheek/l-cheek-bones-out", .5f}}},  {"cheeks", {{"cheek/l-cheek-volume-inflate", .5f}}},
      {"face_length", {{"head/head-scale-vert-more", .25f}}}, {"jaw_angle", {{"chin/chin-bones-in", -.5f}}}};
  const SkinModel skin = MadeOf(house.skin, FacePart(house, face));
  ShapeFile::Part head{.name = "head", .material = "head_Material", .picture = "face", .fineness = 4096};
  for (const auto& [name, shapes] : channels) head.channels.push_back(ChannelOf(house, face, name, shapes, skin));
  shape.Add(head, skin.model);
}

void AddLashes(ShapeFile& shape, const House& house, const FaceBones& face) {
  Model model;
  const std::vector<Vec3> places = LashPlaces(house.data, house.figure.Points());
  for (std::size_t i = 0; i < places.size(); ++i) {
    const int column = int(i) % LashColumns, row = int(i) / LashColumns % LashRows;
    model.corners.push_back({.position = places[i], .uv = {float(column) / (LashColumns - 1), .01f + .98f * float(row) / (LashRows - 1)}, .bones = face.LashWeight(int(i))});
    if (column + 1 == LashColumns || row + 1 == LashRows) continue;
    const int a = int(i), b = a + 1, c = a + LashColumns;
    model.triangles.insert(model.triangles.end(), {{a, b, c + 1}, {a, c + 1, c}});
  }
  const std::vector<Vec3> normals = SmoothNormals(places, model.triangles);
  for (std::size_t i = 0; i < normals.size(); ++i) model.corners[i].normal = normals[i];
  shape.Add({"lashes", "eye_lash", "lashes"}, model);
}

// A ball around its bone, as far as it can be seen. The picture covers its front, with a rim.
Model Eyeball() {
  constexpr int Around = 32, Down = 16;
  constexpr float Farthest = 1.75f, Picture = 230.f / 256;
  Model model;
  for (int row = 0; row <= Down; ++row)
    for (int i = 0; i <= Around; ++i) {
      const float a = 2 * Pi * float(i) / Around, b = Farthest * float(row) / Down;
      const Vec3 out(std::sin(b) * std::cos(a), std::sin(b) * std::sin(a), std::cos(b));
      model.corners.push_back({.position = InGameDirection(out), .normal = InGameDirection(out), .uv = Vec2(.5f, .5f) + out.Flat() * (Picture / 2), .sheen = Sheen::Skin});
      if (row == Down || i == Around) continue;
      const int at = row * (Around + 1) + i, below = at + Around + 1;
      model.triangles.insert(model.triangles.end(), {{at, below, below + 1}, {at, below + 1, at + 1}});
    }
  return model;
}

Model Teeth(const House& house, Vec3 bone) {
  const std::vector<Quad>& quads = house.data.parts.at("helper-upper-teeth");
  const std::vector<int> used = PointsOf(quads);
  std::vector<Vec3> places;
  for (const int point : used) places.push_back(house.figure.Points()[std::size_t(point)] * Vec3(.84f, 1, 1) - Vec3(0, .035f, .03f));  // clear of the lips
  Model model;
  for (Triangle t : Triangulated(quads)) {
    for (int& corner : t) corner = int(std::ranges::lower_bound(used, corner) - used.begin());
    model.triangles.push_back(t);
  }
  const std::vector<Vec3> normals = SmoothNormals(places, model.triangles);
  for (std::size_t i = 0; i < places.size(); ++i)
    model.corners.push_back({.position = (InGame(places[i]) - InGame(bone)) / HeadScale, .normal = InGameDirection(normals[i])});
  return model;
}

Package HeadPackage(const House& house, const FaceBones& face) {
  const Rig& rig = face.Skeleton();
  ShapeFile shape(rig);
  const auto place = [&](std::string_view bone) { return rig.Bones()[std::size_t(rig.Number(bone))].place; };
  const auto nodes = AddSkeleton(shape, rig, Rig::BodyCount, int(rig.Bones().size()), InGame(place("Bip01 Head")), HeadScale);
  for (const char side : {'L', 'R'})
    nodes[std::size_t(rig.Number(Format("socket_{0}", side)))]->Scale = house.figure.EyeOf(side).radii * (Scale / HeadScale);
  AddFace(shape, house, face);
  AddLashes(shape, house, face);
  const auto rigid = [&](const char* name, const char* material, const char* picture, std::string_view bone) {
    return ShapeFile::Part{.name = name, .material = material, .picture = picture, .parent = nodes[std::size_t(rig.Number(bone))]};
  };
  shape.Add(rigid("girl_head.0", "eye_color_L", "iris", "Dummy_Leye"), Eyeball());
  shape.Add(rigid("girl_head.1", "eye_color_R", "iris", "Dummy_Reye"), Eyeball());
  shape.Add(rigid("tooth_upper", "tooth", "white", "UpperTooth"), Teeth(house, place("UpperTooth")));
  return {{"shape.kru", shape.Data()}, PictureEntry("face", FacePicture()), PictureEntry("iris", IrisPicture()), PictureEntry("eye_map", EyeMapPicture()),
          PictureEntry("lashes", LashesPicture()), PictureEntry("white", PlainPicture(8, 8, 255)), WearingEntry(R"(<sip parentNode="Bip01 Head"/>)")};
}

// The head, and what its face can do.
void AddHead(Worklist& list, const Tables& tables) {
  const auto face = std::make_shared<SharedFace>();
  list.push_back({"Avatar/UniversalHead_new.ozu", "head", [face](const House& house, const std::filesystem::path& file) { WriteZip(file, HeadPackage(house, face->Of(house))); }});
  for (const auto& [id, row] : tables.expressions) {
    const auto make = [face, &row](const House& house, const std::filesystem::path& file) { WriteZip(file, ExpressionPackage(face->Of(house), row)); };
    list.push_back({AnimationPath(id), Joined(row), make});
  }
}

const Adds head(AddHead);

}  // namespace
