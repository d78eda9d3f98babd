#pragma once
#include <string>

#include "engine/graphics/TextLayout.h"
#include "engine/ui/Graphic.h"

struct LabelStyle;

// Words on the screen. Font, size and colour come from one of the theme's labels, and may be changed afterwards.
class Text : public Graphic {
 public:
  Text() { RaycastTarget = false; }

  std::string Value;  // may hold marks: <b>, <color=#C7375F>
  TextStyle Style;    // a text without a font isn't drawn
  ::Color UnderlayColor{0, 0, 0, 0};  // of a shadow below the letters
  struct Fields : JoinedFields<Graphic::Fields, FieldList<&Text::Value, &Text::Style, &Text::UnderlayColor>> {};

  void SetText(std::string text) { Value = std::move(text); }
  void SetStyle(const LabelStyle& style);
  void SetStyle(std::string_view label);  // by its name in the theme

  float PreferredWidth() const;   // on one line
  float PreferredHeight() const;  // with the present width
  SizeWish Wish(Axis axis) const override { return {0, axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight()}; }

  std::shared_ptr<const TextLayout> Layout() const;  // as it is drawn, from the lower left corner of the rectangle
  void Draw(Painter& painter) const override;

 private:
  // What was measured or set last: most texts stay the same for many frames.
  struct Known {
    std::string value;
    TextStyle style;
    Vec2 box{-1, -1};
    bool Fits(const Text& text, Vec2 wanted) const;
  };
  struct Measured : Known {
    Vec2 size;
  };
  struct Set : Known {
    std::shared_ptr<const TextLayout> layout;
  };
  Vec2 Measure(Measured& last, float width) const;
  mutable Measured line_, paragraph_;
  mutable Set set_;
};
