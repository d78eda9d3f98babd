#include "base/Format.h"
#include "formats/kru/PlacedBlock.h"
#include "wardrobe/Worklist.h"
#include "wardrobe/packages/Expressions.h"
#include "wardrobe/packages/HeadParts.h"
#include "wardrobe/packages/Lashes.h"
#include "wardrobe/packages/MovementFile.h"
#include "wardrobe/packages/SkinPictures.h"
#include "wardrobe/packages/Space.h"
#include "wardrobe/paint/Relief.h"

namespace {

// Around eyes, nose and mouth, where every edge would show.
bool IsSeenClosely(Vec3 neutral) {
  const auto lies = [&](Vec2 middle, float wide, float high) {
    return std::hypot((std::abs(neutral.x) - middle.x) / wide, (neutral.y - middle.y) / high) < 1;
  };
  return neutral.z > .5f && (lies({.31f, 7.28f}, .24f, .18f) || lies({0, 6.94f}, .20f, .16f) || lies({0, 6.60f}, .38f, .20f));
}

SkinPart FacePart(const House& house, const FaceBones& face) {
  const Skin& skin = house.skin;
  const auto layout = std::make_shared<FaceLayout>(skin);
  SkinPart part{.sides = FaceLayout::Sides, .share = .33f};
  for (std::size_t i = 0; i < skin.quads.size(); ++i)
    if (face.Cut().IsHead(int(i))) part.faces.push_back({int(i), layout->SideOf(skin.quads[i])});
  part.uv = [layout](int point, int side) { return layout->PlaceOf(point, side); };
  part.bones = [&face](int point) { return face.SkinWeight(point); };
  for (std::size_t i = 0; i < skin.places.size(); ++i) part.keep.push_back(face.IsLively(int(i)));
  for (const auto& [quad, side] : part.faces) {
    if (side != FaceLayout::Painted) continue;
    for (const int point : skin.quads[std::size_t(quad)])  // every other one is enough
      if (point < HumanData::SkinPoints && IsSeenClosely(skin.neutral[std::size_t(point)])) part.keep[std::size_t(point)] = true;
  }
  return part;
}

// One way to shape a face: what 100 adds, and 0 takes away.
ShapeFile::Part::Channel ChannelOf(const House& house, const FaceBones& face, const std::string& name, const HumanData::Mix& shapes,
                                   const SkinModel& head) {
  std::vector<Vec3> moves = MovesOfFaceShape(house.data, shapes);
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
  const SkinModel skin = MadeOf(house.skin, FacePart(house, face));
  ShapeFile::Part head{.name = "head", .material = "head_Material", .picture = "face", .fineness = 4096};
  for (const auto& [name, shapes] : FaceShapes()) head.channels.push_back(ChannelOf(house, face, name, shapes, skin));
  shape.Add(head, skin.model);
}

// They follow the lids of a face shape.
void AddLashes(ShapeFile& shape, const House& house, const FaceBones& face) {
  const std::vector<Vec3>& points = house.figure.Points();
  const std::vector<Vec3> rest = LashPlaces(house.data, points);
  Model model = LashStrips(rest);
  for (std::size_t i = 0; i < model.corners.size(); ++i) model.corners[i].bones = face.LashWeight(int(i));
  ShapeFile::Part part{"lashes", "eye_lash", "lashes"};
  for (const auto& [name, shapes] : FaceShapes()) {
    const std::vector<Vec3> moves = MovesOfFaceShape(house.data, shapes);
    std::vector<Vec3> moved = points;
    for (std::size_t i = 0; i < moved.size(); ++i) moved[i] += moves[i];
    ShapeFile::Part::Channel channel{name, {}, LashPlaces(house.data, moved)};
    if (channel.most == rest) continue;
    for (std::size_t i = 0; i < rest.size(); ++i) channel.least.push_back(rest[i] * 2 - channel.most[i]);
    part.channels.push_back(std::move(channel));
  }
  shape.Add(part, model);
}

// As it hangs on a bone of the head, in the game's space.
Model Hung(Model model, Vec3 bone, float scale) {
  for (Corner& corner : model.corners)
    corner.position = InGameDirection(corner.position - bone) * scale, corner.normal = InGameDirection(corner.normal);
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
  shape.Add(rigid("girl_head.0", "eye_color_L", "iris", "Dummy_Leye"), Hung(Eyeball(), {}, 1));
  shape.Add(rigid("girl_head.1", "eye_color_R", "iris", "Dummy_Reye"), Hung(Eyeball(), {}, 1));
  shape.Add(rigid("tooth_upper", "tooth", "teeth", "UpperTooth"), Hung(UpperTeeth(house), place("UpperTooth"), Scale / HeadScale));
  return {{"shape.kru", shape.Data()},
          PictureEntry("face", FacePicture()),
          PictureEntry("head_Material_NM", FaceRelief().Painted()),
          PictureEntry("iris", IrisPicture()),
          PictureEntry("eye_map", EyeMapPicture()),
          PictureEntry("lashes", LashesPicture()),
          PictureEntry("teeth", TeethPicture()),
          WearingEntry(R"(<sip parentNode="Bip01 Head"/>)")};
}

// The head, and what its face can do.
void AddHead(Worklist& list, const Tables& tables) {
  const auto shared = std::make_shared<Once<FaceBones>>();  // only head and expressions need it
  const auto face = [shared](const House& house) -> const FaceBones& { return shared->Of([&] { return FaceBones(house); }); };
  list.push_back({"Avatar/UniversalHead_new.ozu", "head",
                  [face](const House& house, const std::filesystem::path& file) { WriteZip(file, HeadPackage(house, face(house))); }});
  for (const auto& [id, row] : tables.expressions) {
    const auto make = [face, &row](const House& house, const std::filesystem::path& file) {
      WriteZip(file, ExpressionPackage(face(house), row));
    };
    list.push_back({AnimationPath(id), Joined(row), make});
  }
}

const Adds head(AddHead);

}  // namespace
