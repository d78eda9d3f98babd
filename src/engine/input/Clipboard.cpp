#include "engine/input/Clipboard.h"

#include <SDL.h>

#include <memory>

void Clipboard::SetText(const std::string& text) {
  own_ = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

std::string Clipboard::Text() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return own_;
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}
