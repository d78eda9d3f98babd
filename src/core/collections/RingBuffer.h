#pragma once
#include <span>
#include <stdexcept>
#include <vector>

// A queue with a fixed number of places. A list is written or read whole, or not at all.
template <class T>
class RingBuffer {
 public:
  explicit RingBuffer(int size) : objects_(std::size_t(size)) {}

  int AvailableToRead() const { return int(count_); }
  int AvailableToWrite() const { return int(objects_.size() - count_); }
  bool Empty() const { return count_ == 0; }
  bool Full() const { return count_ == objects_.size(); }

  void Write(const T& item) { Write(std::span(&item, 1)); }
  void Write(std::span<const T> source) {
    if (Full()) throw std::out_of_range("Queue Full!");
    if (source.size() > objects_.size() - count_) throw std::out_of_range("Queue Almost Full!");
    for (const T& item : source) objects_[(read_ + count_++) % objects_.size()] = item;
  }

  T Read() {
    T item;
    Read(std::span(&item, 1));
    return item;
  }
  void Read(std::span<T> destination) {
    if (Empty()) throw std::out_of_range("Queue Empty!");
    if (destination.size() > count_) throw std::out_of_range("Queue Almost Empty!");
    for (T& item : destination) item = std::move(objects_[read_]), read_ = (read_ + 1) % objects_.size(), --count_;
  }

 private:
  std::vector<T> objects_;
  std::size_t read_ = 0;  // the oldest item
  std::size_t count_ = 0;
};
