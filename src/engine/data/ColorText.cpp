/*
 * Converts colours from and to text. ParseColor sends what begins with "#" to ParseDigits and
 * looks up the rest as a name; both ways end in FromDigits, which takes red from the highest byte
 * and alpha from the lowest. ToText writes the long form, which ParseColor reads back.
 */
#include "engine/data/ColorText.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cstdint>
#include <cstdio>

#include "base/NameOf.h"

namespace {

struct NamedColor {
  std::string_view name;
  std::uint32_t rgb;
};
constexpr NamedColor Names[] = {
    {"black", 0x000000},  {"white", 0xFFFFFF},  {"grey", 0x808080},    {"gray", 0x808080},     {"silver", 0xC0C0C0},
    {"red", 0xFF0000},    {"maroon", 0x800000}, {"brown", 0xA52A2A},   {"orange", 0xFFA500},   {"yellow", 0xFFFF00},
    {"olive", 0x808000},  {"lime", 0x00FF00},   {"green", 0x008000},   {"teal", 0x008080},     {"cyan", 0x00FFFF},
    {"aqua", 0x00FFFF},   {"blue", 0x0000FF},   {"navy", 0x000080},    {"darkblue", 0x0000A0}, {"lightblue", 0xADD8E6},
    {"purple", 0x800080}, {"magenta", 0xFF00FF}, {"fuchsia", 0xFF00FF},
};

Color FromDigits(std::uint32_t rgba) {
  const auto part = [&](int shift) { return float(rgba >> shift & 0xFF) / 255; };
  return {part(24), part(16), part(8), part(0)};
}

std::optional<Color> ParseDigits(std::string_view digits) {
  std::string full(digits);
  // Each digit of the short form is doubled: "F80" becomes "FF8800", and the next line makes it
  // opaque as "FF8800FF".
  if (digits.size() == 3) full = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
  if (full.size() == 6) full += "FF";
  std::uint32_t rgba = 0;
  const char* end = full.data() + full.size();
  // Eight digits always fit into 32 bits. A character that isn't a hexadecimal digit stops the
  // conversion before the end, and the whole text is refused.
  if (full.size() != 8 || std::from_chars(full.data(), end, rgba, 16).ptr != end) return std::nullopt;
  return FromDigits(rgba);
}

}  // namespace

std::optional<Color> ParseColor(std::string_view text) {
  if (text.starts_with('#')) return ParseDigits(text.substr(1));
  const auto named = std::ranges::find_if(Names, [&](const NamedColor& color) { return names::EqualIgnoringCase(color.name, text); });
  if (named == std::end(Names)) return std::nullopt;
  return FromDigits(named->rgb << 8 | 0xFF);
}

std::string ToText(const Color& color) {
  // Parts outside 0 to 1 are cut, so brighter colours don't survive the way through text. 0.5
  // becomes 127.5, rounded to 128, written as 80.
  const auto byte = [](float part) { return unsigned(std::lround(std::clamp(part, 0.f, 1.f) * 255)); };
  // Room for "#", eight digits and the closing zero.
  std::array<char, 10> text{};
  std::snprintf(text.data(), text.size(), "#%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b), byte(color.a));
  return text.data();
}
