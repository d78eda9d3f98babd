#include "wardrobe/pictures/Scenery.h"

#include "base/Parse.h"

Scene SceneOf(const Words& row) {
  return {row.at("place"), {NumbersIn(row.at("wears")), ParseInt(row.at("pose")).value_or(0), ParseInt(row.at("expression")).value_or(0)}};
}

void AddPerson(Canvas& canvas, const House& house, const Look& look, Vec2 soles, float tall) {
  constexpr float Tall = 19.33f, Distance = 60;  // decimetres
  const Sitter sitter(house, {WithBasics(house, look.wears), look.pose, look.expression});
  const float scale = Tall / tall, width = float(canvas.Where().width), height = float(canvas.Where().height);
  const Vec3 toward = Vec3(.08f, .035f, 1).Normalized(), right = Cross({0, 1, 0}, toward).Normalized(), up = Cross(toward, right);
  float left = 99, most = -99, low = 99;  // of her; her width above the hips
  for (const Shown& thing : sitter.Things())
    for (const Vec3 p : thing.positions) {
      low = std::min(low, p.y);
      if (p.y > house.form.crotch) left = std::min(left, Dot(p, right)), most = std::max(most, Dot(p, right));
    }
  const Vec3 middle = Vec3(0, low, 0) + right * ((left + most) / 2 + (width / 2 - soles.x) * scale) + up * ((height / 2 - soles.y) * scale);
  const Camera camera{middle + toward * Distance, middle, 2 * std::atan(height * scale / 2 / Distance) * 180 / Pi};
  canvas.Lay(Draw(sitter.Things(), camera, int(width), int(height), std::nullopt), 0, 0);
}
