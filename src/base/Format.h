#pragma once
#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/NameOf.h"

// Values as the game writes them, the same on every machine: 1.5, True, "Coin" for an enumerator.
inline std::string ToText(std::string_view text) { return std::string(text); }
inline std::string ToText(const std::string& text) { return text; }
inline std::string ToText(const char* text) { return text ? text : ""; }
inline std::string ToText(bool value) { return value ? "True" : "False"; }
inline std::string ToText(char c) { return std::string(1, c); }
std::string ToText(float value);   // the shortest text that reads back as the same value
std::string ToText(double value);
std::string ToText(DateTime value);
std::string ToText(TimeSpan value);  // "1.02:03:04", without days "02:03:04"
inline std::string ToText(const Decimal& value) { return value.ToString(); }
template <std::integral T> std::string ToText(T value) { return std::to_string(value); }
template <class E> requires std::is_enum_v<E>
std::string ToText(E value) {
  const std::string_view name = NameOf(value);
  return name.empty() ? std::to_string(std::underlying_type_t<E>(value)) : std::string(name);
}

std::string FormatTexts(std::string_view pattern, std::span<const std::string> arguments);

// Format("{0} of {1}", 3, 5) is "3 of 5". Patterns come from databases too: a place without an argument stays as it is.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
  const std::string texts[] = {ToText(args)..., std::string()};
  return FormatTexts(pattern, std::span(texts, sizeof...(Args)));
}

std::string ReplaceAll(std::string text, std::string_view part, std::string_view by);

std::string WithThousands(std::int64_t value);        // "12,480"
std::string WithDecimals(double value, int digits);   // halves to even, no thousands: "2.50"
