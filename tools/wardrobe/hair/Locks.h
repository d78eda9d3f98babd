#pragma once
#include "wardrobe/garments/Garment.h"
#include "wardrobe/hair/Scalp.h"

// Pictures of strands, from the roots to the tips. Loose hair has thin tips, combed hair begins as single hairs.
constexpr float Roots = .97f, Tips = .03f;  // not at the edges: pictures repeat
Fabric LooseHair(Color colour, Color tips);
Fabric CombedHair(Color colour, Color tips);
Fabric HairlineOf(Color colour);          // where combed hair leaves the skin: fine hairs that it shines through
Fabric Coils(Color colour, bool isThin);  // small curls all over; thin ones have room between them
Fabric Braided(Color colour);             // along u, and once around

// Hair made of locks: strips that bulge, lie tilted like tiles and share the light of the whole head.
class Locks {
 public:
  explicit Locks(const Scalp& scalp) : scalp_(scalp) {}

  using Width = std::function<float(float t)>;  // from root to tip
  void AddStrip(const Path& path, const Width& width, float tilt = .12f, int steps = 24);
  void AddRope(const Path& path, const Width& radius, int sides = 8);
  void AddBraid(const Path& path, float radius, int sides);  // a thin one, whose strands are painted
  void AddPlait(const Path& path, const Width& half, float turns);
  void AddShell(const std::vector<Path>& paths, float pictures);  // smooth, over paths that lie side by side; so many pictures wide
  void AddSheet(const Surface& surface, const std::function<Vec3(Vec3)>& out);  // with its own UVs
  void AddTo(Garment& garment, const Fabric& fabric, const std::function<Vec3(Vec3)>& root = {}) const;

 private:
  void AddTube(const Path& path, const Width& radius, int sides, const std::function<Vec2(float t, float turn)>& uv);
  void AddGrid(std::vector<Point> points, const std::vector<Vec3>& normals, int rows);

  const Scalp& scalp_;
  Surface surface_;
  std::vector<Vec3> normals_;
  int count_ = 0;
};
