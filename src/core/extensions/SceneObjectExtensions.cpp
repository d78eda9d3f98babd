#include "core/extensions/SceneObjectExtensions.h"

#include <strings.h>

#include "engine/graphics/SurfaceRenderer.h"

namespace SceneObjectExtensions {

void ActivateAndParent(Object& object) {
  if (Object* parent = object.Parent()) ActivateAndParent(*parent);
  object.SetActive(true);
}

Objects Children(const Object& object) {
  Objects children;
  for (const auto& child : object.Children()) children.emplace_back(child.get());
  return children;
}

Objects GetChildrenWithName(const Object& object, std::string_view name) {
  Objects found = Children(object);
  std::erase_if(found, [&](const auto& child) { return strcasecmp(child->Name().c_str(), std::string(name).c_str()) != 0; });
  return found;
}

Objects FindChildren(const Object& object, std::string_view part) {
  Objects found;
  for (const auto& child : object.Children()) {
    if (child->Name().find(part) != std::string::npos) found.emplace_back(child.get());
    const Objects below = FindChildren(*child, part);
    found.insert(found.end(), below.begin(), below.end());
  }
  return found;
}

void DestroyChildren(Object& object) {
  for (const auto& child : Children(object)) child->DestroyLater();
}

void DestroyChildrenImmediate(Object& object) {
  for (const auto& child : Children(object))
    if (child) child->Destroy();
}

Bounds GetBounds(const Object& object) {
  std::vector<Vec3> corners;
  for (const auto& renderer : object.GetAllInChildren<SurfaceRenderer>(false)) {
    if (!renderer->MeshAtRest()) continue;
    const Bounds bounds = renderer->Bounds();
    corners.insert(corners.end(), {bounds.low, bounds.high});
  }
  return Bounds::Of(corners);
}

std::string ToStringParentHierarchy(const Ref<Object>& object) {
  if (!object) return {};
  const std::string parents = ToStringParentHierarchy(object->Parent());
  return parents.empty() ? object->Name() : Format("{0} > {1}", parents, object->Name());
}

}  // namespace SceneObjectExtensions
