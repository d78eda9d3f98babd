#include "engine/ui/lists/DiscreteScrollbar.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Painter.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"

void DiscreteScrollbar::OnCreated() {
  if (!List) List = Owner().GetInParents<ListAdapter>();
}

int DiscreteScrollbar::CurrentPage() const { return List ? List->NearestItem() : 0; }

float DiscreteScrollbar::Step() const { return std::min(44.f, Rect().Width() / float(std::max(1, Pages()))); }

void DiscreteScrollbar::OnPointerClick(const PointerEvent& event) {
  const auto at = ScreenToLocal(Rect(), event.at);
  if (!at || Pages() == 0) return;
  const float fromFirst = at->x - Rect().Rect().Center().x + Step() * float(Pages()) / 2;
  const int page = std::clamp(int(std::floor(fromFirst / Step())), 0, Pages() - 1);
  if (OnPageTapped) OnPageTapped(page);
  else if (List) List->SmoothScrollTo(page, 0.3f);
}

void DiscreteScrollbar::Draw(Painter& painter) const {
  constexpr float size = 16;
  const int current = CurrentPage();
  const Vec2 middle = Rect().Rect().Center();
  for (int page = 0; page < Pages(); ++page) {
    const float x = middle.x + (float(page) - float(Pages() - 1) / 2) * Step();
    painter.DrawBox({x - size / 2, middle.y - size / 2, size, size}, {page == current ? CurrentColor : Color, Pill});
  }
}
