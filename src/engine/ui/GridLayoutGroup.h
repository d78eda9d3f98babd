#pragma once
#include "engine/ui/LayoutGroup.h"

// Equal cells in rows, from the upper left.
class GridLayoutGroup : public LayoutGroup {
 public:
  Vec2 CellSize{100, 100}, Spacing;
  int Columns = 0;  // 0: as many as fit
  struct Fields : JoinedFields<LayoutGroup::Fields, FieldList<&GridLayoutGroup::CellSize, &GridLayoutGroup::Spacing,
                                                              &GridLayoutGroup::Columns>> {};

  int ColumnCount() const;  // in use

  void NoteSettings(LayoutNotes& notes) const override { notes.Add(*this); }

 protected:
  SizeWish ContentSize(Axis axis) const override;
  std::vector<Place> PlacesOf(Axis axis) const override;
};
