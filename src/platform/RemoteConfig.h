#pragma once
#include <functional>
#include <string>

#include "base/OrderedMap.h"

// Settings that the makers change while the game is out in the world.
class RemoteConfig {
 public:
  using Values = OrderedMap<std::string, std::string>;
  struct Fetched {
    Values values;
    std::string error;  // empty when the values are the newest
  };

  virtual ~RemoteConfig() = default;
  virtual void Fetch(std::function<void(Fetched)> onFetched) = 0;  // answers on the main thread, never inside the call
};
