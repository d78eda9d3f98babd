#include "ui/Sample.h"

#include <map>

#include "base/Log.h"

namespace {

auto& Samples() {
  static std::map<std::string_view, std::function<void(Object&)>> samples;
  return samples;
}

}  // namespace

void AddSample(std::string_view type, std::function<void(Object& piece)> fill) { Samples().emplace(type, std::move(fill)); }

void ShowSample(std::string_view type, Object& piece) {
  if (const auto found = Samples().find(type); found != Samples().end()) Safely("a sample", [&] { found->second(piece); });
}
