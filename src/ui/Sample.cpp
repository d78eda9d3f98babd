#include "ui/Sample.h"

#include <map>

#include "base/Log.h"

namespace {

constexpr char Space = ' ';  // between a type and the state of it that is shown

struct Filled {
  std::function<void(Object&)> fill;
  std::function<void()> open;
};

auto& Samples() {
  static std::map<std::string, Filled, std::less<>> samples;
  return samples;
}

}  // namespace

void AddSample(std::string_view type, std::string_view state, std::function<void(Object& piece)> fill, std::function<void()> open) {
  const std::string name = state.empty() ? std::string(type) : std::string(type) + Space + std::string(state);
  Samples().emplace(name, Filled{std::move(fill), std::move(open)});
}

std::vector<std::string> SamplesOf(std::string_view type) {
  std::vector<std::string> names{std::string(type)};
  const std::string begin = names.front() + Space;
  for (auto next = Samples().lower_bound(begin); next != Samples().end() && next->first.starts_with(begin); ++next)
    names.push_back(next->first);
  return names;
}

std::string_view TypeOfSample(std::string_view name) { return name.substr(0, name.find(Space)); }

void ShowSample(std::string_view name, Object& piece) {
  if (const auto found = Samples().find(name); found != Samples().end()) Safely("a sample", [&] { found->second.fill(piece); });
}

void OpenSample(std::string_view name) {
  if (const auto found = Samples().find(name); found != Samples().end() && found->second.open) Safely("a sample", found->second.open);
}
