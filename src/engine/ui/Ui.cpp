#include "engine/ui/Ui.h"

#include <algorithm>
#include <ranges>

#include "engine/graphics/Camera.h"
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

// Compared by the first three: overlays lie in front, then come sorting order and place in the tree.
template <class Layer>
struct Placed {
  bool isOverlay;
  float order;
  std::vector<int> path;
  Layer layer;
  friend bool operator<(const Placed& a, const Placed& b) {
    return std::tie(a.isOverlay, a.order, a.path) < std::tie(b.isOverlay, b.order, b.path);
  }
};

template <class Layer>
std::vector<Layer> Sorted(std::vector<Placed<Layer>> placed) {
  std::sort(placed.begin(), placed.end());
  std::vector<Layer> sorted;
  for (const auto& one : placed) sorted.push_back(one.layer);
  return sorted;
}

template <class Layer>
Placed<Layer> PlaceOf(const Canvas& canvas) {
  return {canvas.RenderMode == RenderMode::ScreenSpaceOverlay, float(canvas.SortingOrder), PathOf(canvas.Owner()), &canvas};
}

}  // namespace

Ui::Ui(Engine& engine) : screen_(Screen::Size()), onLayout_(engine.LayoutPhase.Connect([this, &engine] { LayOut(engine.Scene()); })) {}

std::vector<const Canvas*> Ui::CanvasesOf(const Camera* camera) const {
  std::vector<Placed<const Canvas*>> roots;
  for (const Canvas* canvas : canvases_)
    if (canvas->IsRoot() && canvas->SeenBy().Get() == camera) roots.push_back(PlaceOf<const Canvas*>(*canvas));
  return Sorted(std::move(roots));
}

std::vector<Ui::Layer> Ui::Layers() const {
  std::vector<Placed<Layer>> layers;
  for (const Canvas* canvas : CanvasesOf(nullptr)) layers.push_back(PlaceOf<Layer>(*canvas));
  for (const Camera* camera : cameras_) layers.push_back({false, camera->Depth, PathOf(camera->Owner()), camera});
  return Sorted(std::move(layers));
}

std::vector<const Canvas*> Ui::SheetsOf(const Canvas& root) const {
  std::vector<Placed<const Canvas*>> sheets{{false, 0, PathOf(root.Owner()), &root}};
  for (const Canvas* canvas : canvases_)
    if (canvas != &root && canvas->OverrideSorting && canvas->Owner().IsBelow(root.Owner()))
      sheets.push_back({false, float(canvas->SortingOrder), PathOf(canvas->Owner()), canvas});
  return Sorted(std::move(sheets));
}

void Ui::Draw(Painter& painter) const {
  for (const Layer& layer : Layers()) std::visit([&](const auto* one) { one->Draw(painter); }, layer);
}

Ref<Graphic> Ui::GraphicAt(Vec2 screen) const {
  for (const Layer& layer : Layers() | std::views::reverse)
    if (auto found = std::visit([&](const auto* one) { return one->GraphicAt(screen); }, layer)) return found;
  return {};
}

void Ui::LayOut(const Object& scene) {
  if (std::exchange(screen_, Screen::Size()) != Screen::Size())
    for (Canvas* canvas : canvases_) canvas->Fit();
  layout_.Run(scene);
}
