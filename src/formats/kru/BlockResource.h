#pragma once
#include <memory>
#include <string_view>

#include "base/NameOf.h"
#include "base/io/BinaryReader.h"
#include "base/io/BinaryWriter.h"

namespace Tovani::Kru {

enum DataBlockType : std::uint16_t {
  TYPE_NULL,
  TYPE_MESH,
  TYPE_HIERARCHY,
  TYPE_ANIMATION,
  TYPE_MATERIAL,
  TYPE_SKIN_BINDING,
  TYPE_ACTOR_SKELETON,
  TYPE_VISUAL_OBJECT,
  TYPE_TRANSFORM_OBJECT,
  TYPE_MORPH_CHANNEL,
  TYPE_REF_BIND_TRANS,
  TYPE_MORPH_CHANNEL_REFERENCE,
  TYPE_VER = 0x1000,
};

constexpr std::uint16_t NoBlockId = 0xFFFF;
constexpr int ResourceIdOf(std::uint16_t blockId) { return blockId == NoBlockId ? -1 : blockId; }

// One part of a file: a mesh, a material, a place in the hierarchy. It knows how to read and write what stands behind its header.
class BlockResource {
 public:
  virtual ~BlockResource() = default;

  int m_version = 1;
  std::uint16_t m_blockID = 0;
  std::string m_resourceName;
  std::vector<std::shared_ptr<BlockResource>> ChildResources;  // what a new hierarchy places below this one

  int m_resourceID() const { return ResourceIdOf(m_blockID); }
  virtual std::uint16_t m_blockType() const = 0;
  virtual std::string_view TypeName() const = 0;
  virtual std::shared_ptr<BlockResource> New() const = 0;  // an empty one of the same kind

  void Deserialize(BinaryReader& reader, int version);
  void Serialize(BinaryWriter& writer, int version);
  // Whether the block, written, read back and written again, gives the same bytes.
  bool DoTest();

 protected:
  virtual void DeserializeCore(BinaryReader& reader) = 0;
  virtual void SerializeCore(BinaryWriter& writer) const = 0;
};

// What a block of the kind Block says of itself.
template <class Block, DataBlockType Type>
class BlockOf : public BlockResource {
 public:
  std::uint16_t m_blockType() const override { return Type; }
  std::string_view TypeName() const override { return NameOfType<Block>(); }
  std::shared_ptr<BlockResource> New() const override { return std::make_shared<Block>(); }
};

}  // namespace Tovani::Kru
