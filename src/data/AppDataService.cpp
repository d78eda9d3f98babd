#include "data/AppDataService.h"

#include <algorithm>
#include <array>
#include <random>

#include "base/Contains.h"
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
  std::erase_if(ids, [&](int id) { return !service->HasUsed(id); });  // fresh again
  if (ids.empty()) ids = {-1};
  return used ? Among(ids) : NotAmong(ids);
}

std::string WithinLevel(const FilterElementList& filters, const UserData& player) {
  const auto ignored = IdsOf(filters, FilterTag::IgnoreLevel);
  if (Contains(ignored, 1)) return {};
  return Format("unlock_level <= {0} ", player.UserLevel());
}

// One more condition behind those that are there.
std::string Further(const std::string& condition, const std::string& part) {
  return condition.size() > 1 ? " and " + part : AppDataService::CombineQuery(std::array{part});
}

// "(-2,12),(-1,7)": places before those of all ids.
std::string Places(const std::vector<int>& ids) {
  std::string places;
  for (int place = -int(ids.size()); const int id : ids) places += Format("{0}({1},{2})", places.empty() ? "" : ",", place++, id);
  return places;
}

}  // namespace

AppDataService::AppDataService(const std::string& path) : Connection(DatabaseConnection.Open(path, "product")) {}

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
std::vector<int> AppDataService::DrawOrder(int count, Draw&& idAt) {
  std::mt19937 random{unsigned(RanSeedBySession())};
  std::uniform_int_distribution<int> places(0, count - 1);
  std::vector<int> first;
  for (int i = 0; i < RandomPlaces; ++i)
    if (const int id = idAt(places(random)); !Contains(first, id)) first.push_back(id);
  return first;
}

const std::vector<int>& AppDataService::RandomOrder() {
  return randomOrder_.Get([this] {
    const int count = std::max(GetProductCount(), 1);
    return DrawOrder(count, [](int place) { return place + 1; });
  });
}

std::vector<int> AppDataService::OrderAmong(std::string_view column, int id) {
  const auto ids = Connection->Query(Format("select product_id from product where {0} = ? order by product_id", column), id);
  if (ids.empty()) return RandomOrder();
  return DrawOrder(int(ids.size()), [&](int place) { return int(std::get<std::int64_t>(ids[std::size_t(place)][0])); });
}

const std::vector<int>& AppDataService::CategoryRandomOrder(int categoryId) {
  return categoryOrders_.Get(categoryId, [&] { return OrderAmong("category_id", categoryId); });
}

const std::vector<int>& AppDataService::BrandRandomOrder(int brandId) {
  return brandOrders_.Get(brandId, [&] { return OrderAmong("brand_id", brandId); });
}

const std::vector<int>& AppDataService::OrderFor(const FilterElementList& filters) {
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
  const auto player = KnownPlayer();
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
      ids(FilterTag::ContestAward).empty() ? "" : Format("usage LIKE '%{0}%' ", Product::UsageContestAward),
  };
  return CombineQuery(parts);
}

Products AppDataService::QueryProducts(const std::string& sql, std::string_view context) {
  SQLite::Transaction transaction(*Connection);
  auto products = DbLogExtensions::QueryLogged<Product>(*Connection, sql, context);
  transaction.Commit();
  return products;
}

// The drawn products stand before all others, which follow by their ids: two parts that are found in order, so that only the
// page is read and nothing is sorted.
Products AppDataService::GetPage(int offset, int count, const FilterElementList& filters, const std::vector<int>& leftOut) {
  const std::string wishes = GetFilterQuery(filters);
  const std::string condition = wishes + (leftOut.empty() ? "" : Further(wishes, " " + NotAmong(leftOut)));
  const auto& first = OrderFor(filters);
  std::string limit;
  if (offset != 0 || count != 0) limit = offset < 1 ? Format(" limit {0}", count) : Format(" limit {0}, {1}", offset, count);
  return QueryProducts(Format("with drawn(place, id) as (values {0}) "
                              "Select place, product.* from drawn cross join product on product_id = id {1} union all "
                              "Select product_id, product.* from product {1} {2} order by place {3}",
                              Places(first), condition, Further(condition, NotAmong(first)), limit),
                       "AppDataService.GetProducts");
}

Products AppDataService::GetProducts(int offset, int count, const FilterElementList& filters) {
  std::vector<int> before = DailyNewProductIds();
  if (const auto player = KnownPlayer()) before.insert(before.end(), player->BookmarkedProducts.begin(), player->BookmarkedProducts.end());
  return GetPage(offset, count, filters, before);
}

Products AppDataService::GetAllProducts(const FilterElementList& filters) { return GetPage(0, 0, filters, {}); }

Products AppDataService::GetAmong(const std::vector<int>& ids, const FilterElementList& filters, std::string_view context) {
  if (ids.empty()) return {};
  const std::string condition = GetFilterQuery(filters);
  return QueryProducts(Format("Select * from product {1} {0} order by product_id", Further(condition, " " + Among(ids)), condition),
                       context);
}

Products AppDataService::GetBookmarkedProducts(const FilterElementList& filters) {
  const auto player = KnownPlayer();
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
  const auto player = KnownPlayer();
  const bool ownsAny = player && !player->OwenedProducts.empty();
  return QueryProducts(Format("Select * from product {1} {0} order by random() {2}",
                              ownsAny ? Further(condition, " " + NotAmong(player->OwenedProducts)) : "", condition,
                              Format(" limit {0}", limitCount)),
                       "AppDataService.GetNewDailyProducts");
}

// By id

Products AppDataService::GetProductsByProductId(bool keepOrder, const std::vector<int>& ids) {
  if (ids.empty()) return {};
  auto products = Connection->Query<Product>(Format("Select * from product where product_id in ({0})", IdList(ids)));
  if (keepOrder)
    std::ranges::sort(products, {}, [&](const auto& product) { return std::ranges::find(ids, product->ProductId) - ids.begin(); });
  return products;
}

Products AppDataService::GetProductsByProductId(bool keepOrder, const std::vector<std::string>& ids) {
  return GetProductsByProductId(keepOrder, Numbers(ids));
}

std::shared_ptr<Product> AppDataService::GetProdcutByProdcutId(int productId) {
  return GetProductsE().Where<&Product::ProductId>(productId).FirstOrDefault();
}
std::shared_ptr<Product> AppDataService::GetProdcutByItemId(int itemId) {
  return GetProductsE().Where<&Product::ItemId>(itemId).FirstOrDefault();
}
Products AppDataService::GetProdcutByItemIds(const std::vector<int>& itemIds) {
  if (itemIds.empty()) return {};
  return Connection->Query<Product>(Format("Select * from product where item_id in ({0})", IdList(itemIds)));
}
Products AppDataService::GetProdcutByCategoryId(int categoryId) {
  return GetProductsE().Where<&Product::CategoryId>(categoryId).ToList();
}
Products AppDataService::GetProdcutByBrandId(int brandId) { return GetProductsE().Where<&Product::BrandId>(brandId).ToList(); }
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
    return SQLite::FirstOrDefault(GetAllProducts(filters));
  };
  const auto expression = find(Category::Expression);
  callback(expression, find(Category::PoseId));
}
