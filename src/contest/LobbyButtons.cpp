#include "contest/LobbyButtons.h"

#include "base/Log.h"

// A feature that fails doesn't cost the others their place.
void LobbyButtons::AddTo(ContestView& lobby) {
  for (const auto add : All()) Safely("a button of the lobby", [&] { add(lobby); });
}
