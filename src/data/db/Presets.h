#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Tovani::KIV::DB {

class Product;

// The ids in a column like ["12", "7"]: none for an empty one, an error for what is no such list.
std::vector<std::string> PresetIds(const std::optional<std::string>& column);

std::vector<std::shared_ptr<Product>> PresetProducts(const std::optional<std::string>& column);

}  // namespace Tovani::KIV::DB
