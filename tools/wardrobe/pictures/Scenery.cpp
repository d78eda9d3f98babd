#include "wardrobe/pictures/Scenery.h"

#include "base/Parse.h"
#include "wardrobe/paint/Places.h"

namespace {

constexpr float Tall = 19.33f;  // decimetres
const Vec3 toward = Vec3(.08f, .035f, 1).Normalized(), right = Cross({0, 1, 0}, toward).Normalized(), up = Cross(toward, right);

Sitter Dressed(const House& house, const Look& look) { return Sitter(house, {WithBasics(house, look.wears), look.pose, look.expression}); }

// So that a point of hers comes to a place in the picture. The scale is that of decimetres to pixels.
void Lay(Canvas& canvas, const Sitter& sitter, Vec3 point, Vec2 place, float scale) {
  constexpr float Distance = 60;
  const float width = float(canvas.Where().width), height = float(canvas.Where().height);
  const Vec3 middle = point + right * ((width / 2 - place.x) * scale) + up * ((height / 2 - place.y) * scale);
  const Camera camera{middle + toward * Distance, middle, 2 * std::atan(height * scale / 2 / Distance) * 180 / Pi};
  canvas.Lay(Draw(sitter.Things(), camera, int(width), int(height), std::nullopt), 0, 0);
}

// From her soles to the top of her hat, and the middle of what is above her hips.
struct Reach {
  float low = 99, high = -99;
  Vec3 middle;
};
Reach ReachOf(const House& house, const Sitter& sitter) {
  Reach reach;
  float left = 99, most = -99;
  for (const Shown& thing : sitter.Things())
    for (const Vec3 p : thing.positions) {
      reach.low = std::min(reach.low, p.y), reach.high = std::max(reach.high, p.y);
      if (p.y > house.form.crotch) left = std::min(left, Dot(p, right)), most = std::max(most, Dot(p, right));
    }
  reach.middle = right * ((left + most) / 2);
  return reach;
}

// As the game has it: below her feet, or what hangs around them.
void LayShadow(Canvas& canvas, const Sitter& sitter, const Reach& reach, Vec2 soles, float scale) {
  constexpr float Ankle = 1.2f, Around = 1.3f, Flatness = .2f, Strength = .55f;
  float left = 99, most = -99;
  for (const Shown& thing : sitter.Things())
    for (const Vec3 p : thing.positions)
      if (p.y < reach.low + Ankle) left = std::min(left, Dot(p, right)), most = std::max(most, Dot(p, right));
  const Vec2 radii = Vec2(1, Flatness) * (((most - left) / 2 + Around) / scale);
  const Vec2 middle = soles + Vec2(((left + most) / 2 - Dot(reach.middle, right)) / scale, radii.y / 4);
  Mask shadow(canvas.Where(), {});
  for (int y = 0; y < canvas.Where().height; ++y)
    for (int x = 0; x < canvas.Where().width; ++x) {
      const Vec2 place((float(x) - middle.x) / radii.x, (float(y) - middle.y) / radii.y);
      shadow.At(x, y) = Square(std::max(0.f, 1 - Dot(place, place)));
    }
  canvas.Lay(shadow, ColourOf("#38212E"), Strength);
}

void Stand(Canvas& canvas, const Sitter& sitter, const Reach& reach, Vec2 soles, float scale) {
  LayShadow(canvas, sitter, reach, soles, scale);
  Lay(canvas, sitter, reach.middle + Vec3(0, reach.low, 0), soles, scale);
}

}  // namespace

Scene SceneOf(const Words& row) {
  const auto number = [&](const char* column) { return ParseInt(row.at(column)).value_or(0); };
  return {row.at("place"), {NumbersIn(row.at("wears")), number("pose"), number("expression")}, Joined(row)};
}

std::map<int, Scene> ScenesOf(const Tables& tables, std::string_view kind) {
  std::map<int, Scene> scenes;
  for (const auto& [id, row] : tables.Scenes())
    if (row.at("kind") == kind) scenes[ParseInt(row.at("number")).value_or(0)] = SceneOf(row);
  return scenes;
}

Canvas PaintStrip(const std::string& place, int width, int height, float cardWidth) {
  const float across = PlaceSize.x * float(width) / cardWidth, up = across * float(height) / float(width);
  Canvas canvas = PaintPlace(place, {width, height, {PlaceSize.x - across, PlaceSize.y / 2 - up * .4f}, {across, up}});
  for (int x = 0; x < width; ++x) {
    const float white = .93f * std::clamp((.78f - (float(x) - float(width) + cardWidth) / cardWidth) / .48f, 0.f, 1.f);
    for (int y = 0; y < height; ++y) {
      Vec4& c = canvas.At(x, y);
      c = {Lerp(c.x, 1, white), Lerp(c.y, 1, white), Lerp(c.z, 1, white), 1};
    }
  }
  return canvas;
}

void AddPerson(Canvas& canvas, const House& house, const Look& look, Vec2 soles, float tall) {
  const Sitter sitter = Dressed(house, look);
  Stand(canvas, sitter, ReachOf(house, sitter), soles, Tall / tall);
}

void AddWhole(Canvas& canvas, const House& house, const Look& look, Vec2 soles, float tall) {
  constexpr float Above = .02f;
  const Sitter sitter = Dressed(house, look);
  const Reach reach = ReachOf(house, sitter);
  const float room = float(canvas.Where().height) * (1 - Above) - soles.y;
  Stand(canvas, sitter, reach, soles, std::max(Tall / tall, (reach.high - reach.low) / room));
}

void AddHalf(Canvas& canvas, const House& house, const Look& look, Vec2 crown, float tall) {
  const Sitter sitter = Dressed(house, look);
  const Reach reach = ReachOf(house, sitter);
  Lay(canvas, sitter, reach.middle + Vec3(0, reach.high, 0), crown, Tall / tall);
}

void AddFace(Canvas& canvas, const House& house, const Look& look, Vec2 eyes, float tall) {
  const Sitter sitter = Dressed(house, look);
  const Vec3 between = house.figure.EyeOf('L').middle * Vec3(0, 1, 1);
  Lay(canvas, sitter, sitter.Moves()[std::size_t(house.rig.Number("Bip01 Head"))].Point(between), eyes, Tall / tall);
}
