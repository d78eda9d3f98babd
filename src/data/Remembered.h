#pragma once
#include <memory>

// Something related, looked up at the first question and then kept. As long as there is none, each question looks again.
template <class T>
class Remembered {
 public:
  template <class Find>
  std::shared_ptr<T> Or(Find&& find) const {
    if (!value_) value_ = find();
    return value_;
  }

 private:
  mutable std::shared_ptr<T> value_;
};
