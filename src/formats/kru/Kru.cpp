#include "formats/kru/Kru.h"

#include "base/io/LimitedStream.h"
#include "formats/kru/AnimationBlock.h"
#include "formats/kru/BlendNode.h"
#include "formats/kru/HierarchyBlock.h"
#include "formats/kru/MaterialBlock.h"
#include "formats/kru/MeshBlock.h"
#include "formats/kru/MorphChannelBlock.h"
#include "formats/kru/MorphChannelReferenceBlock.h"
#include "formats/kru/NullBlock.h"
#include "formats/kru/PlacedBlock.h"
#include "formats/kru/Precalculation.h"
#include "formats/kru/SkinBindingBlock.h"
#include "formats/kru/SubBlocks.h"
#include "formats/kru/VersionBlock.h"

namespace Tovani::Kru {

void Kru::Parse(Stream& stream) {
  BinaryReader reader(stream);
  while (HasNextBlockResource(reader) && !rootHierarchy && !AnimBlock) ReadBlock(reader);
  if (const std::int64_t junk = RemainingLength(reader); junk != 0) {
    if (!SkipJunkArea) throw JunkAreaException();
    Skip(reader, junk);
  }
  if (!rootHierarchy && !AnimBlock && !SkipCheckTopLevelBlock) throw MissingTopLevelBlockException();
  if (rootHierarchy) Precalculate(blockMap, *rootHierarchy->rootNode);
  if (AnimBlock && SmoothAnimationTangents) AnimBlock->SmoothTangents();
}

void Kru::ReadBlock(BinaryReader& reader) {
  const BlockHeader header = reader.Read<BlockHeader>();
  try {
    ProcessBlock(DeserializeContent(reader, version, header));
  } catch (const KruLoaderException&) {
    throw;
  } catch (const std::exception&) {
    std::throw_with_nested(KruLoaderException("Deserialize error"));
  }
}

std::shared_ptr<BlockResource> Kru::DeserializeContent(BinaryReader& reader, int version, const BlockHeader& header) {
  if (RemainingLength(reader) < header.m_blockSize) throw NotEnoughDataException();
  const auto block = CreateBlockResource(header);
  const std::int64_t start = reader.BaseStream().Position();
  try {
    BinaryReader payload = GetLimitedReader(reader, header.m_blockSize);
    block->Deserialize(payload, version);
  } catch (const UnknownSubBlockTypeException& error) {
    throw UnknownSubBlockTypeException(header.m_blockID, header.m_blockType, error.SubBlockId, error.SubBlockType);
  }
  const std::int64_t position = reader.BaseStream().Position();
  if (position <= start) throw StreamNotProceedException(position, start, block->TypeName());
  return block;
}

namespace {

std::shared_ptr<BlockResource> NewBlock(const BlockHeader& header) {
  switch (header.m_blockType) {
    case TYPE_MESH: return std::make_shared<MeshBlock>();
    case TYPE_HIERARCHY: return std::make_shared<HierarchyBlock>();
    case TYPE_ANIMATION: return std::make_shared<AnimationBlock>();
    case TYPE_MATERIAL: return std::make_shared<MaterialBlock>();
    case TYPE_SKIN_BINDING: return std::make_shared<SkinBindingBlock>();
    case TYPE_VISUAL_OBJECT: return std::make_shared<VisualObjectBlock>();
    case TYPE_TRANSFORM_OBJECT: return std::make_shared<TransformObjectBlock>();
    case TYPE_MORPH_CHANNEL: return std::make_shared<MorphChannelBlock>();
    case TYPE_MORPH_CHANNEL_REFERENCE: return std::make_shared<MorphChannelReferenceBlock>();
    case TYPE_VER: return std::make_shared<VersionBlock>();
    case TYPE_ACTOR_SKELETON:
    case TYPE_REF_BIND_TRANS: return std::make_shared<NullBlock>();
  }
  if (!Kru::SkipUnknownBlockType) throw UnknownBlockTypeException(header.m_blockID, header.m_blockType);
  return std::make_shared<NullBlock>();
}

template <class Block>
std::shared_ptr<Block> As(const std::shared_ptr<BlockResource>& block) { return std::static_pointer_cast<Block>(block); }

}  // namespace

std::shared_ptr<BlockResource> Kru::CreateBlockResource(const BlockHeader& header) {
  auto block = NewBlock(header);
  block->m_blockID = header.m_blockID;
  return block;
}

void Kru::ProcessBlock(const std::shared_ptr<BlockResource>& block) {
  const int id = block->m_resourceID();
  if (!blockMap.Contains(id)) blockMap.Add(id, block);
  else if (!SkipDuplicateBlock) throw DuplicateBlockException(block->m_blockID);
  nextBlockID = std::max(nextBlockID, block->m_blockID + 1);

  switch (block->m_blockType()) {
    case TYPE_MESH:
      if (version == 1) As<MeshBlock>(block)->skinBindID = skinBindID;  // such files bind a mesh to the skin before it
      meshBlockMap.Add(id, As<MeshBlock>(block));
      break;
    case TYPE_HIERARCHY: rootHierarchy = As<HierarchyBlock>(block); break;
    case TYPE_ANIMATION: AnimBlock = As<AnimationBlock>(block); break;
    case TYPE_MATERIAL:
      for (const auto& tree : As<MaterialBlock>(block)->blendTrees) blendNodes_ += int(tree->WholeTree().size());
      if (blendNodes_ > MostBlendNodes) throw std::length_error("the file has more layers than any garment needs");
      matBlockMap.Add(id, As<MaterialBlock>(block));
      break;
    case TYPE_SKIN_BINDING:
      skinBindID = block->m_blockID;
      skinbindBlockMap.Add(id, As<SkinBindingBlock>(block));
      break;
    case TYPE_VISUAL_OBJECT: voBlockMap.Add(id, As<VisualObjectBlock>(block)); break;
    case TYPE_TRANSFORM_OBJECT: toBlockMap.Add(id, As<TransformObjectBlock>(block)); break;
    case TYPE_VER: version = block->m_version; break;
  }
}

template <class Block>
std::shared_ptr<Block> Kru::Create(std::string name) {
  auto block = std::make_shared<Block>();
  block->m_blockID = std::uint16_t(++nextBlockID);
  block->m_resourceName = std::move(name);
  blockMap.Set(block->m_resourceID(), block);
  return block;
}

std::shared_ptr<TransformObjectBlock> Kru::CreateTransformResource(std::string name) {
  return Create<TransformObjectBlock>(std::move(name));
}
std::shared_ptr<VersionBlock> Kru::CreateVersionBlock(std::string ver) { return Create<VersionBlock>(std::move(ver)); }
std::shared_ptr<VisualObjectBlock> Kru::CreateVisualObject(std::string name) { return Create<VisualObjectBlock>(std::move(name)); }
std::shared_ptr<MeshBlock> Kru::CreateMeshBlock(std::string name) { return Create<MeshBlock>(std::move(name)); }
std::shared_ptr<SkinBindingBlock> Kru::CreateSkinBindingBlock(std::string name) { return Create<SkinBindingBlock>(std::move(name)); }
std::shared_ptr<MorphChannelBlock> Kru::CreateMorphChannelBlock(std::string name) {
  return Create<MorphChannelBlock>(std::move(name));
}
std::shared_ptr<MorphChannelReferenceBlock> Kru::CreateMorphChannelReferenceBlock(std::string name) {
  return Create<MorphChannelReferenceBlock>(std::move(name));
}
std::shared_ptr<MaterialBlock> Kru::CreateMaterialBlock(std::string name) { return Create<MaterialBlock>(std::move(name)); }
std::shared_ptr<AnimationBlock> Kru::CreateAnimationBlock(std::string name) { return Create<AnimationBlock>(std::move(name)); }

std::shared_ptr<HierarchyBlock> Kru::CreateHierarchyBlock(const BlockResource& rootResource) {
  auto block = Create<HierarchyBlock>("HIER_");
  block->Build(rootResource);
  return block;
}

void Kru::CreateKRU(BinaryWriter& writer) {
  const auto write = [&](BlockResource& block) {
    WriteSubBlock(writer, block.m_blockType(), [&](BinaryWriter& payload) { block.Serialize(payload, 2); }, block.m_blockID);
  };
  // Without one, readers would take the file for the first version.
  if (blockMap.IsEmpty() || (*blockMap.begin()).second->m_blockType() != TYPE_VER) {
    VersionBlock block;
    block.m_blockID = std::uint16_t(nextBlockID + 1);
    block.m_resourceName = "kru_2";
    write(block);
  }
  for (const auto& [id, block] : blockMap) write(*block);
}

std::int64_t Kru::RemainingLength(const BinaryReader& reader) {
  return reader.BaseStream().Length() - reader.BaseStream().Position();
}

bool Kru::HasNextBlockResource(const BinaryReader& reader) {
  return RemainingLength(reader) >= std::int64_t(sizeof(BlockHeader));
}

BinaryReader Kru::GetLimitedReader(BinaryReader& reader, std::int64_t length) {
  return BinaryReader(std::make_unique<IO::LimitedStream>(reader.BaseStream(), length));
}

void Kru::Skip(BinaryReader& reader, std::int64_t length) {
  if (reader.BaseStream().CanSeek()) {
    reader.BaseStream().Seek(length, SeekOrigin::Current);
    return;
  }
  while (length > 0) {
    const std::size_t skipped = reader.ReadBytes(std::min<std::int64_t>(length, BufferSize)).size();
    if (skipped == 0) throw NotEnoughDataException();
    length -= std::int64_t(skipped);
  }
}

}  // namespace Tovani::Kru
