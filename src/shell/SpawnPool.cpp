#include "shell/SpawnPool.h"

#include "engine/loop/Engine.h"
#include "engine/ui/Template.h"

Object* SpawnPool::Take(std::string_view name) {
  const auto found = pools_.find(name);
  while (found != pools_.end() && !found->second.empty()) {
    const Ref<Object> kept = found->second.front();
    found->second.pop_front();
    if (!kept) continue;
    kept->SetParent(nullptr);
    kept->SetActive(true);
    return kept.Get();
  }
  return nullptr;
}

Object* SpawnPool::Spawn(std::string_view name, Object* parent) {
  Object* object = Take(name);
  if (!object) {
    const Object* pattern = Templates::Find(name);
    if (!pattern) return LogError("there is no template " + std::string(name)), nullptr;
    object = &pattern->CopyTo(Engine::Instance().Scene());
  }
  object->SetName(std::string(name));
  if (parent) {
    object->SetParent(parent, Placing::KeepWorld);
    object->SetLayerOfTree(parent->Layer());
    object->SetLocalPosition({});
  }
  return object;
}

void SpawnPool::CachObjects(const std::vector<std::string>& names, OrderedMap<std::string, LoadObject>& tasks, Decimal givenMaxValue) {
  constexpr int FirstId = 100;  // for reports
  std::vector<std::string> before;
  for (int count = 1; const std::string& name : names) {
    const auto make = [name](const TaskLoader& loader) {
      Templates::Find(name);
      loader.FinishTask(name);
    };
    tasks.Add(name, {FirstId + count, make, givenMaxValue / count, before});
    before = {name};
    ++count;
  }
}

void SpawnPool::DeSpawn(Object& object, bool cache) {
  if (!cache) return object.Destroy();
  pools_[object.Name()].push_back(&object);
  object.SetParent(&Owner());
  object.SetActive(false);
}
