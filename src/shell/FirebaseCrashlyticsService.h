#pragma once
#include <exception>
#include <string>
#include <string_view>

#include "base/Format.h"

// Tells the makers what goes wrong on players' devices. Any thread may call.
class FirebaseCrashlyticsService {
 public:
  static void Init(std::string_view playerId);

  static void Log(std::string_view breadcrumb);
  static void LogException(const std::exception& error);  // one that the game survived
  static void SetCustomKey(std::string_view key, std::string_view value);
  static void SetCustomKey(std::string_view key, const char* value) { SetCustomKey(key, std::string_view(value)); }
  static void SetCustomKey(std::string_view key, bool value) { SetCustomKey(key, value ? "true" : "false"); }
  template <class Number> requires std::is_arithmetic_v<Number>
  static void SetCustomKey(std::string_view key, Number value) { SetCustomKey(key, std::string_view(ToText(value))); }

  // A last word that the next run reports, should this one end before it could.
  static void PersistLastFirebasePreflight(const std::string& message);

 private:
  static void FlushLastFirebasePreflightIfAny();
};
