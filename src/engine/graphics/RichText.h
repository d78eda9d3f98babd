#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/data/Math.h"

struct StyledLetter {
  char32_t letter = 0;
  float size = 0;
  bool bold = false, slanted = false;
  std::optional<Color> color;
};

// Takes the marks out of a text: <b>, <i>, <size=40>, <size=80%>, <color=#C7375F>, <br>. What is no mark stands as written.
std::vector<StyledLetter> ParseRichText(std::string_view text, float size, bool rich = true);
