#pragma once
#include <string_view>
#include <type_traits>

#include "base/io/Stream.h"

// Writes values as BinaryReader reads them. The type is always named, since it decides the width: writer.Write<std::uint16_t>(id)
class BinaryWriter {
 public:
  explicit BinaryWriter(Stream& stream) : stream_(stream) {}

  Stream& BaseStream() const { return stream_; }

  template <class T> requires std::is_trivially_copyable_v<T>
  BinaryWriter& Write(std::type_identity_t<T> value) {
    return WriteBytes({reinterpret_cast<const std::uint8_t*>(&value), sizeof(T)});
  }
  BinaryWriter& WriteString(std::string_view text);
  BinaryWriter& WriteBytes(std::span<const std::uint8_t> data) {
    stream_.Write(data);
    return *this;
  }

 private:
  Stream& stream_;
};
