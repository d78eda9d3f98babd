#include "wardrobe/packages/Expressions.h"

#include "wardrobe/figure/Pose.h"
#include "wardrobe/packages/MovementFile.h"
#include "wardrobe/packages/Space.h"

Package ExpressionPackage(const FaceBones& face, const Words& row) {
  const Expression expression = ExpressionOf(row);
  const MovementFile::Times blink = {0, 3, 3.08f, 3.22f, 5}, still = {0, 5};
  const std::vector<Vec3> open = face.MovesFor(expression.shapes), shut = face.MovesFor(expression.blinking);
  const Rig& rig = face.Skeleton();
  const Vec3 skull = InGame(rig.Bones()[std::size_t(rig.Number("skull"))].place);
  MovementFile file;
  for (std::size_t i = 0; i < open.size(); ++i) {
    const auto& [name, parent, rest] = rig.Bones()[std::size_t(rig.Number("face00")) + i];
    const auto place = [&](Vec3 move) { return (InGame(rest + move) - skull) / HeadScale; };
    const Vec3 a = place(open[i]), b = place(shut[i]);
    file.Place(name, blink, {a, a, b, a, a});
  }
  const Quaternion tilt = TurnOf(expression.tilt / 2), turn{-tilt.x, -tilt.y, tilt.z, tilt.w};  // as the game's mirrored space sees it
  file.Turn("skull", still, {turn, turn});
  for (const char* eye : {"Dummy_Leye", "Dummy_Reye"}) file.Turn(eye, still, {{}, {}});
  const Vec3 size = Vec3(1, 1, 1) * (expression.showsTeeth ? 1 : .01f);  // they would glint between closed lips
  file.Scale("UpperTooth", still, {size, size});
  return file.Packed();
}
