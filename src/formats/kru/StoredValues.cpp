#include "formats/kru/StoredValues.h"

#include <utility>

#include "base/Log.h"
#include "formats/kru/Kru.h"

namespace Tovani::Kru {

Placement ReadTransform(BinaryReader& reader, int version) {
  Placement placement;
  placement.Pos = reader.Read<Vec3>();
  placement.Rot = reader.Read<Quaternion>();
  if (version >= 2) placement.Scale = reader.Read<Vec3>();
  return placement;
}

void WriteTransform(BinaryWriter& writer, int version, const Placement& placement) {
  writer.Write<Vec3>(placement.Pos).Write<Quaternion>(placement.Rot);
  if (version >= 2) writer.Write<Vec3>(placement.Scale);
}

Color ReadRgb(BinaryReader& reader) {
  const Vec3 color = reader.Read<Vec3>();
  return {color.x, color.y, color.z};
}

void WriteRgb(BinaryWriter& writer, const Color& color) { writer.Write<Vec3>({color.r, color.g, color.b}); }

namespace {

// None for kinds that no file gives a value.
std::optional<ParameterValue> ReadParameter(BinaryReader& reader, std::uint8_t type) {
  switch (type) {
    case TYPE_STRING: return reader.ReadString();
    case TYPE_BOOL:
    case TYPE_U8: return reader.Read<std::uint8_t>();
    case TYPE_FLOAT: return reader.Read<float>();
    case TYPE_S8: return reader.Read<std::int8_t>();
    case TYPE_U16: return reader.Read<std::uint16_t>();
    case TYPE_S16: return reader.Read<std::int16_t>();
    case TYPE_U32: return reader.Read<std::uint32_t>();
    case TYPE_S32: return reader.Read<std::int32_t>();
    case TYPE_VECTOR: return ReadCountedArray<float>(reader);
    case TYPE_COLORRGBA: return reader.Read<Color>();
    default: return std::nullopt;
  }
}

struct ParameterWriter {
  BinaryWriter& writer;

  BinaryWriter& Type(ParamDataType type) const { return writer.Write<std::uint8_t>(type); }
  void operator()(const std::string& value) const { Type(TYPE_STRING).WriteString(value); }
  void operator()(bool value) const { Type(TYPE_BOOL).Write<bool>(value); }
  void operator()(float value) const { Type(TYPE_FLOAT).Write<float>(value); }
  void operator()(std::uint8_t value) const { Type(TYPE_U8).Write<std::uint8_t>(value); }
  void operator()(std::int8_t value) const { Type(TYPE_S8).Write<std::int8_t>(value); }
  void operator()(std::uint16_t value) const { Type(TYPE_U16).Write<std::uint16_t>(value); }
  void operator()(std::int16_t value) const { Type(TYPE_S16).Write<std::int16_t>(value); }
  void operator()(std::uint32_t value) const { Type(TYPE_U32).Write<std::uint32_t>(value); }
  void operator()(std::int32_t value) const { Type(TYPE_S32).Write<std::int32_t>(value); }
  void operator()(const Color& value) const { Type(TYPE_COLORRGBA).Write<Color>(value); }
  void operator()(const std::vector<float>& value) const { WriteCountedArray(Type(TYPE_VECTOR), value); }
};

}  // namespace

Parameters ReadParameters(BinaryReader& reader) {
  Parameters parameters;
  bool hasWarned = false;  // one unknown kind makes nonsense of what follows, which would fill the log
  while (Kru::RemainingLength(reader) > 0) {
    const std::string name = reader.ReadString();
    const auto type = reader.Read<std::uint8_t>();
    if (auto value = ReadParameter(reader, type)) parameters.Add(name, std::move(*value));
    else if (!std::exchange(hasWarned, true)) LogWarning(Format("{0} Unknown parameter type: {1}", name, type));
  }
  return parameters;
}

void WriteParameters(BinaryWriter& writer, const Parameters& parms) {
  for (const auto& [name, value] : parms) std::visit(ParameterWriter{writer.WriteString(name)}, value);
}

}  // namespace Tovani::Kru
