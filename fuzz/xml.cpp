#include "base/io/MemoryStream.h"
#include "formats/ozu/XMLParser.h"
#include "fuzz/Fuzz.h"

void Fuzz(std::span<const std::uint8_t> data) {
  MemoryStream stream(Bytes(data.begin(), data.end()));
  Tovani::Ozu::XMLParser parser;
  if (parser.Parse(stream)) parser.SerializeToString();
}
