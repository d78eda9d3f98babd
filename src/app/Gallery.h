#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

// Shows every template there is, one at a time, as it looks in the game.
class Gallery {
 public:
  Gallery();

  const std::vector<std::string>& Names() const { return names_; }
  void Show(std::string_view name);
  void Turn(int by);  // to the next or an earlier one
  const std::string& Shown() const { return shown_; }

 private:
  std::vector<std::string> names_;
  std::string shown_;
  Ref<Object> piece_;
};

// What a screen is given to show, since no game runs around it. Beside the screens' own start, in Samples.cpp.
const std::map<std::string_view, std::function<void(Object&)>>& Samples();
