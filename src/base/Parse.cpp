#include "base/Parse.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <string>

#include "base/NameOf.h"

namespace {

template <class Number>
std::optional<Number> ParseNumber(std::string_view text) {
  text = Trimmed(text);
  if (text.starts_with('+') && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
  Number value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  if constexpr (std::is_floating_point_v<Number>)
    if (!std::isfinite(value)) return std::nullopt;  // "nan" and "inf" spoil whatever is reckoned with them
  return value;
}

std::string WithoutCommas(std::string_view text) {
  std::string digits(text);
  std::erase(digits, ',');
  return digits;
}

}  // namespace

std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view white = " \t\r\n\v\f";
  const std::size_t begin = text.find_first_not_of(white);
  if (begin == std::string_view::npos) return {};
  return text.substr(begin, text.find_last_not_of(white) - begin + 1);
}

std::optional<std::int32_t> ParseInt(std::string_view text) { return ParseNumber<std::int32_t>(text); }
std::optional<std::int64_t> ParseInt64(std::string_view text) { return ParseNumber<std::int64_t>(text); }
std::optional<float> ParseFloat(std::string_view text) { return ParseNumber<float>(text); }
std::optional<double> ParseDouble(std::string_view text) { return ParseNumber<double>(text); }

std::optional<float> ParseFloatWithCommas(std::string_view text) { return ParseFloat(WithoutCommas(text)); }
std::optional<double> ParseDoubleWithCommas(std::string_view text) { return ParseDouble(WithoutCommas(text)); }

std::optional<bool> ParseBool(std::string_view text) {
  text = Trimmed(text);
  if (names::EqualIgnoringCase(text, "true")) return true;
  if (names::EqualIgnoringCase(text, "false")) return false;
  return std::nullopt;
}
