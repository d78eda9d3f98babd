#pragma once
#include "formats/kru/BlockResource.h"

namespace Tovani::Kru {

// A block that the game has no use for. It is passed over.
class NullBlock final : public BlockOf<NullBlock, TYPE_NULL> {
 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter&) const override {}
};

}  // namespace Tovani::Kru
