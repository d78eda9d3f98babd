#pragma once
#include <vector>

#include "base/Contains.h"
#include "engine/loop/Engine.h"

// Keeps the copies of one template under one parent, and hands them out again when they have been given back.
template <class T>
class GenericFactory {
 public:
  GenericFactory(Ref<T> pattern, Object& content, int size) : pattern_(std::move(pattern)), content_(&content) {
    while (size-- > 0) Return(Make());
  }

  Ref<T> Get() {
    const Ref<T> instance = idle_.empty() ? Make() : idle_.back();
    if (!idle_.empty()) idle_.pop_back();
    instance->Owner().SetActive(true);
    return instance;
  }

  // Twice does no harm: the delayed return of an effect may come after Reset().
  void Return(const Ref<T>& instance) {
    instance->Owner().SetActive(false);
    if (!Contains(idle_, instance)) idle_.push_back(instance);
  }

  void Reset() {
    idle_.clear();
    for (const Ref<T>& instance : all_) Return(instance);
  }

  bool HasItem(const Ref<T>& item) const { return Contains(all_, item); }

 private:
  Ref<T> Make() {
    Object& made = pattern_->Owner().CopyTo(Engine::Instance().Scene());
    made.SetParent(content_.Get(), Placing::KeepWorld);
    made.SetLocalPosition({});
    return all_.emplace_back(made.Get<T>());
  }

  Ref<T> pattern_;
  Ref<Object> content_;
  std::vector<Ref<T>> idle_, all_;
};
