#pragma once
#include <source_location>
#include <stdexcept>
#include <string_view>

// A caller's mistake. Stays on in release builds: Require(index < Size(), "the index is outside the list");
struct BrokenPromise : std::logic_error {
  using std::logic_error::logic_error;
  [[noreturn]] static void Throw(std::string_view promise, const std::source_location& at);
};

inline void Require(bool holds, std::string_view promise, std::source_location at = std::source_location::current()) {
  if (!holds) BrokenPromise::Throw(promise, at);
}
