#include "ui/UIEffectManager.h"

#include <algorithm>

#include "core/extensions/RectTransformExtensions.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/ParticleAttractor.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"
#include "rewards/RewardManager.h"
#include "shell/GameManager.h"
#include "ui/UIViewController.h"

static const Registered<UIEffectManager> registered;

namespace {

constexpr float SlideSeconds = 0.5f, PopSeconds = 0.3f;
constexpr float LongestWait = 5;  // behind a curtain
constexpr float SecondsToArrive = 1;  // for what a tutorial speaks of, and its screen
constexpr Vec2 Above{0, 800};

Tween Slide(RectTransform& panel, Vec2 to) {
  return Tween::To(&panel, [&] { return panel.AnchoredPosition; }, [&](Vec2 at) { panel.AnchoredPosition = at; }, to, SlideSeconds);
}
Tween MovePivot(RectTransform& panel, float Vec2::*axis, float to) {
  return Tween::To(&panel, [&, axis] { return panel.Pivot.*axis; }, [&, axis](float at) { panel.Pivot.*axis = at; }, to, SlideSeconds);
}
Tween Scale(RectTransform& panel, Vec3 to) {
  Object& object = panel.Owner();
  return Tween::To(&panel, [&] { return object.LocalScale(); }, [&](Vec3 scale) { object.SetLocalScale(scale); }, to, PopSeconds);
}

// While its buttons move, a finger would come down on another one than it was meant for.
void TakeTapsAfter(Tween opening, RectTransform& panel) {
  CanvasGroup& group = panel.Owner().GetOrAdd<CanvasGroup>();
  group.Interactable = false;
  opening.OnComplete([&group] { group.Interactable = true; });  // it ends silently with the panel
}

// A button that has faded out is still there, but can't be touched.
void Fade(Object& button, float alpha) {
  CanvasGroup& group = button.GetOrAdd<CanvasGroup>();
  group.Alpha = alpha;
  group.BlocksPointer = alpha > 0;
}

std::shared_ptr<const AnimatorController> ButtonStates(const std::string& in, const std::string& out) {
  constexpr float seconds = 0.25f;
  const AnimatorController::State fadeIn{in, seconds, false, [](Object& button, float part) { Fade(button, part); }};
  const AnimatorController::State fadeOut{out, seconds, false, [](Object& button, float part) { Fade(button, 1 - part); }};
  return std::make_shared<AnimatorController>(AnimatorController{{fadeIn, fadeOut}});
}

}  // namespace

void UIEffectManager::OnCreated() {
  if (!BecomeInstance()) return;
  ButtonOpenCloseAnimator->Controller = ButtonStates(buttonFadeIn, buttonFadeOut);
  for (int layer = 0; layer < int(UILayer::Top); ++layer)
    RootCanvasGroup.push_back(&UIViewController::Instance().GetLayer(UILayer(layer)).GetOrAdd<CanvasGroup>());
}

// Screens

void UIEffectManager::OpenPanelTweenEffect(PanelTweenEffect effect, BaseView& view) {
  RectTransform& panel = *view.TweenTarget;
  switch (effect) {
    case PanelTweenEffect::UpDown:
      panel.AnchoredPosition = Above;
      TakeTapsAfter(Slide(panel, {}), panel);
      break;
    case PanelTweenEffect::LeftRight:
      panel.Pivot = {2, 0.5f};
      TakeTapsAfter(MovePivot(panel, &Vec2::x, 0.5f), panel);
      break;
    case PanelTweenEffect::Pop:
      panel.Owner().SetLocalScale({0, 0, 0});
      TakeTapsAfter(Scale(panel, {1, 1, 1}).SetEase(Ease::InOutCirc), panel);
      break;
    case PanelTweenEffect::None: break;
  }
}

void UIEffectManager::ClosePanelTweenEffect(PanelTweenEffect effect, BaseView& view, std::function<void()> onTweenFinished) {
  RectTransform& panel = *view.TweenTarget;
  switch (effect) {
    case PanelTweenEffect::UpDown: Slide(panel, Above).OnComplete(std::move(onTweenFinished)); break;
    case PanelTweenEffect::LeftRight: MovePivot(panel, &Vec2::y, 2).OnComplete(std::move(onTweenFinished)); break;
    case PanelTweenEffect::Pop: Scale(panel, {0, 0, 0}).OnComplete(std::move(onTweenFinished)); break;
    case PanelTweenEffect::None: break;
  }
}

void UIEffectManager::Transition(bool hideTop, bool hideButton, std::function<void()> callBack, bool autoHide) {
  const UIViewController& screens = UIViewController::Instance();
  const Ref<RectTransform> curtain = &UITransition->Rect();
  RectTransformExtensions::Top(curtain, hideTop ? -screens.TopOffset : 0);
  RectTransformExtensions::Bottom(curtain, hideButton ? screens.BottomOffset : 0);
  const float duration = UITransition->Duration;
  UITransition->Show();
  waitForHide_ = !autoHide;
  GameManager::Instance()->Delay(duration + 0.05f, Weakly(this, [this, duration, autoHide, callBack = std::move(callBack)] {
    Safely("the action behind a transition", callBack);  // whatever it does, the curtain must open
    UITransition->Duration = duration;
    if (autoHide) GameManager::Instance()->DelayFrame(5, Weakly(this, [this] { UITransition->Hide(); }));
    else GameManager::Instance()->Delay(LongestWait, Weakly(this, [this] { HideUITransition(); }));  // whoever was to do it may be gone
  }));
}

void UIEffectManager::HideUITransition() {
  if (std::exchange(waitForHide_, false)) UITransition->Hide();
}

// Buttons

void UIEffectManager::Play(Object& button, std::string_view state) {
  Animator& animator = button.GetOrAdd<Animator>();
  animator.Controller = ButtonOpenCloseAnimator->Controller;
  animator.Play(state);
}

// Tutorials

void UIEffectManager::ForceClick(RectTransform& target, bool goDark) {
  if (!IsForced(target)) forcedClicks_.push_back(&target);
  for (const auto& root : RootCanvasGroup) {
    if (goDark) root->Alpha = 0.05f;
    root->Interactable = false;
    root->BlocksPointer = true;
  }
  CanvasGroup& group = target.Owner().GetOrAdd<CanvasGroup>();
  group.SetEnabled(true);
  group.Interactable = group.BlocksPointer = group.IgnoreParentGroups = true;
}

void UIEffectManager::StopForceClick(RectTransform& target) {
  const auto group = target.Get<CanvasGroup>();
  if (!group) return;
  UnlockRoots();
  group->SetEnabled(false);
  std::erase_if(forcedClicks_, [&](const auto& one) { return one.Get() == &target; });
}

bool UIEffectManager::IsForced(const RectTransform& target) const {
  return std::ranges::find(forcedClicks_, &target, &Ref<RectTransform>::Get) != forcedClicks_.end();
}

void UIEffectManager::UnlockRoots() {
  for (const auto& root : RootCanvasGroup) {
    root->Alpha = 1;
    root->Interactable = root->BlocksPointer = true;
  }
}

// Nothing would react any more when the only target goes with its screen, slides away or lies behind another one.
void UIEffectManager::OnFrame() {
  if (std::erase_if(forcedClicks_, [](const auto& target) { return !target; }) > 0 && forcedClicks_.empty()) UnlockRoots();
  const auto target = OnlyTarget();
  outOfReach_ = !target || CanBeReached(*target) ? 0 : outOfReach_ + Engine::Instance().Time.delta;
  if (outOfReach_ < SecondsToArrive) return;
  if (IsForced(*target)) StopForceClick(*target);
  DisableHighlight(*target);
}

Ref<RectTransform> UIEffectManager::OnlyTarget() const {
  if (mask_) return mask_->Target;
  return forcedClicks_.empty() ? nullptr : forcedClicks_.back();
}

// Anywhere on it, by a finger. The mask passes taps on to its target, and a popup in front of it can be closed.
bool UIEffectManager::CanBeReached(const RectTransform& target) const {
  if (!target.Owner().IsActive()) return false;
  const Object& popups = UIViewController::Instance().GetLayer(UILayer::Top);
  const auto isFree = [&](Vec2 at) {
    const auto hit = Rect{0, 0, Screen::Size().x, Screen::Size().y}.Contains(at) ? Engine::Instance().Ui().GraphicAt(at) : Ref<Graphic>();
    return hit && (hit->Owner().IsBelow(target.Owner()) || hit->Owner().IsBelow(popups) || (mask_ && hit->Owner().IsBelow(mask_->Owner())));
  };
  const Rect place = target.WorldRect();
  for (const float x : {0.5f, 0.1f, 0.9f})
    for (const float y : {0.5f, 0.1f, 0.9f})
      if (isFree({place.x + place.width * x, place.y + place.height * y})) return true;
  return false;
}

void UIEffectManager::Highlight(RectTransform& target, bool setAsFirstSibling, const MaskParam& maskParam) {
  Ref<Object>& frame = highlights_[target.Owner().Id()];
  if (!frame) frame = &HightlightObject->Owner().CopyTo(target.Owner());
  if (setAsFirstSibling) frame->MoveToFirst();
  if (maskParam.withMask) ShowMask(target, maskParam);
  const auto show = [this, frame, withMask = maskParam.withMask] {
    if (!frame) return;
    frame->SetActive(true);
    frame->UiRect().Pivot = {0.5f, 0.5f};
    frame->UiRect().Stretch();
    if (withMask && mask_) mask_->Owner().SetActive(true);
  };
  GameManager::Instance()->DelayFrame(2, Weakly(this, show));  // then the layout has settled
  HideOrReshowOtherHightlight(target, false);
}

// There is one mask at a time: a second takes the place of the first, with all that it had locked.
void UIEffectManager::ShowMask(RectTransform& target, const MaskParam& maskParam) {
  if (mask_) HideMask();
  const auto& pattern = maskParam.forDrag ? HighlightMaskForDrag : HighlightMask;
  mask_ = pattern->Owner().CopyTo(UIViewController::Instance().GetLayer(UILayer::Overlay)).Get<::HighlightMask>();
  if (maskParam.forDrag) ForceClick(target, false);
  else mask_->SetButtonCallback(maskParam.highlightCallback, maskParam.bgCallback);
  mask_->Target = &target;
}

void UIEffectManager::HideMask() {
  if (const auto target = mask_->Target; target && IsForced(*target)) StopForceClick(*target);
  mask_->Owner().Destroy();
}

void UIEffectManager::HideOrReshowOtherHightlight(const RectTransform& exclusiveKey, bool show) {
  for (const auto& [id, frame] : highlights_)
    if (frame && id != exclusiveKey.Owner().Id()) frame->SetActive(show);
}

void UIEffectManager::DestroyHightlight(const RectTransform& target) {
  const auto found = highlights_.extract(target.Owner().Id());
  if (found && found.mapped()) found.mapped()->Destroy();
}

void UIEffectManager::DisableHighlight() {
  for (const auto& [id, frame] : std::exchange(highlights_, {}))
    if (frame) frame->Destroy();
}

void UIEffectManager::DisableHighlight(RectTransform& target) {
  if (mask_ && IsForced(target)) StopForceClick(target);
  if (mask_ && mask_->Target.Get() == &target) HideMask();
  DestroyHightlight(target);
  HideOrReshowOtherHightlight(target, true);
}

// Flights

void UIEffectManager::FlyToward(const RewardData& data, RectTransform& from, RectTransform& to, std::function<void()> onFinish) {
  constexpr int most = 300;
  const int count = std::min(data.Amount, most);
  if (count <= 0) return onFinish ? onFinish() : void();
  // Not on the screen where they start: they arrive even if it closes.
  Object& flight = ParticleFly->Owner().CopyTo(UIViewController::Instance().GetLayer(UILayer::ScreenVFX));
  const Vec2 start = from.WorldRect().Center();
  flight.SetPosition({start.x, start.y, 0});
  UiParticles& emitter = *flight.Get<UiParticles>();
  emitter.Bursts = {data.Amount < most ? UiParticles::Burst{0, 1, count, 0.1f} : UiParticles::Burst{0, most}};
  emitter.Sprites = {RewardManager::GetThumbnailSprite(data.RewardType, data.ContentId)};
  const auto attractor = flight.GetInChildren<ParticleAttractor>();
  attractor->Owner().SetPosition(to.Owner().Position());
  attractor->Attracted.Connect(this, [&flight, left = count, onFinish = std::move(onFinish)]() mutable {
    if (--left > 0) return;
    LogInfo("Finish");
    flight.Destroy();
    if (onFinish) onFinish();
  });
  flight.SetActive(true);
  emitter.Play();
}
