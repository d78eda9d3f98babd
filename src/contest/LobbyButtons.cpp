#include "contest/LobbyButtons.h"

#include "base/Log.h"
#include "contest/ContestView.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "startup/Entrance.h"
#include "ui/UIViewController.h"

static void OpenWhenFree(ContestView& lobby, std::function<void()> open) {
  constexpr int FramesBetweenLooks = 10;
  GameManager::Instance()->DelayFrame(FramesBetweenLooks, Weakly(&lobby, [&lobby, open = std::move(open)] {
    const UIViewController& screens = UIViewController::Instance();
    if (screens.GetView<IStage>() || screens.GetView<IPopupView>()) OpenWhenFree(lobby, open);
    else open();
  }));
}

// A feature that fails doesn't cost the others their place.
void LobbyButtons::AddTo(ContestView& lobby) {
  for (const auto add : All()) Safely("a button of the lobby", [&] { add(lobby); });
}

void LobbyButtons::ShowOnceADay(ContestView& lobby, const std::string& uid, std::function<void()> open) {
  const auto player = Service<UserDataService>().Get();
  if (!player->CanShowDailyOncePopup(uid)) return;
  player->MarkDailyOncePopup(uid);
  OpenWhenFree(lobby, std::move(open));
}
