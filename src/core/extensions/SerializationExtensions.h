#pragma once
#include <algorithm>
#include <array>
#include <optional>
#include <stdexcept>

#include "base/Base64.h"
#include "base/DateTime.h"
#include "base/io/BinaryReader.h"
#include "base/io/BinaryWriter.h"
#include "core/extensions/CompressionExtensions.h"
#include "engine/data/Math.h"

using Guid = std::array<std::uint8_t, 16>;

// The game's own records in binary files: names for the widths and layouts that they use.
namespace SerializationExtensions {

inline BinaryWriter& WriteInt(BinaryWriter& writer, std::int32_t value) { return writer.Write<std::int32_t>(value); }
inline BinaryWriter& WriteLong(BinaryWriter& writer, std::int64_t value) { return writer.Write<std::int64_t>(value); }
inline BinaryWriter& WriteFloat(BinaryWriter& writer, float value) { return writer.Write<float>(value); }
inline BinaryWriter& WriteBool(BinaryWriter& writer, bool value) { return writer.Write<bool>(value); }
inline BinaryWriter& WriteVector2(BinaryWriter& writer, Vec2 value) { return writer.Write<Vec2>(value); }
inline BinaryWriter& WriteVector3(BinaryWriter& writer, Vec3 value) { return writer.Write<Vec3>(value); }
inline BinaryWriter& WriteVector4(BinaryWriter& writer, Vec4 value) { return writer.Write<Vec4>(value); }
inline BinaryWriter& WriteQuaternion(BinaryWriter& writer, Quaternion value) { return writer.Write<Quaternion>(value); }
inline BinaryWriter& WriteColRGB(BinaryWriter& writer, const Color& value) { return writer.Write<Vec3>({value.r, value.g, value.b}); }
inline BinaryWriter& WriteColRGBA(BinaryWriter& writer, const Color& value) { return writer.Write<Color>(value); }
inline Vec2 ReadVector2(BinaryReader& reader) { return reader.Read<Vec2>(); }
inline Vec3 ReadVector3(BinaryReader& reader) { return reader.Read<Vec3>(); }

inline BinaryWriter& WriteSerializedString(BinaryWriter& writer, std::string_view text) { return writer.WriteString(text); }

// Bytes behind their count. An empty array comes back as none, and a damaged count as what the stream still has.
inline BinaryWriter& WriteByteArray(BinaryWriter& writer, std::span<const std::uint8_t> data) {
  return WriteInt(writer, std::int32_t(data.size())).WriteBytes(data);
}
inline std::optional<Bytes> ReadbByteArray(BinaryReader& reader) {
  const auto count = reader.Read<std::int32_t>();
  return count == 0 ? std::nullopt : std::optional(reader.ReadBytes(count));
}

inline BinaryWriter& WriteByteArrayCompressed(BinaryWriter& writer, std::span<const std::uint8_t> data) {
  return WriteByteArray(writer, CompressionExtensions::CompressBytes(data));
}
inline std::optional<Bytes> ReadbByteArrayCompressed(BinaryReader& reader) {
  const auto packed = ReadbByteArray(reader);
  return packed ? std::optional(CompressionExtensions::DecompressBytes(*packed)) : std::nullopt;
}

inline BinaryWriter& WriteDateTime(BinaryWriter& writer, DateTime time) { return WriteLong(writer, time.ticks); }
inline DateTime ReadDateTimeAsUTC(BinaryReader& reader) { return {reader.Read<std::int64_t>()}; }
inline DateTime ReadDateTimeAsLocalTime(BinaryReader& reader) { return ReadDateTimeAsUTC(reader).ToLocal(); }

// As Base64; no identifier is an empty text.
inline std::string ToStringSerial(const std::optional<Guid>& guid) { return guid ? ToBase64(*guid) : ""; }
inline std::optional<Guid> GuidNullableFromSerialString(std::string_view text) {
  if (text.empty()) return std::nullopt;
  const auto bytes = FromBase64(text);
  Guid guid;
  if (!bytes || bytes->size() != guid.size()) throw std::invalid_argument("this text is no identifier");
  std::ranges::copy(*bytes, guid.begin());
  return guid;
}
inline BinaryWriter& WriteGuid(BinaryWriter& writer, const std::optional<Guid>& guid) { return writer.WriteString(ToStringSerial(guid)); }
inline std::optional<Guid> ReadGuidNullable(BinaryReader& reader) { return GuidNullableFromSerialString(reader.ReadString()); }
inline Guid ReadGuid(BinaryReader& reader) { return ReadGuidNullable(reader).value_or(Guid{}); }

}  // namespace SerializationExtensions
