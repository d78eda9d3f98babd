#include "formats/ozu/MaterialCustomItem.h"

#include "base/Format.h"
#include "engine/data/Texture.h"

namespace Tovani::Ozu {

std::string MaterialCustomItem::ToString() const {
  const auto name = [](const std::shared_ptr<Texture>& texture) { return IsLive(texture) ? texture->Name : "none"; };
  return Format("{0}.{1}.{2}:{3}={4} [{5},{6}][{7},{8}]", matName, target, parameter, type, value, name(texture), name(texture2),
                name(undo_tex), name(undo_tex2));
}

}  // namespace Tovani::Ozu
