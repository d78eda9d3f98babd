#include "data/db/IAPPackContent.h"

#include "base/Format.h"

namespace Tovani::KIV::DB {

std::string IAPPackContent::Image() const { return Format("{0}{1}_{2}.etc2.pvr", ImageRelativePath(), IAPPackId, Layer); }

}  // namespace Tovani::KIV::DB
