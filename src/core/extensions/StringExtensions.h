#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/Base64.h"
#include "base/Format.h"
#include "base/Parse.h"

namespace StringExtensions {

// For plain digits, as the server sends them; what is behind a point is left out. Nothing is checked: "-1" is no -1.
std::int32_t IntParseFast(std::string_view text);
bool ToBool(std::string_view text);  // "true", "1" or "t", whatever the case

inline bool IsNullOrEmpty(std::string_view text) { return text.empty(); }
std::string InvertCase(std::string text);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
using ::ReplaceAll;

}  // namespace StringExtensions

// Texts to values, with a default for what can't be read.
namespace ConversionExtensions {

inline std::int32_t ToInt(std::string_view text, std::int32_t fallback) { return ParseInt(text).value_or(fallback); }
inline float ToFloat(std::string_view text, float fallback) { return ParseFloat(text).value_or(fallback); }
inline std::optional<float> ToFloatNull(std::string_view text) { return ParseFloat(text); }
inline bool ToBool(std::string_view text, bool fallback) { return ParseBool(text).value_or(fallback); }
inline std::optional<bool> ToBoolNull(std::string_view text) { return ParseBool(text); }
using ::FromBase64;
using ::ToBase64;

}  // namespace ConversionExtensions
