#pragma once
#include "engine/ui/Layout.h"

// A rectangle that keeps clear of notches and round corners: its anchors are those of the screen's safe area.
class SafeArea : public LayoutController {
 public:
  void OnCreated() override { Resize(Axis::Horizontal); }
  void Resize(Axis) override;
  void NoteSettings(LayoutNotes&) const override {}  // the screen's are noted for all
};
