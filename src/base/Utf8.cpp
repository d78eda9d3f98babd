#include "base/Utf8.h"

namespace {

constexpr char32_t Unreadable = 0xFFFD;

// The letter at the front, which is taken off.
char32_t TakeLetter(std::string_view& rest) {
  const auto first = static_cast<unsigned char>(rest[0]);
  rest.remove_prefix(1);
  if (first < 0x80) return first;
  const std::size_t more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 && first < 0xF0 ? 2 : first >= 0xC2 && first < 0xE0 ? 1 : 0;
  if (more == 0 || rest.size() < more) return Unreadable;
  char32_t letter = first & (0x3Fu >> more);
  for (std::size_t i = 0; i < more; ++i) {
    const auto next = static_cast<unsigned char>(rest[i]);
    if ((next & 0xC0) != 0x80) return Unreadable;
    letter = letter << 6 | (next & 0x3F);
  }
  constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
  if (letter < smallest[more] || letter > 0x10FFFF || (letter >= 0xD800 && letter < 0xE000)) return Unreadable;
  rest.remove_prefix(more);
  return letter;
}

void Append(std::string& text, char32_t letter) {
  const auto tail = [&](int shift) { text += char(0x80 | (letter >> shift & 0x3F)); };
  if (letter < 0x80) {
    text += char(letter);
  } else if (letter < 0x800) {
    text += char(0xC0 | letter >> 6);
    tail(0);
  } else if (letter < 0x10000) {
    text += char(0xE0 | letter >> 12);
    tail(6), tail(0);
  } else {
    text += char(0xF0 | letter >> 18);
    tail(12), tail(6), tail(0);
  }
}

}  // namespace

std::u32string ToLetters(std::string_view utf8) {
  std::u32string letters;
  letters.reserve(utf8.size());
  while (!utf8.empty()) letters += TakeLetter(utf8);
  return letters;
}

std::string ToUtf8(std::u32string_view letters) {
  std::string text;
  text.reserve(letters.size());
  for (char32_t letter : letters) Append(text, letter);
  return text;
}
