#pragma once

constexpr bool IsControl(char letter) { return (letter >= 0 && letter < ' ') || letter == 127; }  // a line break, for one
