#include "core/extensions/Touches.h"

#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Graphic.h"

Touches TouchesOn(const Object& object) {
  Touches touches;
  for (const auto& [finger, pointer] : Engine::Instance().Input().Fingers())
    if (const auto touched = pointer.Touched(); touched && touched->Owner().IsBelow(object)) touches.push_back(&pointer);
  return touches;
}
