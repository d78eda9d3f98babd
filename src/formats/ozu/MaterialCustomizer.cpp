#include "formats/ozu/MaterialCustomizer.h"

#include <algorithm>
#include <stdexcept>

#include "base/Format.h"
#include "base/Parse.h"
#include "base/Utf8.h"
#include "formats/kru/NumberText.h"
#include "formats/ozu/AssetTypes.h"

namespace Tovani::Ozu {

namespace {

struct Coloured {
  std::string_view jsonType, target;
  std::vector<std::string_view> materials;
};

const Coloured AllColoured[] = {
    {JsonType::SkinColor, ".Skin_Color", {"UpperLimbs", "LowerLimbs", "body", "head_Material"}},
    {JsonType::LipColor, ".Lips_Color", {"head_Material"}},
    {JsonType::EyelashColor, ".Eyelash_Color", {"head_Material"}},
    {JsonType::EyeColor, ".Eye_Color", {"eye_color_L", "eye_color_R"}},
    {JsonType::EyebrowColor, ".Eyebrow_Color", {"head_Material"}},
};

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  while (true) {
    const std::size_t end = text.find(separator);
    parts.push_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

// The first numbers of a list, or none when one of them is no number.
std::vector<float> Numbers(std::string_view text, std::size_t most) {
  std::vector<float> numbers;
  for (const std::string_view part : Split(text, ',')) {
    if (numbers.size() == most) break;
    if (!::ParseFloat(part)) return {};
    numbers.push_back(MaterialCustomizer::ParseFloat(part));
  }
  return numbers;
}

}  // namespace

MaterialCustomizer& MaterialCustomizer::AddColor(std::string_view jsonType, float r, float g, float b, float a) {
  const auto coloured = std::ranges::find(AllColoured, jsonType, &Coloured::jsonType);
  if (coloured == std::end(AllColoured)) throw std::invalid_argument(Format("{0} is not a valid color type", jsonType));
  for (const std::string_view material : coloured->materials) {
    MaterialCustomItem item;
    item.operation = "Color";
    item.matName = material;
    item.target = coloured->target;
    item.parameter = "color";
    item.value = Kru::FloatToString(r) + "," + Kru::FloatToString(g) + "," + Kru::FloatToString(b);
    item.color_val = {r, g, b, a};
    AddItem(std::make_shared<MaterialCustomItem>(std::move(item)));
  }
  return *this;
}

MaterialCustomizer& MaterialCustomizer::AddSkinColor(float r, float g, float b, float a) {
  return AddColor(JsonType::SkinColor, r, g, b, a);
}
MaterialCustomizer& MaterialCustomizer::AddLipColor(float r, float g, float b, float a) {
  return AddColor(JsonType::LipColor, r, g, b, a);
}
MaterialCustomizer& MaterialCustomizer::AddEyelashColor(float r, float g, float b, float a) {
  return AddColor(JsonType::EyelashColor, r, g, b, a);
}
MaterialCustomizer& MaterialCustomizer::AddEyeColor(float r, float g, float b, float a) {
  return AddColor(JsonType::EyeColor, r, g, b, a);
}
MaterialCustomizer& MaterialCustomizer::AddEyebrowColor(float r, float g, float b, float a) {
  return AddColor(JsonType::EyebrowColor, r, g, b, a);
}

void MaterialCustomizer::AddItem(Item item) {
  if (item->type == "Float" && item->parameter == "opacity_percent") {
    item->type = "Int";
    item->parameter = "opacity";
    item->value = std::to_string(int(std::clamp(StringToFloat(item->value) * 255 / 100, 0.f, 255.f)));
  }
  items_.push_back(std::move(item));
}

std::string MaterialCustomizer::ToString() const {
  std::string text = AssetId;
  for (std::size_t i = 0; i < items_.size(); ++i) text += Format("\n{0}:{1}", i, items_[i]->ToString());
  return text;
}

float MaterialCustomizer::ParseFloat(std::string_view text) {
  const auto number = ParseFloatWithCommas(text);
  if (!number) throw std::invalid_argument(Format("{0} is no number", text));
  return ::ParseFloat(Kru::FloatToString(*number)).value_or(*number);
}

float MaterialCustomizer::StringToFloat(std::string_view text, float otherwise) {
  return ParseFloatWithCommas(text).value_or(otherwise);
}

int MaterialCustomizer::StringToInt(std::string_view text, int otherwise) {
  std::string digits(text);
  std::erase(digits, ',');
  return ParseInt(digits).value_or(otherwise);
}

Color MaterialCustomizer::StringToColor(std::string_view text) {
  const auto numbers = Numbers(text, 4);
  if (numbers.size() < 3) return {};
  return {numbers[0], numbers[1], numbers[2], numbers.size() > 3 ? numbers[3] : 1};
}

Vec2 MaterialCustomizer::StringToVector2(std::string_view text) {
  const auto numbers = Numbers(text, 2);
  return numbers.size() < 2 ? Vec2() : Vec2{numbers[0], numbers[1]};
}

// Made over UTF-16, with numbers that wrap around; right shifts keep the sign.
std::int32_t MaterialCustomizer::HashString(std::string_view text) {
  std::uint32_t hash = 0;
  const auto mix = [&](std::uint32_t unit) {
    hash += unit;
    hash += hash << 10;
    hash ^= std::uint32_t(std::int32_t(hash) >> 6);
  };
  for (const char32_t letter : ToLetters(text)) {
    if (letter >= 0x10000) mix(0xD800 + ((letter - 0x10000) >> 10));
    mix(letter < 0x10000 ? letter : 0xDC00 + (letter & 0x3FF));
  }
  hash += hash << 3;
  hash ^= std::uint32_t(std::int32_t(hash) >> 11);
  return std::int32_t(hash + (hash << 15));
}

MaterialCustomizer::Target MaterialCustomizer::SplitTargetString(std::string_view path) {
  const std::size_t first = path.find('.'), last = path.rfind('.');
  if (first == std::string_view::npos) return {std::string(path)};
  const std::string material(path.substr(0, first));
  if (first == last) return {material, std::string(path.substr(first + 1)), "filename"};
  return {material, std::string(path.substr(first + 1, last - first - 1)), std::string(path.substr(last + 1))};
}

}  // namespace Tovani::Ozu
