#pragma once
#include <memory>
#include <vector>

#include "engine/data/Mesh.h"

// Tools that work on whole meshes.
namespace Tovani::Ozu::MeshHelper {

void calculateMeshTangents(Mesh& mesh);  // none when it lacks what they follow from

// The mesh with about level x level times as many triangles. New vertices lie on the old edges, and neighbours share them.
void Subdivide(Mesh& mesh, int level);
void Subdivide4(Mesh& mesh);
void Subdivide9(Mesh& mesh);

// Rounds the edges between faces that meet at no more than that angle, in degrees, also where the mesh has a seam.
void RecalculateNormals(Mesh& mesh, float angle);

// Each vertex in the middle of its neighbours: smoother, but smaller. A vertex without neighbours stays.
std::vector<Vec3> laplacianFilter(const std::vector<Vec3>& sv, const std::vector<int>& t);
// The same, and then pushed back to nearly its old size.
std::vector<Vec3> hcFilter(const std::vector<Vec3>& sv, const std::vector<Vec3>& pv, const std::vector<int>& t, float alpha, float beta);

}  // namespace Tovani::Ozu::MeshHelper
