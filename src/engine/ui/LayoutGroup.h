#pragma once
#include <vector>

#include "engine/graphics/TextLayout.h"
#include "engine/ui/Layout.h"
#include "engine/ui/SizeSource.h"

class RectTransform;

// Lays out its active children. Switched off, it leaves them where they are.
class LayoutGroup : public LayoutController, public SizeSource {
 public:
  Vec4 Padding;  // left, bottom, right, top
  TextAlign AlignX = TextAlign::Left;
  TextAnchor AlignY = TextAnchor::Top;
  struct Fields : FieldList<&LayoutGroup::Padding, &LayoutGroup::AlignX, &LayoutGroup::AlignY> {};

  SizeWish Wish(Axis axis) const final;
  float PreferredWidth() const { return Wish(Axis::Horizontal).preferred; }
  float PreferredHeight() const { return Wish(Axis::Vertical).preferred; }

  void Arrange(Axis axis) final;
  void OnEnabled() override;

 protected:
  // From the left or the top edge. A size below zero is left to the child.
  struct Place {
    RectTransform* child;
    float from, size;
    friend bool operator==(const Place&, const Place&) = default;
  };
  virtual SizeWish ContentSize(Axis axis) const = 0;  // with the padding
  virtual std::vector<Place> PlacesOf(Axis axis) const = 0;

  std::vector<RectTransform*> ActiveChildren() const;  // without those that ignore the layout
  float Room(Axis axis) const;                         // within the padding
  float PaddingBefore(Axis axis) const { return axis == Axis::Horizontal ? Padding.x : Padding.w; }
  float PaddingOf(Axis axis) const { return axis == Axis::Horizontal ? Padding.x + Padding.z : Padding.y + Padding.w; }
  float Alignment(Axis axis) const;                    // 0 at the left or the top, 1 at the other end

 private:
  std::vector<Place> placed_[2];
  mutable SizeWish wish_;
  mutable int wishedAt_ = 0;  // the pass of the layout in which that was found out
};
