#include "engine/ui/Ui.h"

#include <algorithm>

#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Screen.h"

namespace {

// Sibling numbers from the scene down: in this order objects are drawn.
std::vector<int> PathOf(const Object& object) {
  std::vector<int> path;
  for (const Object* at = &object; at; at = at->Parent()) path.insert(path.begin(), at->SiblingIndex());
  return path;
}

struct Placed {
  bool isOverlay;
  int order;
  std::vector<int> path;
  const Canvas* canvas;
  friend bool operator<(const Placed& a, const Placed& b) {
    return std::tie(a.isOverlay, a.order, a.path) < std::tie(b.isOverlay, b.order, b.path);
  }
};

std::vector<const Canvas*> Sorted(std::vector<Placed> placed) {
  std::sort(placed.begin(), placed.end());
  std::vector<const Canvas*> sorted;
  for (const Placed& one : placed) sorted.push_back(one.canvas);
  return sorted;
}

}  // namespace

Ui::Ui(Engine& engine) : screen_(Screen::Size()), onLayout_(engine.LayoutPhase.Connect([this] { LayOut(); })) {}

std::vector<const Canvas*> Ui::Canvases() const {
  std::vector<Placed> roots;
  for (const Canvas* canvas : canvases_)
    if (canvas->IsRoot())
      roots.push_back({canvas->RenderMode == RenderMode::ScreenSpaceOverlay, canvas->SortingOrder, PathOf(canvas->Owner()), canvas});
  return Sorted(std::move(roots));
}

std::vector<const Canvas*> Ui::SheetsOf(const Canvas& root) const {
  std::vector<Placed> sheets{{false, 0, PathOf(root.Owner()), &root}};
  for (const Canvas* canvas : canvases_)
    if (canvas != &root && canvas->OverrideSorting && canvas->Owner().IsBelow(root.Owner()))
      sheets.push_back({false, canvas->SortingOrder, PathOf(canvas->Owner()), canvas});
  return Sorted(std::move(sheets));
}

void Ui::Draw(Painter& painter) const {
  for (const Canvas* canvas : Canvases()) canvas->Draw(painter);
}

Ref<Graphic> Ui::GraphicAt(Vec2 screen) const {
  const auto canvases = Canvases();
  for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas)
    if (auto found = (*canvas)->GraphicAt(screen)) return found;
  return {};
}

void Ui::LayOut() {
  if (std::exchange(screen_, Screen::Size()) != Screen::Size())
    for (Canvas* canvas : canvases_) canvas->Fit();
  layout_.Run();
}
