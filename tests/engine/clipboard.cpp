#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/input/Clipboard.h"

TEST(Clipboard, WorksWithAndWithoutAWindow) {
  Clipboard::SetText("one\ntwo");
  EXPECT_EQ(Clipboard::Text(), "one\ntwo");
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
  Clipboard::SetText("Caf\xC3\xA9");
  EXPECT_EQ(Clipboard::Text(), "Caf\xC3\xA9");
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
