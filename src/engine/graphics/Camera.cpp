#include "engine/graphics/Camera.h"

#include <algorithm>
#include <ranges>

#include "engine/graphics/Figures.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Screen.h"
#include "engine/ui/Ui.h"

namespace {

// Puts the middle of the screen into the middle of an area and lets it cover that.
Affine Covering(const Rect& area) {
  const Vec2 screen = Screen::Size();
  const float scale = std::max(area.width / screen.x, area.height / screen.y);
  return Affine::Move(area.Center() - screen * (scale / 2)) * Affine::Scale({scale, scale});
}

}  // namespace

Rect Camera::AreaOn(Vec2 screen) const {
  return Rect{View.x * screen.x, View.y * screen.y, View.width * screen.x, View.height * screen.y}.Intersection({0, 0, screen.x, screen.y});
}

Matrix4 Camera::Projection(float aspect) const {
  return Matrix4::Orthographic({-Size * aspect, -Size, 2 * Size * aspect, 2 * Size}, Near, Far);
}

Matrix4 Camera::WorldToView(float aspect) const { return Projection(aspect) * Owner().WorldToLocal(); }

bool Camera::Sees(const Object& object) const { return Layers >> object.Layer() & 1; }

void Camera::DrawOn(Vec2 screen, Painter& painter) const {
  const Rect area = AreaOn(screen);
  if (area.width <= 0 || area.height <= 0) return;
  const auto clipped = painter.Clipped(area);
  if (Background) painter.DrawBox(area, {.paint = *Background});
  {
    const auto placed = painter.Placed(Covering(area));
    for (const Canvas* canvas : Engine::Instance().Ui().CanvasesOf(this))
      if (Sees(canvas->Owner())) canvas->Draw(painter);
  }
  painter.DrawFigures(Engine::Instance().Figures().SeenBy(*this, area));
}

void Camera::Draw(Painter& painter) const { DrawOn(Screen::Size(), painter); }

Picture Camera::ToPicture(int width, int height) const {
  Painter painter;
  DrawOn({float(width), float(height)}, painter);
  return Render(painter, width, height, {float(width), float(height)});
}

Ref<Graphic> Camera::GraphicAt(Vec2 screen) const {
  const Rect area = AreaOn(Screen::Size());
  if (!area.Contains(screen)) return {};
  const Vec2 point = Covering(area).Inverse().Point(screen);
  for (const Canvas* canvas : Engine::Instance().Ui().CanvasesOf(this) | std::views::reverse)
    if (auto found = Sees(canvas->Owner()) ? canvas->GraphicAt(point) : nullptr) return found;
  return {};
}

void Camera::OnEnabled() { Engine::Instance().Ui().Add(*this); }
void Camera::OnDisabled() { Engine::Instance().Ui().Remove(*this); }
