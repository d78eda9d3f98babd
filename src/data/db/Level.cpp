#include "data/db/Level.h"

#include "data/AppDataService.h"
#include "data/Localized.h"
#include "data/localization/Level.h"

namespace Tovani::KIV::DB {

std::shared_ptr<Localization::Level> Level::LevelLang() const {
  return lang_.Or([this] { return Localized<&LocalizationService::GetLevelById>(LevelId); });
}
std::string Level::LevelUpMessage() const { return TextOf<&Localization::Level::LevelUpMessage>(LevelLang()); }
std::string Level::ImagePath() const { return "Images/2x/Others/LevelUp.etc2.pvr"; }

namespace {

auto ProductsFor(std::initializer_list<FilterElementViewModel> wishes) {
  FilterElementList filters;
  for (const auto& wish : wishes) filters.push_back(std::make_shared<FilterElementViewModel>(wish));
  return Service<AppDataService>()->GetAllProducts(filters);
}

}  // namespace

std::vector<std::shared_ptr<Product>> Level::Products() const {
  return products_.Or([this] { return ProductsFor({{FilterTag::Level, LevelId}}); });
}
std::vector<std::shared_ptr<Product>> Level::NextLevelProducts() const {
  return nextLevelProducts_.Or([this] { return ProductsFor({{FilterTag::Level, LevelId + 1}, {FilterTag::IgnoreLevel, 1}}); });
}

}  // namespace Tovani::KIV::DB
