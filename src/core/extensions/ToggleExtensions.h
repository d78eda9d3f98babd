#pragma once
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"

namespace ToggleExtensions {

// With sendCallback its listeners hear exactly one event, whether or not anything changed; without it, none. A group's
// other toggles go off in any case, also when this one does.
inline void Set(Toggle& toggle, bool isOn, bool sendCallback) {
  const bool changes = toggle.IsOn() != isOn;
  if (sendCallback) toggle.SetOn(isOn);
  else toggle.SetOnSilently(isOn);
  if (toggle.Group) {
    toggle.Group->Register(toggle);
    toggle.Group->NotifyOn(toggle);
  }
  if (sendCallback && !changes) toggle.RaiseChanged();
}

}  // namespace ToggleExtensions
