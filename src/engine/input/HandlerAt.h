#pragma once
#include "engine/loop/Engine.h"
#include "engine/scene/Object.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Ui.h"

// The nearest enabled handler of that kind at or above an object that suits. None when a group doesn't let it react: such
// widgets swallow what they catch.
template <class Handler, class Test>
Ref<Handler> HandlerAt(const Object& object, Test suits) {
  for (const Object* at = &object; at; at = at->Parent())
    for (const auto& handler : at->GetAll<Handler>())
      if (dynamic_cast<const Component&>(*handler).IsEnabled() && suits(*handler))
        return GroupState::Of(*at).interactable ? handler : Ref<Handler>();
  return {};
}

template <class Handler>
Ref<Handler> HandlerAt(const Object& object) {
  return HandlerAt<Handler>(object, [](const Handler&) { return true; });
}

// The same for what a finger touches there.
template <class Handler>
Ref<Handler> HandlerAt(Vec2 screen) {
  const auto touched = Engine::Instance().Ui().GraphicAt(screen);
  return touched ? HandlerAt<Handler>(touched->Owner()) : Ref<Handler>();
}
