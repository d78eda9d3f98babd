#pragma once
#include <memory>
#include <optional>
#include <vector>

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

// Several of them, kept also when there are none.
template <class T>
class RememberedList {
 public:
  template <class Find>
  const std::vector<std::shared_ptr<T>>& Or(Find&& find) const {
    if (!list_) list_ = find();
    return *list_;
  }

 private:
  mutable std::optional<std::vector<std::shared_ptr<T>>> list_;
};
