#include "base/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <vector>

namespace {

std::atomic<LogVolume> volume{LogVolume::Everything};

struct Hooks {
  std::mutex mutex;
  std::vector<std::weak_ptr<LogHook::Handler>> all;

  std::vector<std::shared_ptr<LogHook::Handler>> Live() {
    std::lock_guard lock(mutex);
    std::vector<std::shared_ptr<LogHook::Handler>> live;
    for (const auto& hook : all)
      if (auto handler = hook.lock()) live.push_back(std::move(handler));
    return live;
  }
};

Hooks& AllHooks() {
  static Hooks& hooks = *new Hooks;  // outlives every thread that still logs at the end
  return hooks;
}

bool IsLoud(LogType type) {
  if (volume == LogVolume::Nothing) return false;
  return type != LogType::Log || volume == LogVolume::Everything;
}

void Print(LogType type, std::string_view text) {
  static constexpr const char* marks[] = {"error: ", "assert: ", "warning: ", "", "exception: "};
  std::fprintf(stderr, "%s%.*s\n", marks[int(type)], int(text.size()), text.data());
}

}  // namespace

void SetLogVolume(LogVolume wanted) { volume = wanted; }

void WriteLog(LogType type, std::string_view text) {
  thread_local bool inHook = false;
  if (inHook || IsLoud(type)) Print(type, text);
  if (inHook) return;
  inHook = true;
  for (const auto& hook : AllHooks().Live()) {
    try {
      (*hook)(type, text);
    } catch (const std::exception& error) {
      Print(LogType::Exception, error.what());
    } catch (...) {
      Print(LogType::Exception, "a log hook failed");
    }
  }
  inHook = false;
}

void LogError(std::string_view what, std::string_view error) {
  WriteLog(LogType::Error, std::string(what).append(" failed: ").append(error));
}

void LogException(std::string_view what, const std::exception& error) {
  WriteLog(LogType::Exception, std::string(what).append(" failed: ").append(FullText(error)));
}

std::string FullText(const std::exception& error) {
  try {
    std::rethrow_if_nested(error);
  } catch (const std::exception& inner) {
    return FullText(inner).append("; ").append(error.what());
  } catch (...) {
  }
  return error.what();
}

LogHook::LogHook(Handler handler) : handler_(std::make_shared<Handler>(std::move(handler))) {
  Hooks& hooks = AllHooks();
  std::lock_guard lock(hooks.mutex);
  std::erase_if(hooks.all, [](const auto& hook) { return hook.expired(); });
  hooks.all.push_back(handler_);
}
