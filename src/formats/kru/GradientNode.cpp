#include "formats/kru/GradientNode.h"

#include "formats/kru/StoredValues.h"

namespace Tovani::Kru {

GradientNode::GradientNode(std::string name) : BlendNodeOf(std::move(name)) {
  SetColor("color", {});
  SetColor2Position(0);
  SetIsLinear(true);
}

bool GradientNode::SetColor(const std::string& parameter, const Color& value) {
  if (parameter != "color") return BlendNode::SetColor(parameter, value);
  SetColor1(value);
  SetColor2(value);
  SetColor3(value);
  return true;
}

void GradientNode::DeserializeBlendNodeSpecific(BinaryReader& reader) {
  SetColor1(ReadRgb(reader));
  SetColor2(ReadRgb(reader));
  SetColor3(ReadRgb(reader));
  SetColor2Position(reader.Read<float>());
  SetIsLinear(reader.Read<std::uint8_t>() == 0);
}

void GradientNode::SerializeBlendNodeSpecific(BinaryWriter& writer) const {
  WriteRgb(writer, Color1());
  WriteRgb(writer, Color2());
  WriteRgb(writer, Color3());
  writer.Write<float>(Color2Position()).Write<std::uint8_t>(!IsLinear());
}

}  // namespace Tovani::Kru
