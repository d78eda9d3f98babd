#pragma once
#include <array>
#include <string>

// Where the program is. Taking it costs next to nothing; the names are looked up when it is read.
class StackTrace {
 public:
  static StackTrace Here();

  // The functions that have called each other, the innermost first, without those that write the log. One that has no name in the program
  // is a place in its file, which addr2line knows.
  std::string ToString() const;

 private:
  std::array<void*, 20> places_{};
  int count_ = 0;
};
