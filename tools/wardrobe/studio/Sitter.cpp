#include "wardrobe/studio/Sitter.h"

#include "base/Parse.h"
#include "wardrobe/figure/Expression.h"
#include "wardrobe/figure/Poser.h"
#include "wardrobe/geometry/Corners.h"
#include "wardrobe/packages/HeadParts.h"
#include "wardrobe/packages/Lashes.h"
#include "wardrobe/packages/Makeup.h"
#include "wardrobe/packages/SkinPictures.h"
#include "wardrobe/paint/Face.h"

namespace {

enum Category { Shoes = 5, EyeColour = 14, FaceShape = 15, SkinColour = 16, Lashes = 43 };

std::vector<int> Garments(const House& house, const std::vector<int>& products) {
  std::vector<int> garments;
  for (const int product : products)
    if (CanMake(house.tables.orders.at(product))) garments.push_back(product);
  return garments;
}

// `{\r\:0.9,\g\:0.7}`: the numbers of a colour or a face shape.
float ValueIn(const std::string& data, const std::string& name, float otherwise) {
  const std::size_t at = data.find("\\" + name + "\\:");
  return at == data.npos
             ? otherwise
             : ParseFloat(data.substr(at + name.size() + 3, data.find_first_of(",}", at) - at - name.size() - 3)).value_or(otherwise);
}
Color ColourIn(const Order* order, Color otherwise) {
  if (!order) return otherwise;
  return {ValueIn(order->jsonData, "r", 1), ValueIn(order->jsonData, "g", 1), ValueIn(order->jsonData, "b", 1)};
}

// Of her skin, by the numbers of House::Bare().
std::size_t PartOf(const Order& paint) { return !IsTattoo(paint) ? 3 : paint.length == "ankle" ? 2 : 1; }

}  // namespace

Sitter::Sitter(const House& house, const Look& look) : house_(house), outfit_(house, Garments(house, look.wears)) {
  for (const int product : look.wears) orders_[house.tables.orders.at(product).category] = &house.tables.orders.at(product);
  Pose pose;
  if (look.pose != 0) pose = PoseOf(house.figure, house.tables.poses.at(look.pose));
  pose["Bip01"] = TurnOf({0, look.turn, 0}) * pose["Bip01"];
  Expression expression;
  if (look.expression != 0) expression = ExpressionOf(house.tables.expressions.at(look.expression));
  pose["Bip01 Head"] = pose["Bip01 Head"] * TurnOf(expression.tilt / 2);
  face_ = MovesOf(house.data, expression.shapes);
  if (const Order* order = OfCategory(FaceShape)) AddFaceShape(order->jsonData);
  moves_ = house.rig.Moves(pose, look.pose != 0 && house.tables.poses.at(look.pose).at("right_arm") == "bag" ? 'R' : 'L');
  moves_.resize(house.rig.Bones().size(), moves_[std::size_t(house.rig.Number("Bip01 Head"))]);
  if (const Order* shoes = OfCategory(Shoes)) StandOnHeels(house, *shoes, moves_);
  AddSkin();
  AddEyes();
  AddLashes();
  if (expression.showsTeeth) Add(UpperTeeth(house), TeethPicture(), "Bip01 Head").isWet = true;
  std::vector<Shown> clothes = outfit_.In(moves_);
  std::move(clothes.begin() + 1, clothes.end(), std::back_inserter(things_));  // the first is plain skin
}

void Sitter::AddFaceShape(const std::string& numbers) {
  HumanData::Mix mix;
  for (const auto& [name, shapes] : FaceShapes())
    for (const auto& [shape, share] : shapes) mix[shape] += share * (ValueIn(numbers, name, 50) / 50 - 1);
  const std::vector<Vec3> moves = MovesOfFaceShape(house_.data, mix);
  for (std::size_t i = 0; i < face_.size(); ++i) face_[i] += moves[i];
}

const Order* Sitter::OfCategory(int category) const {
  const auto found = orders_.find(category);
  return found == orders_.end() ? nullptr : found->second;
}

Shown& Sitter::Add(Model model, Picture picture, std::string_view bone) {
  if (!bone.empty())
    for (Corner& corner : model.corners) corner.bones = {{house_.rig.Number(bone)}, {1}};
  return things_.emplace_back(Posed(models_.emplace_back(std::move(model)), pictures_.emplace_back(std::move(picture)), moves_));
}

void Sitter::AddSkin() {
  std::vector<Vec3> moves = face_;
  moves.resize(HumanData::SkinPoints);
  moves = house_.figure.Rounder().Of(moves);
  std::vector<Vec3> places = house_.skin.places;
  for (std::size_t i = 0; i < places.size(); ++i) places[i] += moves[i];
  const std::vector<Vec3> normals = SmoothNormals(places, Triangulated(house_.skin.quads));
  const Color tone = ColourIn(OfCategory(SkinColour), {1.1f, .853f, .656f});
  const Picture* const pictures[] = {&TrunkPicture(), &ArmsPicture(), &LegsPicture(), &FacePicture()};
  for (std::size_t part = 0; part < 4; ++part) {
    SkinModel skin = house_.Bare()[part];
    for (std::size_t i = 0; i < skin.points.size(); ++i) {
      const std::size_t point = std::size_t(skin.points[i]);
      skin.model.corners[i].position = places[point], skin.model.corners[i].normal = normals[point];
    }
    const auto isHidden = [&](int corner) { return outfit_.Hidden()[std::size_t(skin.model.corners[std::size_t(corner)].near)]; };
    std::erase_if(skin.model.triangles, [&](const Triangle& t) { return std::ranges::all_of(t, isHidden); });
    Canvas canvas({pictures[part]->width, pictures[part]->height});
    bool isPainted = false;
    for (const auto& [category, order] : orders_) {
      if (!IsPaint(*order) || PartOf(*order) != part) continue;
      if (!std::exchange(isPainted, true)) canvas.Lay(*pictures[part], 0, 0), canvas.Tint(tone);
      canvas.Lay(house_.Painted(order->id), 0, 0);
    }
    if (isPainted) Add(std::move(skin.model), canvas.Painted());
    else things_.emplace_back(Posed(models_.emplace_back(std::move(skin.model)), *pictures[part], moves_)).colour = tone;
  }
}

void Sitter::AddEyes() {
  Canvas eye({256, 256});
  eye.Lay(IrisPicture(), 0, 0);
  eye.Tint(ColourIn(OfCategory(EyeColour), {.642f, .413f, .256f}));
  eye.Lay(EyeMapPicture(), 0, 0);
  for (const char side : {'L', 'R'}) {
    Model ball = Eyeball();
    const auto [middle, radii] = house_.figure.EyeOf(side);
    for (Corner& corner : ball.corners) corner.position = middle + corner.position * radii;
    Add(std::move(ball), eye.Painted(), "Bip01 Head").isWet = true;
  }
}

void Sitter::AddLashes() {
  std::vector<Vec3> points = house_.figure.Points();
  for (std::size_t i = 0; i < points.size(); ++i) points[i] += face_[i];
  const Order* order = OfCategory(Lashes);
  Shown& lashes = Add(LashStrips(LashPlaces(house_.data, points)), order ? LashesOf(*order) : LashesPicture(), "Bip01 Head");
  lashes.isSheer = true;
}
