#pragma once
#include <map>
#include <span>

#include "base/Require.h"
#include "ui/GenericFactory.h"

// One factory for each value of an enumeration, whose templates stand in the order of the values.
template <class TEnum, class T>
class EnumFactories : public Component {
 public:
  std::vector<Ref<T>> templates;  // may have gaps
  int poolSize = 15;

  void CreateFactories(std::span<const TEnum> enums) {
    factories_.clear();
    for (const TEnum type : enums) {
      Require(!factories_.contains(type), "a value is listed once");
      Create(type);
    }
  }

  virtual Ref<T> Get(TEnum type) {  // none for a value without a template
    if (!factories_.contains(type)) Create(type);
    const auto found = factories_.find(type);
    return found == factories_.end() ? Ref<T>() : found->second.Get();
  }
  virtual void Return(const Ref<T>&) {}  // whoever derives from this knows which factory it belongs to
  virtual void ResetPools() {
    for (auto& [type, factory] : factories_) factory.Reset();
  }

 private:
  void Create(TEnum type) {
    const Ref<T>& pattern = templates.at(std::size_t(type));
    if (pattern) factories_.emplace(type, GenericFactory<T>(pattern, Owner(), poolSize));
  }

  std::map<TEnum, GenericFactory<T>> factories_;
};
