#include "base/io/MemoryStream.h"
#include "formats/kru/Kru.h"
#include "fuzz/Fuzz.h"

void Fuzz(std::span<const std::uint8_t> data) {
  MemoryStream stream(Bytes(data.begin(), data.end())), copy;
  Tovani::Kru::Kru kru;
  kru.Parse(stream);
  BinaryWriter writer(copy);
  kru.CreateKRU(writer);
}
