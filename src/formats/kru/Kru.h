#pragma once
#include "base/OrderedMap.h"
#include "formats/kru/BlockResource.h"
#include "formats/kru/KruLoaderException.h"

namespace Tovani::Kru {

class AnimationBlock;
class HierarchyBlock;
class MaterialBlock;
class MeshBlock;
class MorphChannelBlock;
class MorphChannelReferenceBlock;
class SkinBindingBlock;
class TransformObjectBlock;
class VersionBlock;
class VisualObjectBlock;

// Stands before every block, and before every sub-block within one.
struct BlockHeader {
  std::uint16_t m_blockID = NoBlockId, m_blockType = 0;
  std::uint32_t m_blockSize = 0;  // of what follows
};
static_assert(sizeof(BlockHeader) == 8);  // it is read and written as it is

template <class Block>
using BlockMap = OrderedMap<int, std::shared_ptr<Block>>;  // by resource id, in the file's order

// One piece of an avatar asset as a .kru file holds it: shapes, materials and the hierarchy that places them, or an animation.
class Kru {
 public:
  // How strictly files are taken. The game leaves them as they are.
  static inline bool SkipSingleKeyframeAnimation = true;
  static inline bool SkipUnknownBlockType = true;
  static inline bool SkipJunkArea = true;
  static inline bool SkipDuplicateBlock = false;
  static inline bool SkipCheckTopLevelBlock = false;
  static inline bool SkipCheckLinkReference = false;
  static constexpr int BufferSize = 1024;
  static constexpr int MostBlendNodes = 20'000;  // they take many times the room in memory that they take in a file

  std::string Filename;
  bool SmoothAnimationTangents = false;
  BlockMap<BlockResource> blockMap;
  BlockMap<MeshBlock> meshBlockMap;
  BlockMap<MaterialBlock> matBlockMap;
  BlockMap<VisualObjectBlock> voBlockMap;
  BlockMap<TransformObjectBlock> toBlockMap;
  BlockMap<SkinBindingBlock> skinbindBlockMap;
  std::shared_ptr<HierarchyBlock> rootHierarchy;
  std::uint16_t skinBindID = NoBlockId;  // of the latest skin binding
  int nextBlockID = -1;
  std::shared_ptr<AnimationBlock> AnimBlock;
  int version = 1;

  bool isAnimation() const { return AnimBlock != nullptr; }

  // Reads the file, once, up to its hierarchy or animation. Throws when it can't be used, for a damaged block a
  // KruLoaderException; what was read before that stays.
  void Parse(Stream& stream);

  // For new files: each makes the next block, which the file then holds.
  std::shared_ptr<TransformObjectBlock> CreateTransformResource(std::string name);
  std::shared_ptr<VersionBlock> CreateVersionBlock(std::string ver);  // "kru_2"
  std::shared_ptr<VisualObjectBlock> CreateVisualObject(std::string name);
  std::shared_ptr<MeshBlock> CreateMeshBlock(std::string name);
  std::shared_ptr<SkinBindingBlock> CreateSkinBindingBlock(std::string name);
  std::shared_ptr<MorphChannelBlock> CreateMorphChannelBlock(std::string name);
  std::shared_ptr<MorphChannelReferenceBlock> CreateMorphChannelReferenceBlock(std::string name);
  std::shared_ptr<MaterialBlock> CreateMaterialBlock(std::string name);
  std::shared_ptr<AnimationBlock> CreateAnimationBlock(std::string name);
  std::shared_ptr<HierarchyBlock> CreateHierarchyBlock(const BlockResource& rootResource);
  void CreateKRU(BinaryWriter& writer);

  // For the readers of blocks. A reader's window says where its block ends; it doesn't stop a read that goes on.
  static std::int64_t RemainingLength(const BinaryReader& reader);  // negative behind the window's end
  static bool HasNextBlockResource(const BinaryReader& reader);
  static BinaryReader GetLimitedReader(BinaryReader& reader, std::int64_t length);
  static void Skip(BinaryReader& reader, std::int64_t length);

 private:
  void ReadBlock(BinaryReader& reader);
  static std::shared_ptr<BlockResource> DeserializeContent(BinaryReader& reader, int version, const BlockHeader& header);
  static std::shared_ptr<BlockResource> CreateBlockResource(const BlockHeader& header);
  void ProcessBlock(const std::shared_ptr<BlockResource>& block);
  template <class Block> std::shared_ptr<Block> Create(std::string name);

  int blendNodes_ = 0;  // of all materials
};

}  // namespace Tovani::Kru
