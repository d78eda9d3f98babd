#include "engine/ui/ToggleGroup.h"

#include "engine/ui/Toggle.h"

void ToggleGroup::Register(Toggle& toggle) {
  std::erase_if(toggles_, [](const auto& one) { return !one; });
  for (const auto& one : toggles_) if (one.Get() == &toggle) return;
  toggles_.push_back(&toggle);
}

void ToggleGroup::Unregister(Toggle& toggle) {
  std::erase_if(toggles_, [&](const auto& one) { return !one || one.Get() == &toggle; });
}

Ref<Toggle> ToggleGroup::ActiveToggle() const {
  for (const auto& one : toggles_) if (one && one->IsOn()) return one;
  return {};
}

void ToggleGroup::NotifyOn(Toggle& toggle) {
  for (const auto& one : std::vector(toggles_))
    if (one && one.Get() != &toggle) one->SetOn(false);
}
