#include "ui/FadeMark.h"

#include "engine/ui/Toggle.h"
#include "ui/UIEffectManager.h"

void FadeMark(const Toggle& tab) {
  for (const auto& mark : tab.ShownWhenOn) {
    if (!mark || !mark->IsBelow(tab.Owner())) continue;  // the page that belongs to it
    mark->SetActive(true);
    tab.IsOn() ? UIEffectManager::Instance()->PlayFadeIn(*mark) : UIEffectManager::Instance()->PlayFadeOut(*mark);
  }
}
