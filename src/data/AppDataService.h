#pragma once
#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "core/NotifyProperty.h"
#include "data/DatabaseConnection.h"
#include "data/FilterElementViewModel.h"
#include "data/ReadOnce.h"

namespace SQLite { template <class Row> class TableQuery; }

namespace Tovani::KIV::DB {
class Animation;
class AppLibrary3dLayerConflicts;
class AvatarCustomer;
class Brand;
class Category;
class ColorTag;
class ContestGoal;
class Convertion;
class Deal;
class DealContent;
class DealTheme;
class FeatureTag;
class GeneralConfig;
class IAP;
class IAPPack;
class IAPPackContent;
class InboxMsg;
class Item;
class MetaCategory;
class Popup;
class Product;
}  // namespace Tovani::KIV::DB

// Answers what the game's catalogue holds: pages of products that meet the player's wishes, and the rows of every other
// table. Any thread may ask; each answer is made of new objects, but for the two lists that are shared: what their rows look
// up, the main thread asks.
class AppDataService : public NotifyPropertyBase {
  template <class Row> using Found = std::shared_ptr<Row>;  // none when there is no such row
  template <class Row> using List = std::vector<std::shared_ptr<Row>>;
  using Product = Tovani::KIV::DB::Product;

 public:
  explicit AppDataService(const std::string& path);
  void Close() override;

  // For services that have queries of their own.
  ::DatabaseConnection DatabaseConnection;
  const std::shared_ptr<SQLite::ISQLiteConnection> Connection;

  int GetProductCount();

  // A page of products, in an order that is drawn once for each run of the game; those of a single category or brand have an
  // order of their own. Without an offset and a count the page has all. What the player has bookmarked and what is new today
  // is left out, since the lists that show pages begin with both.
  List<Product> GetProducts(int offset, int count, const FilterElementList& filters);
  List<Product> GetProducts(const FilterElementList& filters) { return GetProducts(0, 0, filters); }
  List<Product> GetAllProducts(const FilterElementList& filters);  // those too
  List<Product> GetBookmarkedProducts(const FilterElementList& filters);

  // The products that come first. The others follow by their ids.
  const std::vector<int>& RandomOrder();
  const std::vector<int>& CategoryRandomOrder(int categoryId);
  const std::vector<int>& BrandRandomOrder(int brandId);
  int RanSeedBySession();

  // The SQL condition that stands for the wishes: empty, or beginning with " where ".
  static std::string GetFilterQuery(const FilterElementList& filters);
  static std::string CombineQuery(std::span<const std::string> parts);

  // The products that are new today, as the start of the game has chosen them.
  const std::vector<int>& DailyNewProductIds();
  const List<Product>& DailyNewProducts();
  List<Product> GetCurrentNewDailyProducts(const FilterElementList& filters);
  List<Product> GetNewDailyProducts(int limitCount, bool includedOwned, const FilterElementList& filters);  // never owned ones

  // A text that is no id finds nothing.
  List<Product> GetProductsByProductId(bool keepOrder, const std::vector<int>& ids);
  List<Product> GetProductsByProductId(bool keepOrder, const std::vector<std::string>& ids);
  List<Product> GetProductsByProductId(const std::vector<int>& ids) { return GetProductsByProductId(false, ids); }
  List<Product> GetProductsByProductId(const std::vector<std::string>& ids) { return GetProductsByProductId(false, ids); }
  Found<Product> GetProdcutByProdcutId(int productId);
  Found<Product> GetProdcutByItemId(int itemId);
  List<Product> GetProdcutByItemIds(const std::vector<int>& itemIds);
  List<Product> GetProdcutByCategoryId(int categoryId);
  List<Product> GetProdcutByBrandId(int brandId);
  SQLite::TableQuery<Product> GetProductsE();

  // The expression and the pose among these products, each of them or none.
  void GetAnimations(const std::function<void(Found<Product> expression, Found<Product> pose)>& callback,
                     const std::vector<std::string>& productIds);

  Found<Tovani::KIV::DB::Animation> GetAnimation(int animationId);
  Found<Tovani::KIV::DB::Item> GetItemByItemId(int itemId);  // throws when there is none
  List<Tovani::KIV::DB::Item> GetItemByItemId(const std::vector<int>& itemIds);
  List<Tovani::KIV::DB::Item> GetItemByItemId(const std::vector<std::string>& itemIds);
  std::map<std::string, Found<Tovani::KIV::DB::Item>> GetItems();  // the first ten, by name
  List<Tovani::KIV::DB::AppLibrary3dLayerConflicts> GetAppLibrary3DLayerConflict(const std::vector<int>& layerIds);
  List<Tovani::KIV::DB::AvatarCustomer> GetAvatarCustomerList();
  Found<Tovani::KIV::DB::AvatarCustomer> GetAvatarCustomerByCustomerId(int customerId);

  List<Tovani::KIV::DB::Brand> GetBrandList();
  List<Tovani::KIV::DB::Brand> GetBrandListByItemContentType(int itemContentType);
  Found<Tovani::KIV::DB::Brand> GetBrandById(int brandId);
  Found<Tovani::KIV::DB::MetaCategory> GetMetaCategory(int metaCategoryId);
  List<Tovani::KIV::DB::Category> GetCategory(int uiTabGroup);  // all below 1
  Found<Tovani::KIV::DB::Category> GetCategoryById(int categoryId);
  List<Tovani::KIV::DB::Category> GetCategoryById(const std::vector<std::string>& categoryIds);
  List<Tovani::KIV::DB::Category> GetCategoryByMetaCategoryId(int metaCategoryId);
  List<Tovani::KIV::DB::FeatureTag> GetFeatureTagList();
  List<Tovani::KIV::DB::FeatureTag> GetFeatureTagById(std::string_view ids);  // "3 ,12"
  Found<Tovani::KIV::DB::FeatureTag> GetFeatureTagById(int featureTagId);
  List<Tovani::KIV::DB::ColorTag> GetColorTagList();
  List<Tovani::KIV::DB::ColorTag> GetColorTagById(std::string_view ids);
  Found<Tovani::KIV::DB::ColorTag> GetColorTagById(int colorTagId);

  Found<Tovani::KIV::DB::GeneralConfig> GetGeneralConfig(std::string_view key);
  Found<Tovani::KIV::DB::Popup> GetPopup(std::string_view tag);
  Found<Tovani::KIV::DB::InboxMsg> GetInboxMsg(std::string_view tag);

  List<Tovani::KIV::DB::IAP> GetIAPList();
  List<Tovani::KIV::DB::Convertion> GetConvertionList();
  List<Tovani::KIV::DB::IAPPack> GetIAPPackList();
  List<Tovani::KIV::DB::IAPPackContent> GetIAPPackContentList(int iapPackId);
  List<Tovani::KIV::DB::DealTheme> GetDealThemeList();
  Found<Tovani::KIV::DB::DealTheme> GetDealTheme(int dealThemeId);
  Found<Tovani::KIV::DB::Deal> GetDeal(int dealId);
  List<Tovani::KIV::DB::Deal> GetDealListByTheme(int dealThemeId);  // as the theme orders them
  Found<Tovani::KIV::DB::Deal> GetDealByDealThemeId(int dealThemeId);
  Found<Tovani::KIV::DB::Deal> GetDealByProductId(int productId);
  List<Tovani::KIV::DB::DealContent> GetDealContentIdList(int dealId);
  const List<Tovani::KIV::DB::ContestGoal>& GetContestGoal();  // read once, shared by all who ask

 private:
  List<Product> QueryProducts(const std::string& sql, std::string_view context);
  List<Product> GetPage(int offset, int count, const FilterElementList& filters, const std::vector<int>& leftOut);
  List<Product> GetAmong(const std::vector<int>& ids, const FilterElementList& filters, std::string_view context);

  const std::vector<int>& OrderFor(const FilterElementList& filters);
  std::vector<int> OrderAmong(std::string_view column, int id);
  template <class Draw>
  std::vector<int> DrawOrder(int count, Draw&& idAt);

  ReadOnce<int> productCount_, seed_;
  ReadOnce<std::vector<int>> randomOrder_, dailyNewProductIds_;
  ReadOnceMap<int, std::vector<int>> categoryOrders_, brandOrders_;
  ReadOnce<List<Product>> dailyNewProducts_;
  ReadOnce<List<Tovani::KIV::DB::ContestGoal>> contestGoals_;
};
