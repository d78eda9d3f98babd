#include "base/io/MemoryStream.h"
#include "formats/ozu/AssetXMLParser.h"
#include "fuzz/Fuzz.h"

void Fuzz(std::span<const std::uint8_t> data) {
  MemoryStream stream(Bytes(data.begin(), data.end()));
  Tovani::Ozu::AssetXMLParser definition;
  definition.Parse(stream);
  definition.MaterialCustomizer->Clone()->ToString();
}
