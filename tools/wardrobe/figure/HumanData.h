#pragma once
#include <filesystem>
#include <map>

#include "wardrobe/figure/Bones.h"
#include "wardrobe/geometry/Surface.h"

// The numbers of content/figure: a human mesh in quads, helpers that follow it, the places of its joints, and shapes to mix.
struct HumanData {
  static constexpr int SkinPoints = 13380;  // the body itself; what follows helps to make clothes, eyes and teeth

  struct Shape {
    std::vector<int> points;
    std::vector<Vec3> moves;
  };

  std::vector<Vec3> base;
  std::vector<Weights> weights;
  std::map<std::string, std::vector<Quad>, std::less<>> parts;
  std::map<std::string, std::vector<int>, std::less<>> joints;  // each lies in the middle of these points
  std::map<std::string, Shape, std::less<>> shapes;

  explicit HumanData(const std::filesystem::path& file);

  using Mix = std::map<std::string, float>;  // shares of shapes; a name with "l-" stands for both sides
  void Apply(std::vector<Vec3>& points, const Mix& mix) const;
  Vec3 Joint(const std::vector<Vec3>& points, std::string_view name) const;
};

std::vector<int> PointsOf(const std::vector<Quad>& quads);  // each once, in order
