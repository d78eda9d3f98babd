#pragma once
#include "core/extensions/CollectionExtensions.h"
#include "engine/loop/Engine.h"

// Keeps released components, each on an inactive object of its own, for the next one who needs such a component.
template <class T>
class SceneObjectPool : public Mortal {
 public:
  explicit SceneObjectPool(int count) {
    while (count-- > 0) Recycle(Make());
  }

  Ref<T> Take() {
    if (free_.empty()) return Make();
    const Ref<T> taken = CollectionExtensions::Pop(free_, 0);
    taken->Owner().SetActive(true);
    return taken;
  }
  Ref<T> Take(Vec3 position, const Quaternion& rotation) {
    const Ref<T> taken = Take();
    taken->Owner().SetPosition(position);
    taken->Owner().SetRotation(rotation);
    return taken;
  }

  void Recycle(Ref<T> component) {
    component->Owner().SetActive(false);
    free_.push_back(std::move(component));
  }
  // After some seconds of game time.
  void Recycle(Ref<T> component, float seconds, std::function<void()> onFree = {}) {
    component->StartRoutine([pool = Ref(this), component, seconds, onFree]() -> Routine {
      co_await Seconds(seconds);
      if (pool) pool->Recycle(component);
      if (onFree) onFree();
    });
  }

  void Clear() { free_.clear(); }  // the objects stay in the scene
  const Ref<T>& Item(int index) const { return free_.at(std::size_t(index)); }
  int Count() const { return int(free_.size()); }

 private:
  static Ref<T> Make() { return &Engine::Instance().Scene().AddChild("Pooled Object").template Add<T>(); }

  std::vector<Ref<T>> free_;
};
