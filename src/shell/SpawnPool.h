#pragma once
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/threading/TaskLoader.h"
#include "shell/SceneManager.h"

// Hands out screens and other pieces of the interface by name: kept ones first, else copies of the template of that name.
class SpawnPool : public SceneManager<SpawnPool> {
 public:
  // Null when there is no such template.
  Object* Spawn(std::string_view name, Object* parent = nullptr);
  void DeSpawn(Object& object, bool cache);  // kept under its present name, or destroyed at once

  // Adds tasks to those of a start that make templates before a screen needs them, one after the other. The first weighs most.
  static void CachObjects(const std::vector<std::string>& names, OrderedMap<std::string, LoadObject>& tasks, Decimal givenMaxValue);

  void OnCreated() override { BecomeInstance(); }

 private:
  Object* Take(std::string_view name);
  std::map<std::string, std::deque<Ref<Object>>, std::less<>> pools_;
};
