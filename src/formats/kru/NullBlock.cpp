#include "formats/kru/NullBlock.h"

#include "formats/kru/Kru.h"

namespace Tovani::Kru {

void NullBlock::DeserializeCore(BinaryReader& reader) { Kru::Skip(reader, Kru::RemainingLength(reader)); }

}  // namespace Tovani::Kru
