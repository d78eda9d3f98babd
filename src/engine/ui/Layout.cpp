#include "engine/ui/Layout.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Screen.h"
#include "engine/ui/SizeSource.h"
#include "engine/ui/WidgetParts.h"

namespace {

// What has a size of its own accord. Groups have theirs from what lies below them.
void NoteWish(const SizeSource& source, const Component& component, LayoutNotes& notes) {
  if (!component.IsEnabled() || dynamic_cast<const LayoutController*>(&component)) return;
  for (Axis axis : {Axis::Horizontal, Axis::Vertical}) notes.Add(source.Wish(axis));
}

void NoteElement(const LayoutElement& element, LayoutNotes& notes) {
  notes.Add(element.IsEnabled());
  notes.Add(element);
}

// Not the position: a widget that moves leaves all others where they are.
void NoteRect(const RectTransform& rect, LayoutNotes& notes) {
  for (Vec2 value : {rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.SizeDelta}) notes.Add(value);
}

LayoutController* FirstOf(const Object& object) {
  const RectTransform* rect = object.FindUiRect();
  if (!rect) return nullptr;
  const auto& all = rect->Parts().Controllers;
  const auto first = std::ranges::find_if(all, [](const auto* one) { return one->IsEnabled(); });
  return first == all.end() ? nullptr : *first;
}

void Collect(const Object& object, bool inactiveToo, std::vector<LayoutController*>& parentsFirst) {
  if (!inactiveToo && !object.IsActive()) return;
  if (const RectTransform* rect = object.FindUiRect())
    std::ranges::copy_if(rect->Parts().Controllers, std::back_inserter(parentsFirst), [](const auto* one) { return one->IsEnabled(); });
  for (const auto& child : object.Children()) Collect(*child, inactiveToo, parentsFirst);
}

}  // namespace

void LayoutController::RebuildNow() { Layout::Rebuild(Owner()); }

void LayoutController::TakeDown(const Object& object, LayoutNotes& notes) {
  notes.Add(object.Id());
  if (const RectTransform* rect = object.FindUiRect()) {
    NoteRect(*rect, notes);
    const WidgetParts& parts = rect->Parts();
    if (parts.Element) NoteElement(*parts.Element, notes);
    for (const LayoutController* one : parts.Controllers) {
      notes.Add(one->round_);
      notes.Add(one->IsEnabled());
      one->NoteSettings(notes);
    }
    for (const auto& [source, component] : parts.Sources) NoteWish(*source, *component, notes);
  }
  for (const auto& child : object.Children())
    if (child->ActiveSelf()) TakeDown(*child, notes);
  notes.Add(0);  // no object's number: its children end here
}

void Layout::Run(const Object& top) {
  if (!top.IsActive()) return;
  if (LayoutController* topmost = FirstOf(top)) return RunPart(top, *topmost);
  for (const auto& child : top.Children()) Run(*child);
}

void Layout::TakeDown(const Object& top, LayoutNotes& notes) {
  notes.Clear();
  notes.Add(Screen::SafeArea());
  notes.Add(top.FindUiRect()->Size());
  LayoutController::TakeDown(top, notes);
}

// All that one topmost rule reaches, until a run leaves everything as it was: each may change what the next one sees.
void Layout::RunPart(const Object& top, LayoutController& topmost) {
  TakeDown(top, before_);
  if (before_ == topmost.settled_) return;
  controllers_.clear();
  Collect(top, false, controllers_);
  for (LayoutController* one : controllers_) one->settled_.Clear();
  Run(controllers_);
  TakeDown(top, after_);
  if (after_ == before_) topmost.settled_ = after_;
}

void Layout::Rebuild(const Object& top) {
  Controllers below;
  Collect(top, true, below);
  for (LayoutController* one : below) one->Restart();
  Run(below);
}

// Sizes grow from the children up; places are given from the parents down.
void Layout::Run(const Controllers& parentsFirst) {
  for (Axis axis : {Axis::Horizontal, Axis::Vertical}) {
    for (auto one = parentsFirst.rbegin(); one != parentsFirst.rend(); ++one) (*one)->Resize(axis);
    pass_ = ++lastPass_;
    for (LayoutController* one : parentsFirst) one->Arrange(axis);
    pass_ = 0;
  }
}
