#include "formats/ozu/MaterialCustomItem.h"

#include "base/Format.h"

namespace Tovani::Ozu {

std::string MaterialCustomItem::ToString() const { return Format("{0}.{1}.{2}:{3}={4}", matName, target, parameter, type, value); }

}  // namespace Tovani::Ozu
