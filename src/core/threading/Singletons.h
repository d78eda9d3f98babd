#pragma once
#include <string>

#include "base/Format.h"
#include "base/Log.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Template.h"

// Bases for components that exist once: class Treasure : public PersistentSingleton<Treasure>.

// Survives scene loads. A second one stays, but isn't the instance.
template <class T>
class PersistentSingleton : public Component {
 public:
  static Ref<T> Instance() {
    if (!instance_) instance_ = Engine::Instance().Find<T>();
    if (!instance_) instance_ = &Engine::Instance().Scene().AddChild(std::string(NameOfType<T>())).template Add<T>();
    return instance_;
  }

  void OnCreated() override {
    Owner().SurvivesLoads = true;
    if (!instance_) instance_ = static_cast<T*>(this);
  }

 private:
  inline static Ref<T> instance_;
};

// Survives scene loads, removes any second one of its kind, and calls Init() once.
template <class T>
class SceneSingleton : public Component {
 public:
  static Ref<T> Instance() {
    if (!instance_) instance_ = Engine::Instance().Find<T>();
    if (!instance_) MakeTemporary();
    return instance_;
  }
  static bool IsTemporaryInstance() { return temporary_; }
  static bool IsInitialized() { return bool(instance_); }

  virtual void Init() {}

  void OnCreated() override {
    if (instance_ && instance_.Get() != this) {
      LogError(Format("Another instance of {0} is already exist! Destroying self...", NameOfType<T>()));
      return Owner().Remove(*this);
    }
    instance_ = static_cast<T*>(this);
    Owner().SurvivesLoads = true;
    Init();
  }
  void OnQuit() override { instance_ = nullptr; }

 private:
  static void MakeTemporary() {
    LogWarning(Format("No instance of {0}, a temporary one is created.", NameOfType<T>()));
    temporary_ = true;
    Engine::Instance().Scene().AddChild(Format("_{0}", NameOfType<T>())).template Add<T>();
  }

  inline static Ref<T> instance_;
  inline static bool temporary_ = false;
};

// A copy of the template that has its name, or an empty one. It survives nothing.
template <class T>
class Singleton : public Component {
 public:
  static Ref<T> instance() {
    if (auto found = Engine::Instance().Find<T>()) return found;
    Object& scene = Engine::Instance().Scene();
    const std::string name(NameOfType<T>());
    const Object* pattern = Templates::Find(name);
    Object& object = pattern ? pattern->CopyTo(scene) : scene.AddChild(name);
    object.SetName(name);
    return &object.GetOrAdd<T>();
  }
};
