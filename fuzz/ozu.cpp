#include "base/io/MemoryStream.h"
#include "formats/ozu/OzuBundle.h"
#include "fuzz/Fuzz.h"

void Fuzz(std::span<const std::uint8_t> data) {
  MemoryStream stream(Bytes(data.begin(), data.end()));
  Tovani::Ozu::OzuBundle("fuzzed.ozu").Preload(stream);
}
