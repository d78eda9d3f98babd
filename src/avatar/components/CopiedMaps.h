#pragma once
#include "base/OrderedMap.h"
#include "engine/scene/Copies.h"

// A copied asset has maps of its own, which lead to its own bones.
template <class Key, class Value, class Hash, class Equal>
void CopyValue(const OrderedMap<Key, Value, Hash, Equal>& from, OrderedMap<Key, Value, Hash, Equal>& to, const Copies& copies) {
  using components::CopyValue;
  to.Clear();
  for (const auto& [key, value] : from) CopyValue(value, to[key], copies);
}
