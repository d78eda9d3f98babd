#pragma once
#include "engine/ui/Layout.h"

enum class FitMode { Unconstrained = 0, MinSize = 1, PreferredSize = 2 };

// Makes a widget as large as its content wants it.
class ContentSizeFitter : public LayoutController {
 public:
  FitMode HorizontalFit = FitMode::Unconstrained, VerticalFit = FitMode::Unconstrained;
  struct Fields : FieldList<&ContentSizeFitter::HorizontalFit, &ContentSizeFitter::VerticalFit> {};

  void Resize(Axis axis) override;
  void NoteSettings(LayoutNotes& notes) const override { notes.Add(*this); }
};
