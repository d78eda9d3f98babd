#pragma once
#include "engine/ui/LayoutGroup.h"

// A row or a column.
class LinearLayoutGroup : public LayoutGroup {
 public:
  float Spacing = 0;
  // Controlled children get the size they want; without a wish they keep the size they have.
  bool ControlWidth = true, ControlHeight = true;
  bool ExpandWidth = false, ExpandHeight = false;  // shares out the room that is left
  struct Fields : JoinedFields<LayoutGroup::Fields,
                               FieldList<&LinearLayoutGroup::Spacing, &LinearLayoutGroup::ControlWidth, &LinearLayoutGroup::ControlHeight,
                                         &LinearLayoutGroup::ExpandWidth, &LinearLayoutGroup::ExpandHeight>> {};

  void NoteSettings(LayoutNotes& notes) const override { notes.Add(*this); }

 protected:
  virtual Axis Direction() const = 0;
  SizeWish ContentSize(Axis axis) const override;
  std::vector<Place> PlacesOf(Axis axis) const override;

 private:
  bool Controls(Axis axis) const { return axis == Axis::Horizontal ? ControlWidth : ControlHeight; }
  bool Expands(Axis axis) const { return axis == Axis::Horizontal ? ExpandWidth : ExpandHeight; }
  SizeWish WishOf(const RectTransform& child, Axis axis) const;
  std::vector<Place> InARow(Axis axis) const;
  std::vector<Place> SideBySide(Axis axis) const;
};

class HorizontalLayoutGroup : public LinearLayoutGroup {
  Axis Direction() const override { return Axis::Horizontal; }
};

class VerticalLayoutGroup : public LinearLayoutGroup {
  Axis Direction() const override { return Axis::Vertical; }
};
