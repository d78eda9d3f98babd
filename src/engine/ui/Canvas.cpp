#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/loop/Engine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Ui.h"
#include "engine/ui/WidgetParts.h"

namespace {

Affine PlaceOf(const Object& object) {
  const Vec2 at = object.LocalPosition().Flat(), scale = object.LocalScale().Flat();
  if (object.LocalRotation() == Quaternion()) return {{scale.x, 0}, {0, scale.y}, at};
  return Affine::Of(object.LocalMatrix());
}

GroupState StateIn(const GroupState& above, const CanvasGroup* group) {
  return group && group->IsEnabled() ? above.Within(*group) : above;
}

// Not what is drawn by a canvas of its own, or not at all.
template <class Visit>
void ForEachShown(const Object& parent, Visit visit) {
  for (const auto& child : parent.Children()) {
    const Canvas* canvas = child->FindUiRect() ? child->FindUiRect()->Parts().Canvas : nullptr;
    if (child->IsActive() && !(canvas && (canvas->OverrideSorting || !canvas->IsEnabled()))) visit(*child);
  }
}

void DrawWidget(const Object& object, const GroupState& above, Painter& painter);

void DrawChildren(const Object& object, const GroupState& state, Painter& painter) {
  ForEachShown(object, [&](const Object& child) { DrawWidget(child, state, painter); });
}

void DrawWidget(const Object& object, const GroupState& above, Painter& painter) {
  const auto placed = painter.Placed(PlaceOf(object));
  const RectTransform* rect = object.FindUiRect();
  if (!rect) return DrawChildren(object, above, painter);
  const WidgetParts& parts = rect->Parts();
  GroupState state = StateIn(above, parts.Group);
  if (parts.Selectable) state.alpha *= parts.Selectable->ShownOpacity();
  const float scale = parts.Selectable ? parts.Selectable->ShownScale() : 1;
  const auto pressed = painter.Placed(Affine::Scale({scale, scale}));
  if (parts.Graphic && parts.Graphic->IsEnabled()) {
    const auto faded = painter.Faded(state.alpha);
    parts.Graphic->Draw(painter);
  }
  if (!parts.Mask || !parts.Mask->IsEnabled()) return DrawChildren(object, state, painter);
  const auto clipped = painter.Clipped(parts.Mask->Window(rect->Rect()), parts.Mask->Radius);
  DrawChildren(object, state, painter);
}

// The point is in the coordinates of the object's parent. What is drawn last is touched first.
Graphic* Touched(const Object& object, const GroupState& above, Vec2 point) {
  const Affine place = PlaceOf(object);
  if (place.Determinant() == 0) return nullptr;
  const Vec2 here = place.Inverse().Point(point);
  const RectTransform* rect = object.FindUiRect();
  const WidgetParts none, &parts = rect ? rect->Parts() : none;
  if (parts.Mask && parts.Mask->IsEnabled() && !parts.Mask->Window(rect->Rect()).Contains(here)) return nullptr;
  const GroupState state = StateIn(above, parts.Group);
  Graphic* found = nullptr;
  ForEachShown(object, [&](const Object& child) {
    if (Graphic* touched = Touched(child, state, here)) found = touched;
  });
  if (found) return found;
  const bool catches = parts.Graphic && parts.Graphic->RaycastTarget && parts.Graphic->IsEnabled() && state.blocksPointer;
  return catches && rect->Rect().Contains(here) ? parts.Graphic : nullptr;
}

GroupState StateAbove(const Object& object) { return object.Parent() ? GroupState::Of(*object.Parent()) : GroupState(); }

Affine PlaceAbove(const Object& object) { return object.Parent() ? Affine::Of(object.Parent()->LocalToWorld()) : Affine(); }

}  // namespace

bool Canvas::IsRoot() const { return !Owner().Parent() || !Owner().Parent()->GetInParents<Canvas>(); }

Ref<Camera> Canvas::SeenBy() const {
  return RenderMode != ::RenderMode::ScreenSpaceOverlay && WorldCamera ? WorldCamera->Get<Camera>() : nullptr;
}

float Canvas::ScaleFactor() const {
  const Vec2 screen = Screen::Size();
  return std::min(screen.x / ReferenceSize.x, screen.y / ReferenceSize.y);
}

// One that is lifted belongs within another, even while its screen has no parent yet.
void Canvas::Fit() {
  if (RenderMode == ::RenderMode::WorldSpace || OverrideSorting || !IsRoot()) return;
  const float scale = ScaleFactor();
  RectTransform& rect = Owner().UiRect();
  rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0.5f, 0.5f};
  rect.SizeDelta = Screen::Size() / scale;
  Owner().SetLocalScale({scale, scale, scale});
  Owner().SetPosition(Screen::Size() / 2);
}

void Canvas::OnEnabled() { Engine::Instance().Ui().Add(*this); }
void Canvas::OnDisabled() { Engine::Instance().Ui().Remove(*this); }

void Canvas::Draw(Painter& painter) const {
  for (const Canvas* sheet : Engine::Instance().Ui().SheetsOf(*this)) {
    Object& top = sheet->Owner();
    const auto placed = painter.Placed(PlaceAbove(top));
    DrawWidget(top, StateAbove(top), painter);
  }
}

Ref<Graphic> Canvas::GraphicAt(Vec2 screen) const {
  const auto sheets = Engine::Instance().Ui().SheetsOf(*this);
  for (auto sheet = sheets.rbegin(); sheet != sheets.rend(); ++sheet) {
    Object& top = (*sheet)->Owner();
    if (Graphic* found = Touched(top, StateAbove(top), PlaceAbove(top).Inverse().Point(screen))) return found;
  }
  return {};
}

Ref<Canvas> Canvas::Of(const Object& widget) { return widget.GetInParents<Canvas>(); }

std::optional<Vec2> ScreenToLocal(const RectTransform& rect, Vec2 screen) {
  const Affine place = Affine::Of(rect.Owner().LocalToWorld());
  if (place.Determinant() == 0) return std::nullopt;
  return place.Inverse().Point(screen);
}
