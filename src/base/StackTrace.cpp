#include "base/StackTrace.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <string_view>
#include <unordered_map>

namespace {

std::string Readable(const char* name) {
  int status = 0;
  const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(name, nullptr, nullptr, &status), std::free);
  return status == 0 ? text.get() : name;
}

// A call returns behind the place that made it, which may belong to the next function.
std::string NameOfPlace(void* place) {
  Dl_info info{};
  if (!dladdr(static_cast<char*>(place) - 1, &info) || !info.dli_fname) return "?";
  if (info.dli_sname) return Readable(info.dli_sname);
  const std::string_view file = info.dli_fname;
  char offset[32];
  std::snprintf(offset, sizeof offset, "+0x%zx", std::size_t(static_cast<char*>(place) - static_cast<char*>(info.dli_fbase)));
  return std::string(file.substr(file.rfind('/') + 1)) + offset;
}

// Looking one up takes a fraction of a millisecond, and the same places log again and again.
const std::string& KnownNameOf(void* place) {
  static std::mutex mutex;
  static std::unordered_map<void*, std::string> names;
  std::lock_guard lock(mutex);
  const auto [known, isNew] = names.try_emplace(place);
  if (isNew) known->second = NameOfPlace(place);
  return known->second;
}

bool WritesTheLog(std::string_view name) {
  constexpr std::string_view writers[] = {"StackTrace::Here", "WriteLog(", "LogError(", "LogException(", "LogWarning(", "DebugLog::Log"};
  return std::ranges::any_of(writers, [&](std::string_view writer) { return name.find(writer) != std::string_view::npos; });
}

}  // namespace

StackTrace StackTrace::Here() {
  StackTrace here;
  here.count_ = backtrace(here.places_.data(), int(here.places_.size()));
  return here;
}

std::string StackTrace::ToString() const {
  std::string text;
  for (int i = 0; i < count_; ++i) {
    const std::string& name = KnownNameOf(places_[std::size_t(i)]);
    if (WritesTheLog(name)) text.clear();  // with what it has called
    else text.append(text.empty() ? "" : "\n").append(name);
  }
  return text;
}
