#pragma once
#include <memory>

#include "core/extensions/CollectionExtensions.h"

// Keeps released objects for the next one who needs such an object. The one released first is taken first.
template <class T>
class ObjectPool {
 public:
  explicit ObjectPool(int count) {
    while (count-- > 0) Recycle(std::make_shared<T>());
  }
  std::shared_ptr<T> Take() { return free_.empty() ? std::make_shared<T>() : CollectionExtensions::Pop(free_, 0); }
  void Recycle(std::shared_ptr<T> object) { free_.push_back(std::move(object)); }
  void Clear() { free_.clear(); }
  const std::shared_ptr<T>& Item(int index) const { return free_.at(std::size_t(index)); }
  int Count() const { return int(free_.size()); }

 private:
  std::vector<std::shared_ptr<T>> free_;
};
