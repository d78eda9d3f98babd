#pragma once
#include <span>

#include "engine/graphics/DrawnFigures.h"

// The vertices that the triangles of a mesh use, with the bones that carry them. They are moved here and not by the driver: without
// a graphics chip that takes it several times as long as drawing them, and to a chip they are few.
class HungVertices {
 public:
  HungVertices() = default;
  HungVertices(const Mesh& mesh, const std::vector<int>& used);  // by their numbers in the mesh

  using Lanes = float __attribute__((vector_size(16)));
  struct Moved {
    Lanes place, normal;  // x, y and z before the camera; the normal isn't 1 long
  };
  // Valid until the next call of any.
  std::span<const Moved> By(std::span<const BonePlace> places) const;
  // Around those that hang on each place, before it moves them. Where none does, low lies above high.
  std::vector<Bounds> Parts(std::size_t places) const;

 private:
  struct Vertex {
    Vec3 at, normal;
    std::array<float, 4> weights{1, 0, 0, 0};
    std::array<std::uint8_t, 4> places{};  // 0 is the mesh's own
  };
  static void Hang(const BoneWeight& from, std::size_t boneCount, Vertex& vertex);

  std::vector<Vertex> vertices_;
};
