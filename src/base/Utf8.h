#pragma once
#include <string>
#include <string_view>

// Texts as single letters and back. What is no UTF-8 becomes U+FFFD, so a damaged text can still be shown.
std::u32string ToLetters(std::string_view utf8);
std::string ToUtf8(std::u32string_view letters);
