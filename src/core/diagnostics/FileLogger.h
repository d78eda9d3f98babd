#pragma once
#include <exception>
#include <mutex>
#include <string>
#include <string_view>

// The log of the start-up, in a file of its own. Off, unless somebody who looks for a fault sets Enabled.
class FileLogger {
 public:
  enum class LogRoot { PersistentDataPath, CurrentDirectory, CustomPath };

  inline static bool Enabled = false;

  static void Init(std::string_view fileName) { Init(LogRoot::PersistentDataPath, {}, fileName); }
  static void Init(LogRoot root, std::string_view customDirectory, std::string_view fileName);
  static void Log(std::string_view message) { Write("INFO", message); }
  static void LogWarning(std::string_view message) { Write("WARN", message); }
  static void LogError(std::string_view message) { Write("ERROR", message); }
  static void LogException(const std::exception& exception, std::string_view context = {}) { Write("EXCEPTION", context, &exception); }

 private:
  static bool Open(const std::string& folder, std::string_view fileName, std::string_view header);
  static void Write(std::string_view level, std::string_view message, const std::exception* error = nullptr);
  static bool Append(std::string_view text);

  inline static std::mutex mutex_;
  inline static std::string path_;
};
