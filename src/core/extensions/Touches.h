#pragma once
#include <functional>
#include <vector>

#include "engine/input/Pointer.h"
#include "engine/scene/Object.h"

// The fingers that came down on an object or on something in it, first ones first.
using Touches = std::vector<const Pointer*>;
Touches TouchesOn(const Object& object);

// The mean of what all fingers give: Average(touches, &Pointer::At). There must be one.
template <class Value>
auto Average(const Touches& touches, Value value) {
  auto sum = std::invoke(value, *touches[0]);
  for (std::size_t i = 1; i < touches.size(); ++i) sum = sum + std::invoke(value, *touches[i]);
  return sum / float(touches.size());
}
