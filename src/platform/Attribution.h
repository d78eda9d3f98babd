#pragma once
#include "platform/Analytics.h"

// Tells which advertisement a player came from, and what became of it.
class Attribution {
 public:
  virtual ~Attribution() = default;
  virtual void Start(const std::string& developerKey, const std::string& appId) = 0;
  virtual void LogEvent(const std::string& name, const EventParameters& parameters) = 0;
};
