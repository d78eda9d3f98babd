#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Math.h"

struct StyledLetter {
  char32_t letter = 0;
  float size = 0;
  bool bold = false, slanted = false;
  std::optional<Color> color;
  int link = 0;  // of the text's links, from 1 on
};

// Takes the marks out of a text: <b>, <i>, <size=40>, <size=80%>, <color=#C7375F>, <br>, <link=terms>. What is no mark stands as
// written. The links' names are added to those given.
std::vector<StyledLetter> ParseRichText(std::string_view text, float size, bool rich = true, std::vector<std::string>* links = nullptr);
