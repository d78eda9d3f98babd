#pragma once
#include <variant>

#include "base/OrderedMap.h"
#include "base/Require.h"
#include "base/io/BinaryReader.h"
#include "base/io/BinaryWriter.h"
#include "engine/data/Math.h"
#include "formats/kru/KruLoaderException.h"

// How the values of a block are stored, beyond plain numbers and vectors.
namespace Tovani::Kru {

// Where something stands in its parent.
struct Placement {
  Vec3 Pos;
  Quaternion Rot;
  Vec3 Scale{1, 1, 1};
  Matrix4 Matrix() const { return Matrix4::Of(Pos, Rot, Scale); }
  friend bool operator==(const Placement&, const Placement&) = default;
};

Placement ReadTransform(BinaryReader& reader, int version);  // before version 2 nothing has a scale
void WriteTransform(BinaryWriter& writer, int version, const Placement& placement);
Color ReadRgb(BinaryReader& reader);
void WriteRgb(BinaryWriter& writer, const Color& color);

// Throws NotEnoughDataException when the file ends before the last value, having taken no more memory than was there.
template <class T>
std::vector<T> ReadArray(BinaryReader& reader, std::int64_t count) {
  auto values = ReadUpTo<T>(reader.BaseStream(), count);
  if (std::int64_t(values.size()) < count) throw NotEnoughDataException();
  return values;
}
template <class T>
void WriteArray(BinaryWriter& writer, const std::vector<T>& values) {
  writer.WriteBytes({reinterpret_cast<const std::uint8_t*>(values.data()), values.size() * sizeof(T)});
}

inline std::uint16_t ShortCount(std::size_t count) {
  Require(count <= 0xFFFF, "the file has two bytes for this count");
  return std::uint16_t(count);
}

// Arrays behind their length, which takes two bytes.
template <class T>
std::vector<T> ReadCountedArray(BinaryReader& reader) { return ReadArray<T>(reader, reader.Read<std::uint16_t>()); }
template <class T>
void WriteCountedArray(BinaryWriter& writer, const std::vector<T>& values) {
  WriteArray(writer.Write<std::uint16_t>(ShortCount(values.size())), values);
}

enum ParamDataType : std::uint8_t {
  TYPE_STRING = 1, TYPE_BOOL, TYPE_FLOAT, TYPE_U8, TYPE_S8, TYPE_U16, TYPE_S16, TYPE_U32, TYPE_S32,
  TYPE_VECTOR, TYPE_VECTOR4, TYPE_VECTOR3, TYPE_COLORRGBA,
};

// A flag is written as a bool and comes back as an unsigned byte.
using ParameterValue = std::variant<std::string, bool, float, std::uint8_t, std::int8_t, std::uint16_t, std::int16_t, std::uint32_t,
                                    std::int32_t, std::vector<float>, Color>;
using Parameters = OrderedMap<std::string, ParameterValue>;

Parameters ReadParameters(BinaryReader& reader);  // up to the end of the reader's window
void WriteParameters(BinaryWriter& writer, const Parameters& parms);

// Null when there is none of that name. Throws when its value is of another kind.
template <class T>
const T* FindParameter(const Parameters& parameters, const std::string& name) {
  const ParameterValue* value = parameters.Find(name);
  return value ? &std::get<T>(*value) : nullptr;
}

}  // namespace Tovani::Kru
