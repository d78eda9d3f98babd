#include "base/Require.h"

#include <string>

void BrokenPromise::Throw(std::string_view promise, const std::source_location& at) {
  throw BrokenPromise(std::string(promise) + " (" + at.function_name() + ", line " + std::to_string(at.line()) + ")");
}
