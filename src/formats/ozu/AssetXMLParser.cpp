#include "formats/ozu/AssetXMLParser.h"

#include "base/Parse.h"
#include "formats/kru/FileNameExtensionMethods.h"

namespace Tovani::Ozu {

using Kru::FileNameExtensionMethods::GetPathWithoutImageExtension;

namespace {

std::string TextOf(const XmlAttributes& attributes, const char* name) {
  const std::string* value = attributes.Find(name);
  return value ? *value : "";
}

void ReadHeight(const std::string* text, float& height, bool& hasHeight) {
  const auto number = text ? ParseFloatWithCommas(*text) : std::nullopt;
  height = number.value_or(0);
  hasHeight = hasHeight || number;
}

bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
  return !std::ranges::search(text, part, {}, names::ToLower, names::ToLower).empty();
}

}  // namespace

void AssetXMLParser::StartElement(const std::string& elementName, const XmlAttributes& attrList) {
  if (IsParsingRootElement()) return ReadRoot(attrList);
  if (SkipRest) return;
  if (elementName == "BlendLayer") AddBlendLayer(attrList);
  if (elementName == "Tex") AddTexture(attrList);
  if (elementName == "Color") AddColor(attrList);
}

void AssetXMLParser::ReadRoot(const XmlAttributes& attributes) {
  DisplayObject = TextOf(attributes, "display");
  Outline = TextOf(attributes, "outline");
  ParentNode = TextOf(attributes, "parentNode");
  Layer = TextOf(attributes, "layer");
  ReadHeight(attributes.Find("heel"), HeelHeight, HasHeelHeight);
  ReadHeight(attributes.Find("shoe"), ShoeHeight, HasShoeHeight);
  SmoothTangents = ParseInt(TextOf(attributes, "smoothTangents")).value_or(0) != 0;
}

void AssetXMLParser::AddBlendLayer(const XmlAttributes& attributes) {
  const std::string *material = attributes.Find("mtl"), *file = attributes.Find("fname");
  if (!material || !file) return;
  MaterialCustomItem item{"BlendLayer", *material, "Texture", "", "filename", GetPathWithoutImageExtension(*file)};
  if (const auto* tiling = attributes.Find("ftiling")) item.uvTiling = Ozu::MaterialCustomizer::StringToVector2(*tiling);
  if (const auto* offset = attributes.Find("foffset")) item.uvOffset = Ozu::MaterialCustomizer::StringToVector2(*offset);
  if (const auto* turn = attributes.Find("frotdeg")) item.uvRotDeg = Ozu::MaterialCustomizer::StringToFloat(*turn);
  MaterialCustomizer->AddItem(std::make_shared<MaterialCustomItem>(std::move(item)));
  SkipRest = true;
}

void AssetXMLParser::AddTexture(const XmlAttributes& attributes) {
  const std::string *material = attributes.Find("mtl"), *field = attributes.Find("field"), *value = attributes.Find("value");
  if (!material || !field || !value) return;
  if (!ContainsIgnoringCase(*field, "_bitmap") && !ContainsIgnoringCase(*field, "_mask")) return;
  MaterialCustomItem item{"Tex", *material, "Texture", *field, "filename", GetPathWithoutImageExtension(*value)};
  MaterialCustomizer->AddItem(std::make_shared<MaterialCustomItem>(std::move(item)));
  TextureMaterial.push_back(*material);
}

void AssetXMLParser::AddColor(const XmlAttributes& attributes) {
  const std::string *material = attributes.Find("mtl"), *field = attributes.Find("field"), *value = attributes.Find("value");
  if (!material || !field || !value) return;
  MaterialCustomItem item{"Color", *material, "Color", *field, "color", *value};
  item.color_val = Ozu::MaterialCustomizer::StringToColor(*value);
  MaterialCustomizer->AddItem(std::make_shared<MaterialCustomItem>(std::move(item)));
}

}  // namespace Tovani::Ozu
