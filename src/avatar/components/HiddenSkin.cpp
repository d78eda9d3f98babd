#include "avatar/components/HiddenSkin.h"

#include <algorithm>

namespace Tovani::Ozu {

HiddenSkin::HiddenSkin(std::shared_ptr<Mesh> mesh, const std::vector<Ref<Object>>& bones)
    : mesh_(std::move(mesh)), triangles_(mesh_->Triangles(0)), nearest_(mesh_->Vertices().size()), places_(mesh_->Vertices()),
      isOnArm_(places_.size()) {
  std::ranges::transform(mesh_->Uvs(1), nearest_.begin(), NearestPoint);
  const auto nameOf = [&](std::size_t bone) {
    return bone < bones.size() && bones[bone] ? std::string_view(bones[bone]->Name()) : std::string_view();
  };
  const auto& weights = mesh_->BoneWeights();
  std::transform(weights.begin(), weights.end(), isOnArm_.begin(), [&](const auto& weight) { return Outline::IsOnArm(weight, nameOf); });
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
  for (std::size_t i = 0; i < places_.size(); ++i)
    places.push_back(IsStarched(mesh_->Uvs(1)[i]) ? places_[i] : outer.Within(places_[i], isOnArm_[i]));
  if (const auto& trimmings = mesh_->Trimmings()) trimmings->Follow(places_, places);
  if (places != mesh_->Vertices()) mesh_->SetVertices(std::move(places));
}

}  // namespace Tovani::Ozu
