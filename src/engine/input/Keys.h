#pragma once

// Letters and digits are their own characters: Key('v'), Key('1').
enum class Key : int {
  Backspace = 8,
  Tab = 9,
  Enter = 13,
  Escape = 27,
  Space = ' ',
  Delete = 127,
  Left = 1 << 16,
  Right,
  Up,
  Down,
  Home,
  End,
};
