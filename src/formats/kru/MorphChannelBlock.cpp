#include "formats/kru/MorphChannelBlock.h"

#include <algorithm>

#include "base/Log.h"
#include "formats/kru/SubBlocks.h"

namespace Tovani::Kru {

void MorphChannelBlock::AddTarget(float percentage, Vertices vertices) {
  targetPercentageArray.push_back(percentage);
  targetArray.push_back(std::move(vertices));
  referenceArray.emplace_back();
}

void MorphChannelBlock::AddTargetReference(float percentage, std::string name) {
  AddTarget(percentage, nullptr);
  referenceArray.back() = std::move(name);
  isReference = true;
}

bool MorphChannelBlock::Fits(std::size_t vertexCount) const {
  return std::ranges::all_of(targetArray, [&](const Vertices& target) { return target && target->size() >= vertexCount; });
}

void MorphChannelBlock::DeserializeCore(BinaryReader& reader) {
  m_resourceName = reader.ReadString();
  channelName = reader.ReadString();
  const std::size_t announced = reader.Read<std::uint8_t>();
  ReadSubBlocks(reader, [&](const BlockHeader& header, BinaryReader& payload) {
    if (header.m_blockType != SUBTYPE_MORPH_TARGET && header.m_blockType != SUBTYPE_MORPH_TARGET_REFERENCE) return false;
    if (targetArray.size() == announced) throw std::out_of_range("a morph channel has more targets than it announces");
    const float percentage = payload.Read<float>();
    if (header.m_blockType == SUBTYPE_MORPH_TARGET_REFERENCE) AddTargetReference(percentage, payload.ReadString());
    else AddTarget(percentage, std::make_shared<std::vector<Vec3>>(ReadCountedArray<Vec3>(payload)));
    return true;
  });
  if (targetArray.size() == announced) return;
  LogWarning(Format("{0} has {1} of {2} morph targets", channelName, targetArray.size(), announced));
  AddTarget(0, nullptr);  // one place stands for all that are missing, however many the file claims
}

void MorphChannelBlock::SerializeCore(BinaryWriter& writer) const {
  writer.WriteString(m_resourceName).WriteString(channelName).Write<std::uint8_t>(std::uint8_t(targetArray.size()));
  for (std::size_t i = 0; i < targetArray.size(); ++i) {
    const bool refers = !referenceArray[i].empty();
    if (!refers && !targetArray[i]) continue;  // announced, but missing
    WriteSubBlock(writer, refers ? SUBTYPE_MORPH_TARGET_REFERENCE : SUBTYPE_MORPH_TARGET, [&](BinaryWriter& payload) {
      payload.Write<float>(targetPercentageArray[i]);
      if (refers) payload.WriteString(referenceArray[i]);
      else WriteCountedArray(payload, *targetArray[i]);
    });
  }
}

}  // namespace Tovani::Kru
