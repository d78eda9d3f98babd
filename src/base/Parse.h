#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

// Numbers as texts, with a point whatever the machine's locale. Surrounding white space and a leading "+" are taken;
// anything else that is no number, or doesn't fit the type, reads as none. So does "inf".
std::optional<std::int32_t> ParseInt(std::string_view text);
std::optional<std::int64_t> ParseInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);
std::optional<float> ParseFloatWithCommas(std::string_view text);  // "1,250.5"; the commas are passed over
std::optional<double> ParseDoubleWithCommas(std::string_view text);
std::optional<bool> ParseBool(std::string_view text);  // "true" and "false", whatever the case

std::string_view Trimmed(std::string_view text);
