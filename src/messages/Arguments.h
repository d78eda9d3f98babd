#pragma once
#include "base/Fields.h"
#include "base/Format.h"
#include "base/OrderedMap.h"
#include "base/Parse.h"

// What an action of the server is asked with. Everything travels as text, in headers or in a posted JSON object.
using Arguments = OrderedMap<std::string, std::string>;

namespace messages {

template <class T>
std::string Written(const T& value) {
  if constexpr (std::is_same_v<T, bool>) return value ? "true" : "false";
  else return ToText(value);
}

inline void Read(std::string_view text, std::string& value) { value = text; }
inline void Read(std::string_view text, int& value) { value = ParseInt(text).value_or(value); }
inline void Read(std::string_view text, bool& value) { value = ParseBool(text).value_or(value); }

}  // namespace messages

template <class Request>
Arguments ArgumentsOf(const Request& request) {
  Arguments arguments;
  Request::Fields::ForEach(request, [&](auto field, const auto& value) {
    arguments.Add(std::string(field.Name), messages::Written(value));
  });
  return arguments;
}

// The other way round; find(name) gives a text, empty when there is none. What can't be read stays as a new request has it.
template <class Request, class Find>
Request RequestFrom(const Find& find) {
  Request request;
  Request::Fields::ForEach(request, [&](auto field, auto& value) { messages::Read(find(field.Name), value); });
  return request;
}
