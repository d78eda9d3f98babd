#pragma once
#include <string>

#include "base/NameOf.h"
#include "base/OrderedMap.h"

struct HashIgnoringCase {
  std::size_t operator()(std::string_view text) const {
    std::string lower(text);
    for (char& c : lower) c = names::ToLower(c);
    return std::hash<std::string>()(lower);
  }
};

struct EqualIgnoringCase {
  bool operator()(std::string_view a, std::string_view b) const { return names::EqualIgnoringCase(a, b); }
};

// An ordered map that finds "Skin" as "skin" too.
template <class Value>
using MapIgnoringCase = OrderedMap<std::string, Value, HashIgnoringCase, EqualIgnoringCase>;
