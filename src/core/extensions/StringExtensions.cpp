#include "core/extensions/StringExtensions.h"

#include <algorithm>

#include "base/NameOf.h"

namespace StringExtensions {

std::int32_t IntParseFast(std::string_view text) {
  std::uint32_t value = 0;  // wraps around
  for (char c : text.substr(0, text.find('.'))) value = value * 10 + std::uint32_t(c - '0');
  return std::int32_t(value);
}

bool ToBool(std::string_view text) {
  text = Trimmed(text);
  return text == "1" || names::EqualIgnoringCase(text, "true") || names::EqualIgnoringCase(text, "t");
}

std::string InvertCase(std::string text) {
  for (char& c : text)
    if ((c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z')) c = char(c ^ 0x20);
  return text;
}

std::string ToLower(std::string_view text) {
  std::string lower(text);
  std::ranges::transform(lower, lower.begin(), names::ToLower);
  return lower;
}

std::string ToUpper(std::string_view text) {
  std::string upper(text);
  for (char& c : upper) c = c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
  return upper;
}

}  // namespace StringExtensions
