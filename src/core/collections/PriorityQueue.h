#pragma once
#include <algorithm>
#include <mutex>
#include <stdexcept>
#include <vector>

// Gives the smallest item first. Several threads may push and pop.
template <class T>
class PriorityQueue {
 public:
  void Push(T item) {
    std::lock_guard lock(mutex_);
    items_.push_back(std::move(item));
    std::ranges::push_heap(items_, std::ranges::greater());
  }
  T Pop() {
    std::lock_guard lock(mutex_);
    if (items_.empty()) throw std::out_of_range("the queue is empty");
    std::ranges::pop_heap(items_, std::ranges::greater());
    T smallest = std::move(items_.back());
    items_.pop_back();
    return smallest;
  }
  const T& First() const { return items_.at(0); }
  bool Empty() const { return items_.empty(); }
  bool Contains(const T& item) const { return std::ranges::find(items_, item) != items_.end(); }

 private:
  std::mutex mutex_;
  std::vector<T> items_;  // a heap
};
