#include <gtest/gtest.h>

#include "formats/ozu/MeshHelper.h"

using namespace Tovani::Ozu::MeshHelper;

namespace {

Mesh Quad() {
  Mesh quad;
  quad.SetVertices({{0, 0}, {0, 3}, {3, 3}, {3, 0}});
  quad.SetUvs(1, {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
  quad.SetTriangles({0, 1, 2, 0, 2, 3});
  return quad;
}

}  // namespace

TEST(MeshHelper, SharesTheNewVerticesOfAnEdge) {
  struct Case {
    int level;
    std::size_t triangles, vertices;
  };
  for (const Case& one : {Case{1, 2, 4}, Case{2, 8, 9}, Case{3, 18, 16}, Case{5, 72, 49}}) {
    Mesh quad = Quad();
    Subdivide(quad, one.level);
    EXPECT_EQ(quad.Triangles().size() / 3, one.triangles) << one.level;
    EXPECT_EQ(quad.Vertices().size(), one.vertices) << one.level;
    EXPECT_EQ(quad.Uvs(1).size(), one.vertices);
    EXPECT_TRUE(quad.Colors().empty());
  }
}

TEST(MeshHelper, RoundsEdgesUpToAnAngle) {
  Mesh roof;  // two faces that meet at 90 degrees, each with vertices of its own
  roof.SetVertices({{0, 1, 0}, {0, 1, 1}, {1, 0, 0}, {0, 1, 0}, {-1, 0, 0}, {0, 1, 1}});
  roof.SetTriangles({0, 1, 2, 3, 4, 5});
  RecalculateNormals(roof, 60);
  EXPECT_NEAR(roof.Normals()[0].x, 0.7071f, 1e-4f);
  EXPECT_NEAR(roof.Normals()[3].x, -0.7071f, 1e-4f);
  RecalculateNormals(roof, 91);
  EXPECT_NEAR(roof.Normals()[0].x, 0, 1e-4f);
  EXPECT_NEAR(roof.Normals()[3].y, 1, 1e-4f);
}

TEST(MeshHelper, SmoothsWithoutLeavingThePlane) {
  Mesh quad = Quad();
  Subdivide(quad, 2);
  auto vertices = quad.Vertices();
  const std::size_t middle = 4;  // of the diagonal, with the edges' points around it
  vertices[middle].z = 1;
  const auto smooth = laplacianFilter(vertices, quad.Triangles());
  EXPECT_EQ(smooth[middle].z, 0);
  for (const Vec3 vertex : hcFilter(quad.Vertices(), quad.Vertices(), quad.Triangles(), 0, 0.5f)) EXPECT_EQ(vertex.z, 0);
  vertices.push_back({9, 9, 9});
  EXPECT_EQ(laplacianFilter(vertices, quad.Triangles()).back(), Vec3(9, 9, 9)) << "without neighbours";
}
