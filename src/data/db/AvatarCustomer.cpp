#include "data/db/AvatarCustomer.h"

#include "base/Format.h"
#include "data/db/Presets.h"
#include "data/db/Product.h"

namespace Tovani::KIV::DB {

std::string AvatarCustomer::PortraitPath() const { return Format("Images/2x/Request/moodboard/face/{0}.etc2.pvr", CustomerId); }

std::vector<std::shared_ptr<Product>> AvatarCustomer::PresetProductList() const {
  return presetProducts_.Or([this] { return PresetProducts(PresetProduct); });
}

std::vector<int> AvatarCustomer::PresetProductIdListWithZeroCost() const {
  std::vector<int> ids;
  for (const auto& product : PresetProductList())
    if (product->Amount == 0) ids.push_back(product->ProductId);
  return ids;
}

}  // namespace Tovani::KIV::DB
