#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/Fields.h"
#include "base/Ref.h"
#include "engine/loop/Routine.h"

class Object;
class Component;
class Copies;

// What the engine has to know of one kind of component: how to make and to copy it, and which steps it takes part in.
struct ComponentType {
  std::string_view name;
  std::unique_ptr<Component> (*make)();
  void (*copyFields)(const Component& from, Component& to, const Copies& copies);
  bool isWidget, startStep, frameStep, lateStep;
};

// Behaviour and data that a scene object carries. What its Fields name is copied with the object; the rest starts anew.
class Component : public Mortal {
 public:
  Object& Owner() const { return *owner_; }
  const std::string& Name() const;  // its object's name
  const ComponentType& Type() const { return *type_; }

  bool IsEnabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool IsActiveAndEnabled() const;

  template <class T> Ref<T> Get() const;  // the first component of that class or interface on the same object

  // Routines end with their object, or when it is switched off; the first stretch runs inside the call.
  Routines::Id StartRoutine(Routine routine);
  Routines::Id StartRoutine(std::function<Routine()> make);
  void StopRoutine(Routines::Id id);

  // The steps of its life, called by the engine only.
  virtual void OnCreated() {}      // once: its fields are set and its object's tree is complete
  virtual void OnEnabled() {}      // each time it becomes active and enabled
  virtual void OnStart() {}        // once, before its first frame, never inside the call that made it
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnDisabled() {}
  virtual void OnPaused(bool /*paused*/) {}
  virtual void OnQuit() {}
  virtual void OnDestroyed() {}    // only after OnCreated; it reads as none already, its object's children still live

 private:
  friend class Object;
  friend class Steps;
  Object* owner_ = nullptr;
  const ComponentType* type_ = nullptr;
  bool enabled_ = true, created_ = false, on_ = false, waitsForStart_ = false, started_ = false;
};

namespace components {

// Written so that a step overridden in a private section counts as overridden too.
#define COMPONENT_HAS(step) \
  template <class T>        \
  inline constexpr bool Has##step = !requires { requires std::is_same_v<decltype(&T::step), decltype(&Component::step)>; };
COMPONENT_HAS(OnStart)
COMPONENT_HAS(OnFrame)
COMPONENT_HAS(OnLateFrame)
#undef COMPONENT_HAS

template <class T>
void CopyFields(const Component& from, Component& to, const Copies& copies);

template <class T>
inline constexpr ComponentType TypeOf{NameOfType<T>(), []() -> std::unique_ptr<Component> { return std::make_unique<T>(); }, &CopyFields<T>,
                                      requires { typename T::IsWidget; }, HasOnStart<T>, HasOnFrame<T>, HasOnLateFrame<T>};

}  // namespace components
