#include "engine/ui/Theme.h"

#include <stdexcept>

#include "base/Json.h"
#include "base/NameOf.h"
#include "base/io/WholeFile.h"
#include "engine/data/ColorText.h"
#include "engine/files/Content.h"

namespace {

template <class Value>
const Value& Find(const std::unordered_map<std::string, Value>& known, std::string_view name, const char* kind) {
  const auto found = known.find(std::string(name));
  if (found == known.end()) throw std::runtime_error("the theme has no " + std::string(kind) + " \"" + std::string(name) + "\"");
  return found->second;
}

std::string TextOf(JsonView json) {
  std::string text;
  json.Read(text);
  return text;
}

template <class Enum>
void ReadName(JsonView json, Enum& value) {
  const std::string name = TextOf(json);
  const auto known = Parse<Enum>(name);
  if (json && !known) throw std::runtime_error("the theme can't use \"" + name + "\"");
  if (known) value = *known;
}

void ReadPlace(JsonView json, Vec2& place) {
  std::vector<float> numbers;
  if (json.Read(numbers) && numbers.size() == 2) place = {numbers[0], numbers[1]};
}

// One radius, "pill", or four from the top left corner on.
void ReadCorners(JsonView json, Corners& corners) {
  std::vector<float> four;
  float all = 0;
  if (json.Read(all)) corners = all;
  else if (TextOf(json) == "pill") corners = Pill;
  else if (json.Read(four) && four.size() == 4) corners = {four[0], four[1], four[2], four[3]};
}

}  // namespace

const Theme& Theme::Instance() {
  static const Theme theme(ReadWholeFile(ContentFile("theme.json")).value_or(""));
  return theme;
}

Theme::Theme(std::string_view text) {
  const JsonText json(text);
  const JsonView root = json.Root();
  if (!root) throw std::runtime_error("the theme is no JSON text");
  for (const auto& [name, value] : root["colors"].Members()) colors_[std::string(name)] = Color(TextOf(value));
  for (const auto& [name, value] : root["lengths"].Members()) value.Read(lengths_[std::string(name)]);
  ReadFonts(root);
  for (const auto& [name, value] : root["shadows"].Members()) shadows_[std::string(name)] = ReadShadow(value, {});
  for (const auto& [name, value] : root["boxes"].Members()) boxes_[std::string(name)] = ReadBox(value);
  for (const auto& [name, value] : root["labels"].Members()) labels_[std::string(name)] = ReadLabel(value);
  for (const auto& [name, value] : root["buttons"].Members()) {
    ButtonStyle& button = buttons_[std::string(name)] = {ReadBox(value["box"]), ReadLabel(value["label"])};
    value["height"].Read(button.height);
    value["opacityWhenOff"].Read(button.opacityWhenOff);
  }
  for (const auto& [name, value] : root["curves"].Members()) curves_[std::string(name)] = ReadCurve(value);
}

void Theme::ReadFonts(JsonView root) {
  for (const auto& [name, files] : root["fonts"].Members()) {
    std::vector<std::string> names;
    files.Read(names);
    std::vector<FontSource> sources;
    for (std::string& file : names) {
      const bool isEmboldened = file.ends_with(" bold");
      sources.emplace_back(FontFile(isEmboldened ? file.substr(0, file.size() - 5) : file), isEmboldened);
    }
    fonts_[std::string(name)] = Font::Load(std::string(name), sources);
  }
  for (const auto& [script, set] : root["fontSets"].Members())
    fontSets_[std::string(script)] = {Font(TextOf(set["title"])), Font(TextOf(set["bold"])), Font(TextOf(set["default"]))};
}

::Color Theme::Color(std::string_view name) const {
  if (name.starts_with('#'))
    if (const auto color = ParseColor(name)) return *color;
  return Find(colors_, name, "colour");
}

float Theme::Length(std::string_view name) const { return Find(lengths_, name, "length"); }
std::shared_ptr<const ::Font> Theme::Font(std::string_view name) const { return Find(fonts_, name, "font"); }
const FontSet& Theme::Fonts(std::string_view script) const { return Find(fontSets_, script, "font set"); }
const BoxStyle& Theme::Box(std::string_view name) const { return Find(boxes_, name, "box"); }
const LabelStyle& Theme::Label(std::string_view name) const { return Find(labels_, name, "label"); }
const ButtonStyle& Theme::Button(std::string_view name) const { return Find(buttons_, name, "button"); }
const ::Curve& Theme::Curve(std::string_view name) const { return Find(curves_, name, "curve"); }

Paint Theme::ReadPaint(JsonView json, Paint paint) const {
  std::vector<std::string> names;
  if (const std::string name = TextOf(json["color"]); !name.empty()) paint = Color(name);
  if (json["colors"].Read(names) && names.size() == 2) paint = {Color(names[0]), Color(names[1])};
  if (names.size() == 3) paint = {Color(names[0]), Color(names[1]), Color(names[2])};
  json["angle"].Read(paint.angle);
  return paint;
}

Shadow Theme::ReadShadow(JsonView json, Shadow shadow) const {
  if (const std::string name = TextOf(json); !name.empty()) return Find(shadows_, name, "shadow");
  if (const std::string name = TextOf(json["color"]); !name.empty()) shadow.color = Color(name);
  ReadPlace(json["offset"], shadow.offset);
  json["blur"].Read(shadow.blur);
  json["spread"].Read(shadow.spread);
  return shadow;
}

BoxStyle Theme::ReadBox(JsonView json) const {
  if (const std::string name = TextOf(json); !name.empty()) return Box(name);
  const std::string like = TextOf(json["like"]);
  BoxStyle box = like.empty() ? BoxStyle() : Box(like);
  box.paint = ReadPaint(json, box.paint);
  ReadCorners(json["corners"], box.corners);
  if (const std::string name = TextOf(json["outline"]["color"]); !name.empty()) box.outline.color = Color(name);
  json["outline"]["width"].Read(box.outline.width);
  if (json["shadow"]) box.shadow = ReadShadow(json["shadow"], box.shadow);
  return box;
}

LabelStyle Theme::ReadLabel(JsonView json) const {
  if (const std::string name = TextOf(json); !name.empty()) return Label(name);
  const std::string like = TextOf(json["like"]), color = TextOf(json["color"]), font = TextOf(json["font"]);
  LabelStyle label = like.empty() ? LabelStyle{{.font = Font("default"), .bold = Font("bold")}, Color("ink")} : Label(like);
  if (!color.empty()) label.color = Color(color);
  TextStyle& text = label.text;
  if (!font.empty()) text.font = Font(font);
  json["size"].Read(text.size);
  json["smallestSize"].Read(text.smallestSize);
  json["lineSpacing"].Read(text.lineSpacing);
  json["letterSpacing"].Read(text.letterSpacing);
  json["wraps"].Read(text.wraps);
  ReadName(json["align"], text.align);
  ReadName(json["anchor"], text.anchor);
  ReadName(json["overflow"], text.overflow);
  return label;
}

::Curve Theme::ReadCurve(JsonView json) const {
  if (const std::string name = TextOf(json); !name.empty()) return Curve(name);
  ::Curve curve;
  for (std::size_t i = 0; i < json.Size(); ++i) {
    std::vector<float> numbers;
    json.At(i).Read(numbers);
    if (numbers.size() != 2 && numbers.size() != 4) throw std::runtime_error("a curve's key has two or four numbers");
    numbers.resize(4);
    curve.Keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
  }
  return curve;
}
