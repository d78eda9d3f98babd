#pragma once
#include <unordered_map>
#include <vector>

#include "engine/scene/Component.h"

// Which object or component of a copied tree stands for which of the original.
class Copies {
 public:
  void Add(const Mortal& original, Mortal& copy);

  // A reference into the tree leads to the copy, one to elsewhere stays.
  template <class T>
  Ref<T> Translate(const Ref<T>& original) const {
    Mortal* copy = CopyOf(dynamic_cast<const Mortal*>(original.Get()));
    return copy ? Ref<T>(dynamic_cast<T*>(copy)) : original;
  }

 private:
  Mortal* CopyOf(const Mortal* original) const;

  std::unordered_map<const Mortal*, Mortal*> copies_;
};

namespace components {

template <class T> void CopyValue(const T& from, T& to, const Copies& copies);
template <class T> void CopyValue(const Ref<T>& from, Ref<T>& to, const Copies& copies) { to = copies.Translate(from); }
template <class T> void CopyValue(const std::vector<T>& from, std::vector<T>& to, const Copies& copies) {
  to.resize(from.size());
  for (std::size_t i = 0; i < from.size(); ++i) CopyValue(from[i], to[i], copies);
}
template <class T> void CopyValue(const T& from, T& to, const Copies& copies) {
  if constexpr (requires { typename T::Fields; })
    T::Fields::ForEach(from, to, [&](const auto& a, auto& b) { CopyValue(a, b, copies); });
  else to = from;
}

template <class T>
void CopyFields([[maybe_unused]] const Component& from, [[maybe_unused]] Component& to, [[maybe_unused]] const Copies& copies) {
  if constexpr (requires { typename T::Fields; })
    T::Fields::ForEach(static_cast<const T&>(from), static_cast<T&>(to), [&](const auto& a, auto& b) { CopyValue(a, b, copies); });
}

}  // namespace components
