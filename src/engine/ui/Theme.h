#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/data/Curve.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Styles.h"
#include "engine/graphics/TextLayout.h"

class JsonView;

struct LabelStyle {
  TextStyle text;
  Color color;
};

struct ButtonStyle {
  BoxStyle box;
  LabelStyle label;
  float height = 0;
  float opacityWhenOff = 0.45f;  // 1 for one that looks switched off by itself: paler, it couldn't be read
};

// The one look of the whole game: colours, lengths, fonts and styles by their names, from content/theme.json.
// Asking for a name that isn't there throws std::runtime_error.
class Theme {
 public:
  static const Theme& Instance();
  explicit Theme(std::string_view json);

  ::Color Color(std::string_view name) const;  // also "#RRGGBB" and "#RRGGBBAA"
  float Length(std::string_view name) const;
  std::shared_ptr<const ::Font> Font(std::string_view name) const;  // "title", "bold", "default"
  const FontSet& Fonts(std::string_view script) const;              // "latin", "chinese"
  const BoxStyle& Box(std::string_view name) const;
  const LabelStyle& Label(std::string_view name) const;
  const ButtonStyle& Button(std::string_view name) const;
  const ::Curve& Curve(std::string_view name) const;

  // The same as layouts write it: a style's name, or an object that may begin with another style ("like": "card").
  BoxStyle ReadBox(JsonView json) const;
  LabelStyle ReadLabel(JsonView json) const;
  ::Curve ReadCurve(JsonView json) const;  // keys are [time, value], with the tangents before and after it if it has any

 private:
  template <class Value> using ByName = std::unordered_map<std::string, Value>;
  Paint ReadPaint(JsonView json, Paint paint) const;
  Shadow ReadShadow(JsonView json, Shadow shadow) const;
  void ReadFonts(JsonView json);

  ByName<::Color> colors_;
  ByName<float> lengths_;
  ByName<std::shared_ptr<const ::Font>> fonts_;
  ByName<FontSet> fontSets_;
  ByName<Shadow> shadows_;
  ByName<BoxStyle> boxes_;
  ByName<LabelStyle> labels_;
  ByName<ButtonStyle> buttons_;
  ByName<::Curve> curves_;
};
