#include "formats/kru/VersionBlock.h"

#include "base/Parse.h"

namespace Tovani::Kru {

void VersionBlock::DeserializeCore(BinaryReader& reader) {
  m_resourceName = reader.ReadString();
  const std::string_view name = m_resourceName;
  m_version = ParseInt(name.substr(name.find('_') + 1)).value_or(m_version);  // without a "_" the whole name
}

}  // namespace Tovani::Kru
