#pragma once
#include "base/Format.h"

namespace Tovani::Kru {

// Whatever ends the reading of a file.
struct KruLoaderException : std::runtime_error {
  using std::runtime_error::runtime_error;
};

struct NotEnoughDataException : KruLoaderException {
  NotEnoughDataException() : KruLoaderException("the file ends before its content") {}
};

struct JunkAreaException : KruLoaderException {
  JunkAreaException() : KruLoaderException("the file goes on after its content") {}
};

struct MissingTopLevelBlockException : KruLoaderException {
  MissingTopLevelBlockException() : KruLoaderException("the file has neither a hierarchy nor an animation") {}
};

struct MissingLinkReferenceException : KruLoaderException {
  using KruLoaderException::KruLoaderException;
};

struct StreamNotProceedException : KruLoaderException {
  StreamNotProceedException(std::int64_t position, std::int64_t start, std::string_view block)
      : KruLoaderException(Format("Stream not proceed curPos={0} <= startPos={1}, block resource was {2}", position, start, block)) {}
};

struct DuplicateBlockException : KruLoaderException {
  explicit DuplicateBlockException(std::uint16_t id) : KruLoaderException(Format("blockId={0}", id)) {}
};

struct UnknownBlockTypeException : KruLoaderException {
  UnknownBlockTypeException(std::uint16_t id, std::uint16_t type)
      : KruLoaderException(Format("blockId={0}, blockType={1}", id, type)) {}
};

// Thrown with what is known of the sub-block, and again with its block's part once that is left.
struct UnknownSubBlockTypeException : KruLoaderException {
  UnknownSubBlockTypeException(std::uint16_t subBlockId, std::uint16_t subBlockType)
      : UnknownSubBlockTypeException(0, 0, subBlockId, subBlockType) {}
  UnknownSubBlockTypeException(std::uint16_t blockId, std::uint16_t blockType, std::uint16_t subBlockId, std::uint16_t subBlockType)
      : KruLoaderException(Format("blockId={0}, blockType={1}, subBlockId={2}, subBlockType={3}", blockId, blockType, subBlockId,
                                  subBlockType)),
        BlockId(blockId), BlockType(blockType), SubBlockId(subBlockId), SubBlockType(subBlockType) {}

  std::uint16_t BlockId, BlockType, SubBlockId, SubBlockType;
};

}  // namespace Tovani::Kru
