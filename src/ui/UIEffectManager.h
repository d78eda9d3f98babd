#pragma once
#include "shell/SceneManager.h"
#include "ui/BaseView.h"

// Plays what happens to whole screens: how they open and close.
class UIEffectManager : public SceneManager<UIEffectManager> {
 public:
  void OpenPanelTweenEffect(PanelTweenEffect effect, BaseView& view);
  void ClosePanelTweenEffect(PanelTweenEffect effect, BaseView& view, std::function<void()> onTweenFinished);

  void OnCreated() override { BecomeInstance(); }
};
