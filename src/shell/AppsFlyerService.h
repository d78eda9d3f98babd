#pragma once
#include <string>

#include "platform/Analytics.h"

// Tells the advertising network what became of the players that it brought.
class AppsFlyerService {
 public:
  void Init(const std::string& developerKey, const std::string& appleAppId);
  void LogEvent(const std::string& name, const EventParameters& parameters);
  void LogTransaction(const std::string& currency, double revenue, const std::string& itemId);
};
