#pragma once
#include "base/io/BinaryReader.h"

namespace Tovani::Imaging {

// A reader for files that also hold numbers with their highest byte first.
class EndianBinaryReader : public BinaryReader {
 public:
  using BinaryReader::BinaryReader;

  std::int16_t ReadInt16BE() { return ReadBE<std::int16_t>(); }
  std::int32_t ReadInt32BE() { return ReadBE<std::int32_t>(); }
  std::uint32_t ReadUInt32BE() { return ReadBE<std::uint32_t>(); }
  std::int64_t ReadInt64BE() { return ReadBE<std::int64_t>(); }

 private:
  template <class T>
  T ReadBE() {
    std::uint8_t bytes[sizeof(T)];
    ReadExactly(bytes);
    std::uint64_t value = 0;
    for (const std::uint8_t byte : bytes) value = value << 8 | byte;
    return T(value);
  }
};

}  // namespace Tovani::Imaging
