#pragma once
#include "base/io/MemoryStream.h"
#include "formats/kru/Kru.h"
#include "formats/kru/StoredValues.h"

namespace Tovani::Kru {

enum DataSubType : std::uint16_t {
  SUBTYPE_VERTEX_ARRAY = 1,
  SUBTYPE_NORMAL_ARRAY,
  SUBTYPE_UV_ARRAY,
  SUBTYPE_VERTEX_WEIGHT_ARRAY,
  SUBTYPE_INFLUENCE_MAP,
  SUBTYPE_TRANSFORM_HIERARCHY,
  SUBTYPE_FACE_INDICES,
  SUBTYPE_MATERIAL,
  SUBTYPE_TEXTURE_LIST,
  SUBTYPE_TRANSFORM_NODES,
  SUBTYPE_ANIMATION_TRACK,
  SUBTYPE_TRACK_PR,
  SUBTYPE_TRACK_R,
  SUBTYPE_MORPH_TARGET,
  SUBTYPE_MATERIAL_NODE_LIST,
  SUBTYPE_MATERIAL_SHADER_LIST,
  SUBTYPE_MATERIAL_SHADER,
  SUBTYPE_MATERIAL_BLENDRECT,
  SUBTYPE_PARAMETER_BLOCK,
  SUBTYPE_TRACK_FLOAT,
  SUBTYPE_TRACK_BFLOAT_UV,
  SUBTYPE_TRACK_RXYZ,
  SUBTYPE_TRACK_PRS,
  SUBTYPE_TRACK_PC,
  SUBTYPE_TRACK_RC,
  SUBTYPE_TRACK_SC,
  SUBTYPE_BIND_REFERENCE,
  SUBTYPE_TEXTURE_PARAMS,
  SUBTYPE_MORPH_TARGET_REFERENCE = 30,
  SUBTYPE_VECTOR3_UNKNOWN,
};

// Hands the next sub-block to `read(header, payload)`, which says whether it knows the type. Others are passed over.
template <class Read>
void ReadSubBlock(BinaryReader& view, Read&& read) {
  const BlockHeader header = view.Read<BlockHeader>();
  BinaryReader payload = Kru::GetLimitedReader(view, header.m_blockSize);
  if (read(header, payload)) return;
  if (!Kru::SkipUnknownBlockType) throw UnknownSubBlockTypeException(header.m_blockID, header.m_blockType);
  Kru::Skip(payload, header.m_blockSize);
}

template <class Read>
void ReadSubBlocks(BinaryReader& view, Read&& read) {
  while (Kru::HasNextBlockResource(view)) ReadSubBlock(view, read);
}

// As many values as the window has room for.
template <class T>
std::vector<T> ReadWholeArray(BinaryReader& payload) {
  return ReadArray<T>(payload, Kru::RemainingLength(payload) / std::int64_t(sizeof(T)));
}

// Writes a header and behind it what `write(payload)` writes.
template <class Write>
void WriteSubBlock(BinaryWriter& writer, std::uint16_t type, Write&& write, std::uint16_t id = NoBlockId) {
  MemoryStream buffer;
  BinaryWriter payload(buffer);
  write(payload);
  writer.Write<BlockHeader>({id, type, std::uint32_t(buffer.Length())}).WriteBytes(buffer.Data());
}

}  // namespace Tovani::Kru
