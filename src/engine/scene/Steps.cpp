#include "engine/scene/Steps.h"

#include "base/Format.h"
#include "base/Log.h"
#include "engine/loop/Engine.h"
#include "engine/scene/Object.h"

namespace {

// "a start step of Text on LevelUpView/Card/Title"
std::string Where(std::string_view step, const Component& component) {
  std::string path = component.Name();
  for (const Object* above = component.Owner().Parent(); above; above = above->Parent()) path = above->Name() + "/" + path;
  return Format("{0} of {1} on {2}", step, component.Type().name, path);
}

// What fails is logged with its place, which is put together only then.
template <class Step>
void Try(std::string_view step, Component& component, Step&& run) {
  try {
    run();
  } catch (...) {
    Safely(Where(step, component), [] { throw; });
  }
}

}  // namespace

void Steps::Create(Component& component) {
  if (std::exchange(component.created_, true)) return;
  if (component.type_->frameStep) frame_.push_back(&component);
  if (component.type_->lateStep) late_.push_back(&component);
  Try("a creation step", component, [&] { component.OnCreated(); });
}

void Steps::Switch(Component& component) {
  const bool on = component.IsAlive() && component.created_ && component.IsActiveAndEnabled();
  if (on == component.on_) return;
  component.on_ = on;
  if (!on) {
    Try("a disabling step", component, [&] { component.OnDisabled(); });
    return;
  }
  if (!component.started_ && !std::exchange(component.waitsForStart_, true)) starting_.push_back(&component);
  Try("an enabling step", component, [&] { component.OnEnabled(); });
}

void Steps::Destroy(Component& component) {
  if (std::exchange(component.on_, false)) Try("a disabling step", component, [&] { component.OnDisabled(); });
  if (component.created_) Try("a destruction step", component, [&] { component.OnDestroyed(); });
}

void Steps::RunStarts() {
  for (std::size_t i = 0; i < starting_.size(); ++i) RunStart(*starting_[i]);
  starting_.clear();
}

void Steps::RunStart(Component& component) {
  component.waitsForStart_ = false;
  if (!component.IsAlive() || !component.on_) return;  // it waits again when it is switched on
  component.started_ = true;
  Try("a start step", component, [&] { component.OnStart(); });
}

void Steps::Run(const std::vector<Component*>& components, void (Component::*step)(), std::string_view what) {
  for (std::size_t i = 0, count = components.size(); i < count; ++i)
    if (Component& one = *components[i]; one.on_ && one.started_ && one.IsAlive()) Try(what, one, [&] { (one.*step)(); });
}

void Steps::Forget() {
  for (auto* list : {&frame_, &late_, &starting_}) std::erase_if(*list, [](const Component* one) { return !one->IsAlive(); });
}
