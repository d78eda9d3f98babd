#include "engine/scene/Steps.h"

#include "base/Log.h"
#include "engine/loop/Engine.h"
#include "engine/scene/Object.h"

void Steps::Create(Component& component) {
  if (std::exchange(component.created_, true)) return;
  if (component.type_->frameStep) frame_.push_back(&component);
  if (component.type_->lateStep) late_.push_back(&component);
  Safely("a creation step", [&] { component.OnCreated(); });
}

void Steps::Switch(Component& component) {
  const bool on = component.IsAlive() && component.created_ && component.IsActiveAndEnabled();
  if (on == component.on_) return;
  component.on_ = on;
  if (!on) {
    Safely("a disabling step", [&] { component.OnDisabled(); });
    return;
  }
  if (!component.started_ && !std::exchange(component.waitsForStart_, true)) starting_.push_back(&component);
  Safely("an enabling step", [&] { component.OnEnabled(); });
}

void Steps::Destroy(Component& component) {
  if (std::exchange(component.on_, false)) Safely("a disabling step", [&] { component.OnDisabled(); });
  if (component.created_) Safely("a destruction step", [&] { component.OnDestroyed(); });
}

void Steps::RunStarts() {
  for (std::size_t i = 0; i < starting_.size(); ++i) RunStart(*starting_[i]);
  starting_.clear();
}

void Steps::RunStart(Component& component) {
  component.waitsForStart_ = false;
  if (!component.IsAlive() || !component.on_) return;  // it waits again when it is switched on
  component.started_ = true;
  Safely("a start step", [&] { component.OnStart(); });
}

void Steps::Run(const std::vector<Component*>& components, void (Component::*step)(), std::string_view what) {
  for (std::size_t i = 0, count = components.size(); i < count; ++i)
    if (Component& one = *components[i]; one.on_ && one.started_ && one.IsAlive()) Safely(what, [&] { (one.*step)(); });
}

void Steps::Forget() {
  for (auto* list : {&frame_, &late_, &starting_}) std::erase_if(*list, [](const Component* one) { return !one->IsAlive(); });
}
