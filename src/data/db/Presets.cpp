#include "data/db/Presets.h"

#include <stdexcept>

#include "base/Json.h"
#include "data/AppDataService.h"
#include "shell/ServiceManager.h"

namespace Tovani::KIV::DB {

std::vector<std::string> PresetIds(const std::optional<std::string>& column) {
  std::vector<std::string> ids;
  if (!column || column->empty()) return ids;
  if (!JsonText(*column).Root().Read(ids)) throw std::invalid_argument("no list of ids: " + *column);
  return ids;
}

std::vector<std::shared_ptr<Product>> PresetProducts(const std::optional<std::string>& column) {
  const auto ids = PresetIds(column);
  if (ids.empty()) return {};
  return Service<AppDataService>()->GetProductsByProductId(ids);
}

}  // namespace Tovani::KIV::DB
