#include "avatar/components/HiddenSkin.h"

#include <algorithm>

namespace Tovani::Ozu {

HiddenSkin::HiddenSkin(std::shared_ptr<Mesh> mesh)
    : mesh_(std::move(mesh)), triangles_(mesh_->Triangles(0)), nearest_(mesh_->Vertices().size()), places_(mesh_->Vertices()) {
  std::ranges::transform(mesh_->Uvs(1), nearest_.begin(), NearestPoint);
}

void HiddenSkin::Hide(const CoveredPoints& covered) {
  if (!IsLive(mesh_) || covered == covered_) return;
  covered_ = covered;
  const auto isCovered = [&](int vertex) { return covered[std::size_t(nearest_[std::size_t(vertex)])]; };
  std::vector<int> seen;
  seen.reserve(triangles_.size());
  for (auto corner = triangles_.begin(); corner != triangles_.end(); corner += 3)
    if (!std::all_of(corner, corner + 3, isCovered)) seen.insert(seen.end(), corner, corner + 3);
  if (seen != mesh_->Triangles(0)) mesh_->SetTriangles(std::move(seen));
}

void HiddenSkin::FitInto(const Outline& outer) {
  if (!IsLive(mesh_) || outer == outer_) return;
  outer_ = outer;
  std::vector<Vec3> places;
  places.reserve(places_.size());
  for (const Vec3 place : places_) places.push_back(outer.Within(place));
  if (places != mesh_->Vertices()) mesh_->SetVertices(std::move(places));
}

}  // namespace Tovani::Ozu
