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

// The current page takes two steps.
float DiscreteScrollbar::Step() const { return std::min(44.f, Rect().Width() / float(Pages() + 1)); }

void DiscreteScrollbar::OnPointerClick(const PointerEvent& event) {
  const auto at = ScreenToLocal(Rect(), event.at);
  if (!at || Pages() == 0) return;
  const float fromFirst = at->x - Rect().Rect().Center().x + Step() * float(Pages() + 1) / 2;
  const int step = int(std::floor(fromFirst / Step())), page = std::clamp(step > CurrentPage() ? step - 1 : step, 0, Pages() - 1);
  if (OnPageTapped) OnPageTapped(page);
  else if (List) List->SmoothScrollTo(page, 0.3f);
}

void DiscreteScrollbar::Draw(Painter& painter) const {
  const float step = Step(), size = std::min(16.f, step * .6f);
  const int current = CurrentPage();
  Vec2 at = Rect().Rect().Center() - Vec2(step * float(Pages() + 1) - (step - size), size) / 2;
  for (int page = 0; page < Pages(); ++page) {
    const float width = page == current ? size + step : size;
    painter.DrawBox({at.x, at.y, width, size}, {page == current ? CurrentColor : Color, Pill});
    at.x += width + step - size;
  }
}
