#pragma once
#include <string>
#include <vector>

#include "base/Format.h"

// What is wrong with the catalogue, one line for each row: "CareerHint 31: its career is 77, and there is no such Career".
class Findings {
 public:
  template <class Id, class... Args>
  void Add(std::string_view table, const Id& id, std::string_view what, const Args&... args) {
    lines_.push_back(Format("{0} {1}: ", table, id) + Format(what, args...));
  }
  const std::vector<std::string>& Lines() const { return lines_; }

 private:
  std::vector<std::string> lines_;
};
