#pragma once
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

// A map that is walked in the order in which its keys came.
template <class Key, class Value, class Hash = std::hash<Key>, class Equal = std::equal_to<Key>>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> entries) {
    for (const auto& [key, value] : entries) Add(key, value);
  }

  // Throws when the key is there already.
  Value& Add(Key key, Value value) {
    if (Contains(key)) throw std::invalid_argument("the key is there already");
    return Append(std::move(key), std::move(value));
  }
  // Replaces the value and keeps the key's place.
  Value& Set(Key key, Value value) {
    if (Value* found = Find(key)) return *found = std::move(value);
    return Append(std::move(key), std::move(value));
  }
  Value& operator[](const Key& key) {
    if (Value* found = Find(key)) return *found;
    return Append(key, Value{});
  }

  Value* Find(const Key& key) {
    const auto at = index_.find(key);
    return at == index_.end() ? nullptr : &entries_[at->second].second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap&>(*this).Find(key); }
  bool Contains(const Key& key) const { return index_.contains(key); }

  bool Remove(const Key& key) {
    const auto at = index_.find(key);
    if (at == index_.end()) return false;
    entries_.erase(entries_.begin() + std::ptrdiff_t(at->second));
    Reindex();
    return true;
  }
  void Clear() {
    entries_.clear();
    index_.clear();
  }

  std::size_t Size() const { return entries_.size(); }
  bool IsEmpty() const { return entries_.empty(); }
  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

 private:
  Value& Append(Key key, Value value) {
    index_.emplace(key, entries_.size());
    return entries_.emplace_back(std::move(key), std::move(value)).second;
  }
  void Reindex() {
    index_.clear();
    for (std::size_t i = 0; i < entries_.size(); ++i) index_.emplace(entries_[i].first, i);
  }

  std::vector<Entry> entries_;
  std::unordered_map<Key, std::size_t, Hash, Equal> index_;
};
