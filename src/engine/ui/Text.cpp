#include "engine/ui/Text.h"

#include "engine/graphics/Painter.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Theme.h"

void Text::SetStyle(const LabelStyle& style) {
  Style = style.text;
  Color = style.color;
}

void Text::SetStyle(std::string_view label) { SetStyle(Theme::Instance().Label(label)); }

bool Text::Known::Fits(const Text& text, Vec2 wanted) const {
  return box == wanted && value == text.Value && style == text.Style;
}

float Text::PreferredWidth() const { return Measure(line_, TextLayout::Endless).x; }
float Text::PreferredHeight() const { return Measure(paragraph_, Style.wraps ? Rect().Width() : TextLayout::Endless).y; }

Vec2 Text::Measure(Measured& last, float width) const {
  if (!Style.font) return {};
  if (!last.Fits(*this, {width, 0})) last = {{Value, Style, {width, 0}}, TextLayout::PreferredSize(Value, Style, width)};
  return last.size;
}

std::shared_ptr<const TextLayout> Text::Layout() const {
  const Vec2 box = Rect().Size();
  if (!set_.Fits(*this, box)) set_ = {{Value, Style, box}, TextLayout::Of(Value, Style, box)};
  return set_.layout;
}

void Text::Draw(Painter& painter) const {
  if (Value.empty() || !Style.font) return;
  const ::Rect rect = Rect().Rect();
  const Vec2 corner{rect.x, rect.y};
  if (UnderlayColor.a > 0) painter.DrawTextShadow(corner - Vec2{0, Style.size * 0.06f}, Layout(), UnderlayColor);
  painter.DrawText(corner, Layout(), Color);
}
