#include "formats/kru/MorphChannelReferenceBlock.h"

#include "formats/kru/StoredValues.h"

namespace Tovani::Kru {

void MorphChannelReferenceBlock::DeserializeCore(BinaryReader& reader) {
  m_resourceName = reader.ReadString();
  *vertexArray = ReadCountedArray<Vec3>(reader);
}

void MorphChannelReferenceBlock::SerializeCore(BinaryWriter& writer) const {
  WriteCountedArray(writer.WriteString(m_resourceName), *vertexArray);
}

}  // namespace Tovani::Kru
