#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Furniture.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

void Slider::SetValue(float value) {
  const float before = Now;
  SetValueSilently(value);
  if (Now != before) Changed.Emit(Now);
}

void Slider::SetValueSilently(float value) {
  Now = std::clamp(WholeNumbers ? std::round(value) : value, MinValue, std::max(MinValue, MaxValue));
  ShowValue();
}

void Slider::SetMaxValue(float most) {
  MaxValue = most;
  SetValue(Now);
}

float Slider::NormalizedValue() const { return MaxValue > MinValue ? (Now - MinValue) / (MaxValue - MinValue) : 0; }

void Slider::ShowValue() {
  const float part = NormalizedValue();
  if (Filled) Along(Filled->AnchorMax, Direction) = part;
  if (Handle) Along(Handle->AnchorMin, Direction) = Along(Handle->AnchorMax, Direction) = part;
}

void Slider::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  Follow(event.at);
}

bool Slider::TakesDrag(Vec2 way) const {
  return IsInteractable() && std::abs(Along(way, Direction)) >= std::abs(Along(way, Other(Direction)));
}

void Slider::Follow(Vec2 screen) {
  const RectTransform& rect = Owner().UiRect();
  const auto at = ScreenToLocal(rect, screen);
  if (!at || !IsInteractable()) return;
  const ::Rect area = rect.Rect();
  const float length = Along(area.Size(), Direction);
  if (length > 0) SetNormalizedValue(std::clamp((Along(*at, Direction) - Along({area.x, area.y}, Direction)) / length, 0.f, 1.f));
}

void Slider::Furnish() {
  if (!Get<Graphic>()) Owner().Add<Image>();  // unseen: the track is thinner than a finger
  if (!Filled) {
    RectTransform& track = furniture::Box(Owner(), "Track", "track").Rect();
    Along(track.AnchorMin, Other(Direction)) = Along(track.AnchorMax, Other(Direction)) = 0.5f;
    Along(track.SizeDelta, Other(Direction)) = 20;
    Filled = &furniture::Box(track.Owner(), "Filled", "progress").Rect();
  }
  if (Handle) return;
  Handle = &furniture::Box(Owner(), "Handle", "round").Rect();
  Along(Handle->SizeDelta, Direction) = 56;
  ShowValue();
}
