#include "base/io/BinaryWriter.h"

BinaryWriter& BinaryWriter::WriteString(std::string_view text) {
  std::size_t length = text.size();
  for (; length > 0x7F; length >>= 7) Write<std::uint8_t>(std::uint8_t(length | 0x80));
  Write<std::uint8_t>(std::uint8_t(length));
  return WriteBytes({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
}
