#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/TransitionEffect.h"
#include "engine/ui/UiParticles.h"
#include "rewards/RewardData.h"
#include "shell/SceneManager.h"
#include "ui/BaseView.h"
#include "ui/HighlightMask.h"

// How a tutorial step holds the player to one widget.
struct MaskParam {
  bool withMask = false;                // darkens everything else and catches all taps
  bool isUILayerOverlay = false;        // where the widget's screen lies
  std::function<void()> highlightCallback, bgCallback;  // a tap on the widget, and one beside it
  bool forDrag = false;                 // the widget itself takes the input, in place of the two actions
};

// Plays what happens to whole screens: how they open and close, the curtain between them, the frame around what a
// tutorial speaks of, and rewards that fly to where they are counted.
class UIEffectManager : public SceneManager<UIEffectManager> {
 public:
  // From its layout
  Ref<Animator> ButtonOpenCloseAnimator;
  std::string buttonFadeIn = "Button Open", buttonFadeOut = "Button Close";
  Ref<RectTransform> HightlightObject;                          // the frame
  Ref<::HighlightMask> HighlightMask, HighlightMaskForDrag;
  Ref<TransitionEffect> UITransition;
  Ref<UiParticles> ParticleFly;
  struct Fields : FieldList<&UIEffectManager::ButtonOpenCloseAnimator, &UIEffectManager::buttonFadeIn, &UIEffectManager::buttonFadeOut,
                            &UIEffectManager::HightlightObject, &UIEffectManager::HighlightMask, &UIEffectManager::HighlightMaskForDrag,
                            &UIEffectManager::UITransition, &UIEffectManager::ParticleFly> {};

  std::vector<Ref<CanvasGroup>> RootCanvasGroup;  // over what a lesson may lock: one for each layer below the popups

  // Screens
  void OpenPanelTweenEffect(PanelTweenEffect effect, BaseView& view);
  void ClosePanelTweenEffect(PanelTweenEffect effect, BaseView& view, std::function<void()> onTweenFinished);

  // Draws a curtain, runs the action behind it and opens the curtain again, or waits with that for HideUITransition().
  // The head-up display's room can be left free.
  void Transition(bool hideTop, bool hideButton, std::function<void()> callBack, bool autoHide);
  void HideUITransition();

  // Buttons
  void PlayFadeIn(Object& btn) { Play(btn, buttonFadeIn); }
  void PlayFadeOut(Object& btn) { Play(btn, buttonFadeOut); }

  // Tutorials. One highlight shows at a time; the others come back when it ends. A mask or a lock whose target can't be reached any
  // more is given up after a moment, and popups react all the time.
  void Highlight(RectTransform& target, bool setAsFirstSibling, const MaskParam& maskParam = {});
  void DisableHighlight(RectTransform& target);
  void ShowHighlight(RectTransform& target, bool show) { show ? Highlight(target, false) : DisableHighlight(target); }
  void DisableHighlight();  // all frames, while a mask stays
  bool IsHightlightTarget(const Component& widget) const { return highlights_.contains(widget.Owner().Id()); }
  bool CanBeReached(const RectTransform& target) const;  // by a finger, once the popups are closed
  // Nothing but the target reacts, until it is over or the target is gone.
  void ForceClick(RectTransform& target, bool goDark);
  void StopForceClick(RectTransform& target);

  // One picture for each piece, up to 300. The action runs when the last one has arrived.
  void FlyToward(const RewardData& data, RectTransform& from, RectTransform& to, std::function<void()> onFinish);

  void OnCreated() override;
  void OnFrame() override;

 private:
  void Play(Object& button, std::string_view state);
  void ShowMask(RectTransform& target, const MaskParam& maskParam);
  void HideMask();
  void HideOrReshowOtherHightlight(const RectTransform& exclusiveKey, bool show);
  void DestroyHightlight(const RectTransform& target);
  bool IsForced(const RectTransform& target) const;
  void UnlockRoots();
  Ref<RectTransform> OnlyTarget() const;

  std::map<int, Ref<Object>> highlights_;  // the frames, by their widgets' ids
  Ref<::HighlightMask> mask_;
  std::vector<Ref<RectTransform>> forcedClicks_;
  float outOfReach_ = 0;  // seconds, for the only target
  bool waitForHide_ = false;
};
