#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/loop/Engine.h"
#include "engine/ui/Ui.h"

namespace {

int DepthOf(const Component& component) {
  int depth = 0;
  for (const Object* at = &component.Owner(); at; at = at->Parent()) ++depth;
  return depth;
}

}  // namespace

// Sizes grow from the children up; places are given from the parents down.
void Layout::Run(const std::vector<LayoutController*>& parentsFirst) {
  for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
    for (auto one = parentsFirst.rbegin(); one != parentsFirst.rend(); ++one) (*one)->Resize(axis);
    pass_ = ++lastPass_;
    for (LayoutController* one : parentsFirst) one->Arrange(axis);
    pass_ = 0;
  }
}

void LayoutController::OnEnabled() { Engine::Instance().Ui().Layout().controllers_.push_back(this); }
void LayoutController::OnDisabled() { std::erase(Engine::Instance().Ui().Layout().controllers_, this); }
void LayoutController::RebuildNow() { Layout::Rebuild(Owner()); }

void Layout::Run() {
  std::vector<std::pair<int, LayoutController*>> byDepth;
  for (LayoutController* one : controllers_) byDepth.emplace_back(DepthOf(*one), one);
  std::stable_sort(byDepth.begin(), byDepth.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  for (std::size_t i = 0; i < byDepth.size(); ++i) controllers_[i] = byDepth[i].second;
  Run(controllers_);
}

void Layout::Rebuild(const Object& top) {
  std::vector<LayoutController*> below;
  for (const auto& one : top.GetAllInChildren<LayoutController>())
    if (one->IsEnabled()) below.push_back(one.Get());
  Run(below);
}
