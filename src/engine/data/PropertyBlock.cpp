#include "engine/data/PropertyBlock.h"

const ShaderValue* PropertyBlock::Find(std::string_view name) const {
  const auto known = values_.find(name);
  return known == values_.end() ? nullptr : &known->second;
}
