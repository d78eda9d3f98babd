#pragma once
#include "formats/kru/BlockResource.h"

namespace Tovani::Kru {

// Says how the blocks behind it are stored. Its name ends in the number: "kru_2".
class VersionBlock final : public BlockOf<VersionBlock, TYPE_VER> {
 private:
  void DeserializeCore(BinaryReader& reader) override;
  void SerializeCore(BinaryWriter& writer) const override { writer.WriteString(m_resourceName); }
};

}  // namespace Tovani::Kru
