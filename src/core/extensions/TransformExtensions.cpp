#include "core/extensions/TransformExtensions.h"

#include <algorithm>
#include <cmath>

#include "base/Require.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Screen.h"

namespace TransformExtensions {

void FlipPostive(Object& object) {
  const Vec3 scale = object.LocalScale();
  object.SetLocalScale({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}

Ref<Object> FindClosest(const Object& object, const Objects& others) {
  const auto distance = [&](const Ref<Object>& other) { return DistanceTo(object, other->Position()); };
  return others.empty() ? nullptr : *std::ranges::min_element(others, {}, distance);
}

Ref<Object> FindFurthest(const Object& object, const Objects& others) {
  const auto nearness = [&](const Ref<Object>& other) { return -DistanceTo(object, other->Position()); };
  return others.empty() ? nullptr : *std::ranges::min_element(others, {}, nearness);
}

Rect ScreenRect(const Object& object, const Camera& camera, Vec2 size) {
  const Rect area = camera.AreaOn(Screen::Size());
  const Vec3 seen = camera.WorldToView(area.width / area.height).Point(object.Position());  // from -1 to 1
  const Vec2 middle = area.Center() + Vec2{seen.x, seen.y} * area.Size() / 2;
  return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

void PlaceOnPath(Object& object, std::span<const Vec3> path, float fraction) {
  Require(path.size() >= 2, "a path has at least two points");
  std::vector<Vec3> points(path.begin(), path.end());
  points.insert(points.begin(), path[1]);
  points.push_back(path.back());
  const float at = std::clamp(fraction, 0.f, 1.f) * float(path.size() - 1);
  const std::size_t segment = std::min(std::size_t(at), path.size() - 2);
  const float u = at - float(segment);
  const Vec3* p = &points[segment];
  object.SetPosition((p[1] * 2 + (p[2] - p[0]) * u + (p[0] * 2 - p[1] * 5 + p[2] * 4 - p[3]) * (u * u) +
                      (p[1] * 3 - p[0] - p[2] * 3 + p[3]) * (u * u * u)) / 2);
}

void AddChild(Object& parent, Object& child) {
  child.SetParent(&parent, Placing::KeepLocal);
  child.ResetPlace();
}

void InsertChild(Object& parent, Object& child, int index) {
  AddChild(parent, child);
  child.SetSiblingIndex(index);
}

void SetLayer(Object& object, int layer, std::span<const int> except) {
  if (!std::ranges::count(except, object.Layer())) object.SetLayer(layer);
  for (const auto& child : object.Children()) SetLayer(*child, layer, except);
}

}  // namespace TransformExtensions
