#include "platform/Address.h"

#include <SDL.h>

#include <algorithm>

#include "base/Log.h"
#include "base/NameOf.h"

namespace {

bool IsHarmless(std::string_view address) {
  const std::string_view scheme = address.substr(0, address.find(':') + 1);
  const bool isKnown = std::ranges::any_of(std::initializer_list<std::string_view>{"http:", "https:", "mailto:"},
                                           [&](std::string_view known) { return names::EqualIgnoringCase(known, scheme); });
  return isKnown && std::ranges::none_of(address, [](unsigned char c) { return c <= ' ' || c == 127; });
}

}  // namespace

// The address goes to the opener as its one argument, never through a shell.
bool OpenAddress(const std::string& address) {
  if (IsHarmless(address) && SDL_OpenURL(address.c_str()) == 0) return true;
  LogWarning("This address can't be opened: " + address);
  return false;
}
