#include "data/AppDataService.h"

#include <algorithm>
#include <array>
#include <random>

#include "data/DbLogExtensions.h"
#include "data/LookUp.h"
#include "data/db/Category.h"
#include "data/db/Product.h"
#include "player/UsedProductService.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"

using Tovani::KIV::DB::Product;
using Products = std::vector<std::shared_ptr<Product>>;

namespace {

constexpr int RandomPlaces = 50;  // drawn for each order; all other products follow behind

std::shared_ptr<UserData> Player() {
  const auto service = Service<UserDataService>().Get();
  return service ? service->UserData : nullptr;
}

// Conditions: each is empty when it asks for nothing.

std::vector<int> IdsOf(const FilterElementList& filters, FilterTag tag) {
  std::vector<int> ids;
  for (const auto& filter : filters)
    if (filter->Tag == tag) ids.push_back(filter->Id);
  return ids;
}

bool Has(const FilterElementList& filters, FilterTag tag) {
  return std::ranges::find(filters, tag, &FilterElementViewModel::Tag) != filters.end();
}

std::string Only(std::string_view column, const std::vector<int>& ids) {
  if (ids.empty()) return {};
  return Format(ids.size() == 1 ? "{0} = {1} " : "{0} in ({1}) ", column, IdList(ids));
}

std::string Without(std::string_view column, const std::vector<int>& ids) {
  if (ids.empty()) return {};
  return Format(ids.size() == 1 ? "{0} != {1} " : "{0} not in ({1}) ", column, IdList(ids));
}

std::string AnyOf(std::string_view test, const std::vector<int>& ids) {
  if (ids.empty()) return {};
  std::string text = " (";
  for (const int id : ids) text += (text.size() > 2 ? "OR " : "") + Format(test, id);
  return text + ") ";
}

std::string Among(const std::vector<int>& ids) { return Format("product_id in ({0}) ", IdList(ids)); }
std::string NotAmong(const std::vector<int>& ids) { return Format("product_id not in ({0}) ", IdList(ids)); }

std::string OwnedOrNot(const FilterElementList& filters, const UserData& player) {
  const bool owned = Has(filters, FilterTag::Owned), notOwned = Has(filters, FilterTag::NotOwned);
  if (owned == notOwned) return {};
  return owned ? Among(player.OwenedProducts) : NotAmong(player.OwenedProducts);
}

std::string UsedOrNot(const FilterElementList& filters) {
  const bool used = Has(filters, FilterTag::Used), unused = Has(filters, FilterTag::Unused);
  if (used == unused) return {};
  const auto service = Service<UsedProductService>().Get();
  std::vector<int> ids = service ? service->GetUsedProductIdList() : std::vector<int>();
  if (ids.empty()) ids = {-1};
  return used ? Among(ids) : NotAmong(ids);
}

std::string WithinLevel(const FilterElementList& filters, const UserData& player) {
  const auto ignored = IdsOf(filters, FilterTag::IgnoreLevel);
  if (std::ranges::find(ignored, 1) != ignored.end()) return {};
  return Format("unlock_level <= {0} ", player.UserLevel());
}

// One more condition behind those that are there.
std::string Further(const std::string& condition, const std::string& part) {
  return condition.size() > 1 ? " and " + part : AppDataService::CombineQuery(std::array{part});
}

std::string Places(const std::vector<int>& ids) {
  std::string places;
  for (int place = 0; const int id : ids) places += Format(" WHEN {0} THEN {1}", id, ++place);
  return places;
}

}  // namespace

AppDataService::AppDataService(const std::string& path) : Connection(DatabaseConnection.Open(path)) {}

void AppDataService::Close() {
  NotifyPropertyBase::Close();
  Connection->Close();
}

int AppDataService::GetProductCount() {
  return productCount_.Get([this] { return GetProductsE().Count(); });
}

// Orders

// The machine's clock: this is asked for on workers, and the game's clock belongs to the main thread.
int AppDataService::RanSeedBySession() {
  return seed_.Get([] { return DateTime::Now().Millisecond(); });
}

template <class Draw>
std::string AppDataService::RandomOrderOf(int count, Draw&& idAt) {
  std::mt19937 random{unsigned(RanSeedBySession())};
  std::uniform_int_distribution<int> places(0, count - 1);
  std::string order = " CASE product_id ";
  for (int i = 1; i <= RandomPlaces; ++i) order += Format("when {0} then {1} ", idAt(places(random)), i);
  return order + Format("ELSE {0} END", RandomPlaces + 1);
}

const std::string& AppDataService::RandomOrder() {
  return randomOrder_.Get([this] {
    const int count = std::max(GetProductCount(), 1);
    return RandomOrderOf(count, [](int place) { return place + 1; });
  });
}

std::string AppDataService::RandomOrderOf(const Products& products) {
  if (products.empty()) return RandomOrder();
  return RandomOrderOf(int(products.size()), [&](int place) { return products[std::size_t(place)]->ProductId; });
}

const std::string& AppDataService::CategoryRandomOrder(int categoryId) {
  return categoryOrders_.Get(categoryId, [&] { return RandomOrderOf(GetProdcutByCategoryId(categoryId)); });
}

const std::string& AppDataService::BrandRandomOrder(int brandId) {
  return brandOrders_.Get(brandId, [&] { return RandomOrderOf(GetProdcutByBrandId(brandId)); });
}

const std::string& AppDataService::OrderFor(const FilterElementList& filters) {
  const auto categories = IdsOf(filters, FilterTag::Category), brands = IdsOf(filters, FilterTag::Brand);
  if (categories.size() == 1) return CategoryRandomOrder(categories.front());
  if (brands.size() == 1) return BrandRandomOrder(brands.front());
  return RandomOrder();
}

// Pages

std::string AppDataService::CombineQuery(std::span<const std::string> parts) {
  std::string query;
  for (const auto& part : parts)
    if (!part.empty()) query += (query.empty() ? " where " : " and ") + part;
  return query;
}

std::string AppDataService::GetFilterQuery(const FilterElementList& filters) {
  if (filters.empty()) return {};
  const auto ids = [&](FilterTag tag) { return IdsOf(filters, tag); };
  const auto player = Player();
  const std::string parts[] = {
      Only("product_id", ids(FilterTag::SpecificItem)),
      Without("product_id", ids(FilterTag::NotSpecificItem)),
      AnyOf("category_id = {0} ", ids(FilterTag::Category)),
      AnyOf("brand_id = {0} ", ids(FilterTag::Brand)),
      AnyOf("feature_tags LIKE '%<{0}>%' ", ids(FilterTag::Feature)),
      AnyOf("color_tags LIKE '%<{0}>%' ", ids(FilterTag::Color)),
      player ? OwnedOrNot(filters, *player) : "",
      player ? UsedOrNot(filters) : "",
      Only("meta_category_id", ids(FilterTag::MetaCategory)),
      Only("unlock_level", ids(FilterTag::Level)),
      player ? WithinLevel(filters, *player) : "",
      Only("deal_id", ids(FilterTag::Deal)),
  };
  return CombineQuery(parts);
}

Products AppDataService::QueryProducts(const std::string& sql, std::string_view context) {
  SQLite::Transaction transaction(*Connection);
  auto products = DbLogExtensions::QueryLogged<Product>(*Connection, sql, context);
  transaction.Commit();
  return products;
}

Products AppDataService::GetPage(int offset, int count, const FilterElementList& filters, const std::vector<int>& leftOut) {
  const std::string condition = GetFilterQuery(filters);
  const std::string exclusion = leftOut.empty() ? "" : Further(condition, " " + NotAmong(leftOut));
  std::string limit;
  if (offset != 0 || count != 0) limit = offset < 1 ? Format(" limit {0}", count) : Format(" limit {0}, {1}", offset, count);
  return QueryProducts(Format("Select * from product {1} {0} ORDER BY {3} {2}", exclusion, condition, limit, OrderFor(filters)),
                       "AppDataService.GetProducts");
}

Products AppDataService::GetProducts(int offset, int count, const FilterElementList& filters) {
  const auto player = Player();
  return GetPage(offset, count, filters, player ? player->BookmarkedProducts : std::vector<int>());
}

Products AppDataService::GetAmong(const std::vector<int>& ids, const FilterElementList& filters, std::string_view context) {
  if (ids.empty()) return {};
  const std::string condition = GetFilterQuery(filters);
  return QueryProducts(Format("Select * from product {1} {0}", Further(condition, " " + Among(ids)), condition), context);
}

Products AppDataService::GetBookmarkedProducts(const FilterElementList& filters) {
  const auto player = Player();
  return player ? GetAmong(player->BookmarkedProducts, filters, "AppDataService.GetBookmarkedProducts") : Products();
}

// New today

const std::vector<int>& AppDataService::DailyNewProductIds() {
  return dailyNewProductIds_.Get([] {
    const auto preferences = Service<UserPreferenceService>().Get();
    return preferences ? preferences->GetList("DailyNew") : std::vector<int>();
  });
}

const Products& AppDataService::DailyNewProducts() {
  return dailyNewProducts_.Get([this] {
    Products products = GetProductsByProductId(DailyNewProductIds());
    std::ranges::shuffle(products, std::mt19937(std::random_device()()));
    return products;
  });
}

Products AppDataService::GetCurrentNewDailyProducts(const FilterElementList& filters) {
  return GetAmong(DailyNewProductIds(), filters, "AppDataService.GetCurrentNewDailyProducts");
}

Products AppDataService::GetNewDailyProducts(int limitCount, bool, const FilterElementList& filters) {
  const std::string condition = GetFilterQuery(filters);
  const auto player = Player();
  const bool ownsAny = player && !player->OwenedProducts.empty();
  return QueryProducts(Format("Select * from product {1} {0} order by random() {2}",
                              ownsAny ? Further(condition, " " + NotAmong(player->OwenedProducts)) : "", condition,
                              Format(" limit {0}", limitCount)),
                       "AppDataService.GetNewDailyProducts");
}

// By id

Products AppDataService::GetProductsByProductId(bool keepOrder, const std::vector<int>& ids) {
  if (ids.empty()) return {};
  std::string sql = Format("Select * from product where product_id in ({0})", IdList(ids));
  if (keepOrder) sql += " ORDER BY CASE product_id" + Places(ids) + " END";
  return Connection->Query<Product>(sql);
}

Products AppDataService::GetProductsByProductId(bool keepOrder, const std::vector<std::string>& ids) {
  return GetProductsByProductId(keepOrder, Numbers(ids));
}

std::shared_ptr<Product> AppDataService::GetProdcutByProdcutId(int productId) {
  return FirstBy<&Product::ProductId>(*Connection, productId);
}
std::shared_ptr<Product> AppDataService::GetProdcutByItemId(int itemId) { return FirstBy<&Product::ItemId>(*Connection, itemId); }
Products AppDataService::GetProdcutByItemIds(const std::vector<int>& itemIds) {
  return ListAmong<&Product::ItemId>(*Connection, itemIds);
}
Products AppDataService::GetProdcutByCategoryId(int categoryId) { return ListBy<&Product::CategoryId>(*Connection, categoryId); }
Products AppDataService::GetProdcutByBrandId(int brandId) { return ListBy<&Product::BrandId>(*Connection, brandId); }
SQLite::TableQuery<Product> AppDataService::GetProductsE() { return Connection->Table<Product>(); }

// What the player wears counts even when it is bookmarked.
void AppDataService::GetAnimations(const std::function<void(std::shared_ptr<Product>, std::shared_ptr<Product>)>& callback,
                                   const std::vector<std::string>& productIds) {
  using Tovani::KIV::DB::Category;
  FilterElementList worn;
  for (const int id : Numbers(productIds)) worn.push_back(std::make_shared<FilterElementViewModel>(FilterTag::SpecificItem, id));
  const auto find = [&](Category::Id category) {
    if (worn.empty()) return std::shared_ptr<Product>();
    FilterElementList filters = worn;
    filters.push_back(std::make_shared<FilterElementViewModel>(FilterTag::Category, category));
    return SQLite::FirstOrDefault(GetPage(0, 0, filters, {}));
  };
  const auto expression = find(Category::Expression);
  callback(expression, find(Category::PoseId));
}
