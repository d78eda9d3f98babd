#include "core/extensions/StringExtension.h"

#include <stdexcept>

#include "base/NameOf.h"

namespace StringExtension {

namespace {

bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
char ToUpper(char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; }

}  // namespace

std::string Between(std::string_view value, std::string_view a, std::string_view b, bool included) {
  const std::size_t first = value.find(a), last = value.rfind(b);
  if (first == value.npos || last == value.npos) return {};
  const std::size_t begin = included ? first : first + a.size(), end = included ? last + b.size() : last;
  if (end < begin) throw std::out_of_range("the marks are in the wrong order");
  return std::string(value.substr(begin, end - begin));
}

std::string Before(std::string_view value, std::string_view a) {
  const std::size_t at = value.find(a);
  return std::string(value.substr(0, at == value.npos ? 0 : at));
}

std::string After(std::string_view value, std::string_view a) {
  const std::size_t at = value.rfind(a);
  return at == value.npos ? std::string() : std::string(value.substr(at + a.size()));
}

std::string ToSnakeCase(std::string_view value) {
  std::string snake;
  for (const char c : value) {
    if (IsUpper(c) && !snake.empty()) snake += '_';
    snake += names::ToLower(c);
  }
  return snake;
}

std::string ToCamelCase(std::string_view value) {
  std::string camel;
  for (char before = '_'; const char c : value) {
    if (c != '_') camel += before == '_' ? ToUpper(c) : c;
    before = c;
  }
  return camel;
}

}  // namespace StringExtension
