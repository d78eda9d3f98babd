#pragma once
#include <cstddef>
#include <type_traits>
#include <vector>

// Values taken down one after the other, to find out later whether any of them has changed. Keeps its memory.
class LayoutNotes {
 public:
  template <class T>
  void Add(const T& value) {
    if constexpr (requires { typename T::Fields; }) T::Fields::ForEach(value, [this](auto, const auto& field) { Add(field); });
    else if constexpr (requires { value.Get(); }) Add(static_cast<const void*>(value.Get()));
    else {
      static_assert(std::is_trivially_copyable_v<T>);
      const auto* bytes = reinterpret_cast<const std::byte*>(&value);
      bytes_.insert(bytes_.end(), bytes, bytes + sizeof value);
    }
  }
  void Clear() { bytes_.clear(); }
  friend bool operator==(const LayoutNotes&, const LayoutNotes&) = default;

 private:
  std::vector<std::byte> bytes_;
};
