#include "ui/UIEffectManager.h"

#include "engine/loop/Engine.h"

namespace {

constexpr float SlideSeconds = 0.5f, PopSeconds = 0.3f;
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

}  // namespace

void UIEffectManager::OpenPanelTweenEffect(PanelTweenEffect effect, BaseView& view) {
  RectTransform& panel = *view.TweenTarget;
  switch (effect) {
    case PanelTweenEffect::UpDown:
      panel.AnchoredPosition = Above;
      Slide(panel, {});
      break;
    case PanelTweenEffect::LeftRight:
      panel.Pivot = {2, 0.5f};
      MovePivot(panel, &Vec2::x, 0.5f);
      break;
    case PanelTweenEffect::Pop:
      panel.Owner().SetLocalScale({0, 0, 0});
      Scale(panel, {1, 1, 1}).SetEase(Ease::InOutCirc);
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
