#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/extensions/SceneObjectExtensions.h"
#include "engine/data/Math.h"

class Camera;

// Shortcuts over the places of scene objects; an object is its own transform.
namespace TransformExtensions {

using SceneObjectExtensions::Objects;

// Some components of a vector: SetPosition(object, {.x = 3}) leaves y and z as they are.
struct Axes {
  std::optional<float> x = {}, y = {}, z = {};
  Vec3 Over(Vec3 v) const { return {x.value_or(v.x), y.value_or(v.y), z.value_or(v.z)}; }
};
inline void SetPosition(Object& object, Axes axes) { object.SetPosition(axes.Over(object.Position())); }
inline void SetLocalPosition(Object& object, Axes axes) { object.SetLocalPosition(axes.Over(object.LocalPosition())); }
inline void SetScale(Object& object, Axes axes) { object.SetLocalScale(axes.Over(object.LocalScale())); }
inline void Translate(Object& object, Axes by) { object.SetPosition(object.Position() + by.Over({})); }
inline void ScaleBy(Object& object, Axes by) { object.SetLocalScale(object.LocalScale() * by.Over({1, 1, 1})); }  // Flip: by -1

inline void SetLocalPositionX(Object& object, float x) { SetLocalPosition(object, {.x = x}); }
inline void SetScaleXYZ(Object& object, float x, float y, float z) { object.SetLocalScale({x, y, z}); }
inline void SetLocalRotationY(Object& object, float degrees) { object.SetLocalAngles({0, degrees, 0}); }
inline void RotateAround(Object& object, Vec3 ownAxis, float degrees) {
  object.SetLocalRotation(object.LocalRotation() * Quaternion::FromAxis(ownAxis, degrees));
}
inline void ResetLocal(Object& object) { object.ResetPlace(); }
void FlipPostive(Object& object);  // no component of the scale below zero

inline float DistanceTo(const Object& object, Vec3 point) { return (object.Position() - point).Length(); }
inline bool IsNear(const Object& object, Vec3 point, float threshold) { return DistanceTo(object, point) <= threshold; }
inline Vec3 DirectionTo(const Object& object, Vec3 point) { return (object.Position() - point).Normalized(); }  // from the point
Ref<Object> FindClosest(const Object& object, const Objects& others);  // the first one when two are as close
Ref<Object> FindFurthest(const Object& object, const Objects& others);

// A rectangle around where the camera shows it, in pixels. As everywhere, y grows upwards.
Rect ScreenRect(const Object& object, const Camera& camera, Vec2 size);

// Along a smooth curve through the points, at least two; the fraction leads from the first to the last.
void PlaceOnPath(Object& object, std::span<const Vec3> path, float fraction);

void AddChild(Object& parent, Object& child);  // without a turn, at the parent's place, in its size
void InsertChild(Object& parent, Object& child, int index);
inline void InsertChildAbove(Object& parent, Object& child, const Object& sibling) {
  InsertChild(parent, child, sibling.SiblingIndex() + 1);
}
inline void InsertChildBelow(Object& parent, Object& child, const Object& sibling) { InsertChild(parent, child, sibling.SiblingIndex()); }
void SetLayer(Object& object, int layer, std::span<const int> except);  // of the tree, but for those on one of these layers

// Its children, in the order of what the key says of each; equal ones keep their order.
template <class Key>
void Sort(Object& object, Key key) {
  Objects children = SceneObjectExtensions::Children(object);
  std::ranges::stable_sort(children, {}, [&](const Ref<Object>& child) { return std::invoke(key, *child); });
  for (std::size_t i = 0; i < children.size(); ++i) children[i]->SetSiblingIndex(int(i));
}
inline void SortAlphabetically(Object& object) { Sort(object, &Object::Name); }

}  // namespace TransformExtensions
