#pragma once
#include <string>

#include "base/OrderedMap.h"

using EventParameters = OrderedMap<std::string, std::string>;

// Counts what players do.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void LogEvent(const std::string& name, const EventParameters& parameters) = 0;
};
