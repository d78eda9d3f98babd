#include "player/screens/RetryOnTimeOut.h"

#include "player/screens/NetworkErrorPopup.h"
#include "shell/GameManager.h"
#include "ui/BaseViewModel.h"

void RetryOnTimeOut(BaseViewModel& screen, std::function<void()> retry, std::function<void()> cancel) {
  constexpr int Attempts = 6;
  screen.SetLoadingTimeOut(GameManager::Instance()->NetworkTimeOut, [=, &screen, timeOuts = 0]() mutable {
    screen.CloseLoadingIcon();
    GameManager::Instance()->ShowUnstableNetworkIcon();
    if (++timeOuts < Attempts) return retry();
    timeOuts = 0;
    const auto whileOpen = [&](const std::function<void()>& choice) { return Weakly(&screen, [choice] { if (choice) choice(); }); };
    NetworkErrorPopup::Show(whileOpen(retry), whileOpen(cancel));
  });
}
