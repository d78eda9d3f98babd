#pragma once
#include "engine/ui/LayoutGroup.h"

// Children of different widths, set into lines like words: chips, tags.
class PackedGridLayoutGroup : public LayoutGroup {
 public:
  float ForcedSpacing = 0;         // between neighbours and between lines
  bool BiggerChildrenFirst = false;
  bool ControlWidth = true, ControlHeight = true;
  struct Fields : JoinedFields<LayoutGroup::Fields,
                               FieldList<&PackedGridLayoutGroup::ForcedSpacing, &PackedGridLayoutGroup::BiggerChildrenFirst,
                                         &PackedGridLayoutGroup::ControlWidth, &PackedGridLayoutGroup::ControlHeight>> {};

  void NoteSettings(LayoutNotes& notes) const override { notes.Add(*this); }

 protected:
  SizeWish ContentSize(Axis axis) const override;
  std::vector<Place> PlacesOf(Axis axis) const override;

 private:
  struct Line;
  std::vector<Line> Lines() const;
};
