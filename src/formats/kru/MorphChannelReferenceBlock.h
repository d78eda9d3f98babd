#pragma once
#include "engine/data/Math.h"
#include "formats/kru/BlockResource.h"

namespace Tovani::Kru {

// A morph target that channels refer to by its name.
class MorphChannelReferenceBlock final : public BlockOf<MorphChannelReferenceBlock, TYPE_MORPH_CHANNEL_REFERENCE> {
 public:
  std::shared_ptr<std::vector<Vec3>> vertexArray = std::make_shared<std::vector<Vec3>>();

 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override;
};

}  // namespace Tovani::Kru
