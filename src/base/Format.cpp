#include "base/Format.h"

#include <charconv>
#include <cmath>

#include "base/Parse.h"

namespace {

template <class Number>
std::string Shortest(Number value) {
  char digits[64];
  return {digits, std::to_chars(digits, digits + sizeof digits, value).ptr};
}

std::string TwoDigits(int value) { return (value < 10 ? "0" : "") + std::to_string(value); }

}  // namespace

std::string ToText(float value) { return Shortest(value); }
std::string ToText(double value) { return Shortest(value); }
std::string ToText(DateTime value) { return value.ToString(); }

std::string ToText(TimeSpan value) {
  const std::string sign = value.ticks < 0 ? "-" : "";
  const TimeSpan span{std::abs(value.ticks)};
  const std::string days = span.Days() > 0 ? std::to_string(span.Days()) + "." : "";
  return sign + days + TwoDigits(span.Hours()) + ":" + TwoDigits(span.Minutes()) + ":" + TwoDigits(span.Seconds());
}

std::string FormatTexts(std::string_view pattern, std::span<const std::string> arguments) {
  constexpr std::size_t LongestPlace = 12;
  std::string text;
  while (!pattern.empty()) {
    const std::size_t open = pattern.find('{');
    text += pattern.substr(0, open);
    if (open == std::string_view::npos) break;
    pattern.remove_prefix(open);
    const std::size_t close = pattern.substr(0, LongestPlace).find('}');
    const auto index = close == std::string_view::npos ? std::nullopt : ParseInt(pattern.substr(1, close - 1));
    if (index && *index >= 0 && std::size_t(*index) < arguments.size()) {
      text += arguments[std::size_t(*index)];
      pattern.remove_prefix(close + 1);
    } else {
      text += '{';
      pattern.remove_prefix(1);
    }
  }
  return text;
}

std::string ReplaceAll(std::string text, std::string_view part, std::string_view by) {
  std::string replaced;
  std::size_t done = 0;
  for (std::size_t at; (at = text.find(part, done)) != std::string::npos; done = at + part.size())
    replaced.append(text, done, at - done).append(by);
  return replaced.append(text, done);
}

std::string WithThousands(std::int64_t value) {
  std::string text = std::to_string(value);
  const int first = value < 0 ? 1 : 0;
  for (int at = int(text.size()) - 3; at > first; at -= 3) text.insert(std::size_t(at), ",");
  return text;
}

std::string WithDecimals(double value, int digits) {
  const double scale = std::pow(10.0, digits);
  const double rounded = std::nearbyint(value * scale) / scale;
  char text[400];
  return {text, std::to_chars(text, text + sizeof text, rounded, std::chars_format::fixed, digits).ptr};
}
