#pragma once
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

enum class LogType { Error, Assert, Warning, Log, Exception };

// One line of the log, handed to every hook on the thread that wrote it.
void WriteLog(LogType type, std::string_view text);
inline void LogInfo(std::string_view text) { WriteLog(LogType::Log, text); }
inline void LogWarning(std::string_view text) { WriteLog(LogType::Warning, text); }
inline void LogError(std::string_view text) { WriteLog(LogType::Error, text); }
void LogError(std::string_view what, std::string_view error);  // "what failed: error"
void LogException(std::string_view what, const std::exception& error);  // with the errors nested in it, innermost first

// The texts of an exception and of those nested in it, innermost first.
std::string FullText(const std::exception& error);

// Hears every line of the log, on any thread, until this object is gone. What a hook itself logs goes to stderr only.
class LogHook {
 public:
  using Handler = std::function<void(LogType type, std::string_view text)>;
  LogHook() = default;
  explicit LogHook(Handler handler);

 private:
  std::shared_ptr<Handler> handler_;
};

// Lines below this weight stay out of stderr; hooks hear them all the same.
enum class LogVolume { Everything, Warnings, Nothing };
void SetLogVolume(LogVolume volume);

// Around every callback that the engine makes: what it throws is logged, and the frame goes on.
template <class Callback>
void Safely(std::string_view what, Callback&& callback) {
  try {
    callback();
  } catch (const std::exception& error) {
    LogException(what, error);
  } catch (...) {
    LogError(what, "unknown error");
  }
}
