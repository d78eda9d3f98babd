#include "contest/CheatPanel.h"

#include "contest/ContestView.h"
#include "core/extensions/StringExtensions.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Template.h"
#include "shell/GameManager.h"

static const Registered<CheatPanel> registered;

// A player's lobby has no such thing in it, hidden or not.
static const LobbyButtons joins([](ContestView& lobby) {
  if (GameManager::DebugMode) Templates::Find("CheatPanel")->CopyTo(lobby.Owner()).Get<CheatPanel>()->ServeLobby(lobby.ViewModel());
});

void CheatPanel::ServeLobby(ContestViewModel& lobby) {
  ActiveContestCheatBtn->Clicked.Connect(this, [this] { Toggle(); });
  ActiveContestCheatApplyBtn->Clicked.Connect(this, [this, &lobby] {
    Toggle();
    lobby.CheatApplyActiveContest(StringExtensions::IntParseFast(ActiveContestCheatInput->Value()));
  });
}
