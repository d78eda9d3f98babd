#pragma once
#include "formats/kru/BlockResource.h"
#include "formats/kru/StoredValues.h"

namespace Tovani::Kru {

// A named place below its parent in the hierarchy.
template <class Block, DataBlockType Type>
class PlacedBlock : public BlockOf<Block, Type>, public Placement {
 private:
  void DeserializeCore(BinaryReader& reader) override {
    this->m_resourceName = reader.ReadString();
    static_cast<Placement&>(*this) = ReadTransform(reader, this->m_version);
  }
  void SerializeCore(BinaryWriter& writer) const override {
    WriteTransform(writer.WriteString(this->m_resourceName), this->m_version, *this);
  }
};

// A place and nothing else: a bone, for instance.
class TransformObjectBlock final : public PlacedBlock<TransformObjectBlock, TYPE_TRANSFORM_OBJECT> {};

// Something that can be seen. Its mesh, materials and morph channels are its children in the hierarchy.
class VisualObjectBlock final : public PlacedBlock<VisualObjectBlock, TYPE_VISUAL_OBJECT> {};

}  // namespace Tovani::Kru
