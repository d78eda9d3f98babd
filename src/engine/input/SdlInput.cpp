#include "engine/input/SdlInput.h"

#include <SDL_events.h>

#include "engine/input/Clipboard.h"
#include "engine/input/Input.h"
#include "engine/ui/Screen.h"

namespace {

// The window counts from the top, the screen from the bottom.
Vec2 ToScreen(float x, float y, Vec2 windowSize) { return Vec2{x / windowSize.x, 1 - y / windowSize.y} * Screen::Size(); }

Key KeyOf(SDL_Keycode code) {
  switch (code) {
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_KP_ENTER: return Key::Enter;
    default: return Key(code);  // letters and digits have the same numbers
  }
}

bool IsPaste(const SDL_Keysym& key) { return key.sym == SDLK_v && (key.mod & KMOD_CTRL); }

}  // namespace

void FeedEvent(const SDL_Event& event, Vec2 windowSize, Input& input) {
  const auto mouse = [&](int x, int y) { return ToScreen(float(x), float(y), windowSize); };
  const auto finger = [&] { return ToScreen(event.tfinger.x, event.tfinger.y, {1, 1}); };
  const auto isLeft = [&] { return event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT; };
  switch (event.type) {
    case SDL_MOUSEBUTTONDOWN: if (isLeft()) input.Press(mouse(event.button.x, event.button.y)); break;
    case SDL_MOUSEBUTTONUP: if (isLeft()) input.Release(mouse(event.button.x, event.button.y)); break;
    case SDL_MOUSEMOTION: if (event.motion.which != SDL_TOUCH_MOUSEID) input.Move(mouse(event.motion.x, event.motion.y)); break;
    case SDL_MOUSEWHEEL:
      input.Turn({event.wheel.preciseX, event.wheel.preciseY}, mouse(event.wheel.mouseX, event.wheel.mouseY));
      break;
    case SDL_FINGERDOWN: input.Press(finger(), int(event.tfinger.fingerId)); break;
    case SDL_FINGERMOTION: input.Move(finger(), int(event.tfinger.fingerId)); break;
    case SDL_FINGERUP: input.Release(finger(), int(event.tfinger.fingerId)); break;
    case SDL_KEYDOWN:
      if (IsPaste(event.key.keysym) && input.IsWriting()) input.Type(Clipboard::Text());
      input.KeyDown(KeyOf(event.key.keysym.sym));
      break;
    case SDL_KEYUP: input.KeyUp(KeyOf(event.key.keysym.sym)); break;
    case SDL_TEXTINPUT: input.Type(event.text.text); break;
    default: break;
  }
}
