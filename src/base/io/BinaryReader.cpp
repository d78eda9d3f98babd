#include "base/io/BinaryReader.h"

std::int64_t BinaryReader::Checked(std::int64_t count) {
  if (count < 0) throw std::runtime_error("a stored count is negative: " + std::to_string(count));
  return count;
}

std::uint32_t BinaryReader::ReadLength() {
  std::uint64_t length = 0;
  for (int shift = 0; shift < 35; shift += 7) {
    const auto group = Read<std::uint8_t>();
    length |= std::uint64_t(group & 0x7F) << shift;
    if (group & 0x80) continue;
    if (length > std::uint64_t(std::numeric_limits<std::int32_t>::max())) break;
    return std::uint32_t(length);
  }
  throw std::runtime_error("a stored text has no valid length");
}

std::string BinaryReader::ReadString() {
  const auto text = ReadArray<char>(ReadLength());
  return {text.begin(), text.end()};
}
