#include "formats/kru/BlockResource.h"

#include "base/Format.h"
#include "base/Log.h"
#include "base/io/MemoryStream.h"

namespace Tovani::Kru {

void BlockResource::Deserialize(BinaryReader& reader, int version) {
  m_version = version;
  DeserializeCore(reader);
}

void BlockResource::Serialize(BinaryWriter& writer, int version) {
  m_version = version;
  SerializeCore(writer);
}

namespace {

Bytes Written(BlockResource& block, int version) {
  MemoryStream stream;
  BinaryWriter writer(stream);
  block.Serialize(writer, version);
  return stream.Take();
}

}  // namespace

bool BlockResource::DoTest() {
  const Bytes first = Written(*this, m_version);
  if (first.empty()) return true;
  MemoryStream stream(first);
  BinaryReader reader(stream);
  const auto copy = New();
  copy->Deserialize(reader, m_version);
  Bytes second = Written(*copy, 2);
  second.resize(first.size());
  std::size_t errors = 0;
  for (std::size_t i = 0; i < first.size(); ++i) errors += first[i] != second[i];
  if (errors > 0) LogError(Format("Error Bytes:{0}/{1}", errors, first.size()));
  return errors == 0;
}

}  // namespace Tovani::Kru
