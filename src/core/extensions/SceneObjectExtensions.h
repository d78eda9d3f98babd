#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/Format.h"
#include "base/Log.h"
#include "engine/data/Bounds.h"
#include "engine/scene/Object.h"

// Shortcuts over scene objects. A missing object is none of what is asked, and nothing happens to it.
namespace SceneObjectExtensions {

using Objects = std::vector<Ref<Object>>;

inline bool IsActive(const Ref<Object>& object) { return object && object->ActiveSelf(); }  // its own switch, whatever its parents'
inline bool IsNullOrInactive(const Ref<Object>& object) { return !IsActive(object); }
inline void SetLayerRecursively(const Ref<Object>& object, int layer) { if (object) object->SetLayerOfTree(layer); }
inline void SetLayer(const Ref<Object>& object, int layer) { SetLayerRecursively(object, layer); }
// Depth first, exact name, never the object itself.
inline Ref<Object> FindChild(const Ref<Object>& object, std::string_view name) { return object ? object->FindChild(name) : nullptr; }
inline Ref<Object> FindTransform(const Ref<Object>& object, std::string_view name) { return FindChild(object, name); }

void ActivateAndParent(Object& object);  // from the root down
Objects Children(const Object& object);
Objects GetChildrenWithName(const Object& object, std::string_view name);  // whatever its letter case
Objects FindChildren(const Object& object, std::string_view part);         // all below it whose names contain the text
void DestroyChildren(Object& object);                                      // at the end of the frame
void DestroyChildrenImmediate(Object& object);
Bounds GetBounds(const Object& object);                                    // around all that it shows; empty at the origin for nothing
std::string ToStringParentHierarchy(const Ref<Object>& object);            // "Canvas > Panel > Icon"

template <class T> bool HasComponent(const Object& object) { return bool(object.Get<T>()); }
template <class T> T& GetOrAddComponent(Object& object) { return object.GetOrAdd<T>(); }

template <class T>
std::vector<Ref<T>> GetComponentsOfChildren(const Object& object) {
  std::vector<Ref<T>> all;
  for (const auto& child : object.Children())
    if (auto found = child->Get<T>()) all.push_back(found);
  return all;
}

template <class T>
std::vector<Ref<T>> GetComponentsWithTag(const Object& object, std::string_view tag) {
  auto all = object.GetAllInChildren<T>();
  std::erase_if(all, [&](const auto& one) { return one->Owner().Tag() != tag; });
  return all;
}

template <class T>
Ref<T> GetComponent(const Object& object, bool logsMissing) {
  auto found = object.Get<T>();
  if (!found && logsMissing) LogError(Format("Unable to find component '{0}' on object '{1}'", NameOfType<T>(), object.Name()));
  return found;
}

template <class T>
Ref<T> GetComponentInParents(const Object& object, bool logsMissing) {
  auto found = object.GetInParents<T>();
  if (!found && logsMissing) LogError(Format("Unable to find component '{0}' on object (or parent) '{1}'", NameOfType<T>(), object.Name()));
  return found;
}

}  // namespace SceneObjectExtensions
