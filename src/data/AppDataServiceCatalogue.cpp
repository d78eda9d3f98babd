/*
 * Answers look-ups in the catalogue tables, each through the shared Connection, which must be open
 * before the first call because it is dereferenced unchecked. The look-ups come in three main
 * shapes: a whole table, the rows whose column equals one value, and the rows whose id is among
 * several. Callers get shared pointers to rows. A look-up of one row gives a null pointer when
 * nothing matches, except that of an item, which throws.
 */
#include <algorithm>

#include "data/AppDataService.h"
#include "data/LookUp.h"
#include "data/db/Animation.h"
#include "data/db/AppLibrary3dLayerConflicts.h"
#include "data/db/AvatarCustomer.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/ColorTag.h"
#include "data/db/ContestGoal.h"
#include "data/db/Convertion.h"
#include "data/db/Deal.h"
#include "data/db/DealContent.h"
#include "data/db/DealTheme.h"
#include "data/db/FeatureTag.h"
#include "data/db/GeneralConfig.h"
#include "data/db/IAP.h"
#include "data/db/IAPPack.h"
#include "data/db/IAPPackContent.h"
#include "data/db/InboxMsg.h"
#include "data/db/Item.h"
#include "data/db/MetaCategory.h"
#include "data/db/Popup.h"

using namespace Tovani::KIV::DB;

// Every table but that of the products.

template <class Row> using Found = std::shared_ptr<Row>;
// Copying such a list copies pointers, so a change to a row shows in every copy.
template <class Row> using List = std::vector<std::shared_ptr<Row>>;

// Assets

Found<Animation> AppDataService::GetAnimation(int animationId) {
  // The column is fixed at compile time by the member pointer, the value is bound at run time.
  return FirstBy<&Animation::AnimationId>(*Connection, animationId);
}

// Never returns null: an unknown id ends in std::out_of_range, so callers may use the result
// unchecked.
Found<Item> AppDataService::GetItemByItemId(int itemId) {
  if (auto item = FirstBy<&Item::ItemId>(*Connection, itemId)) return item;
  throw std::out_of_range(Format("there is no item {0}", itemId));
}
// Nothing here checks that every id was found, so match the rows by ItemId and not by their
// position in itemIds.
List<Item> AppDataService::GetItemByItemId(const std::vector<int>& itemIds) {
  return ListAmong<&Item::ItemId>(*Connection, itemIds);
}
List<Item> AppDataService::GetItemByItemId(const std::vector<std::string>& itemIds) { return GetItemByItemId(Numbers(itemIds)); }

std::map<std::string, Found<Item>> AppDataService::GetItems() {
  std::map<std::string, Found<Item>> items;
  // Without an "order by" it is up to SQLite which ten rows come. emplace keeps the first row of a
  // name, and rows without a name share the key "", so ten rows of which two are nameless give at
  // most nine entries.
  for (auto& item : Connection->Query<Item>("Select * from item limit 10")) items.emplace(item->ItemName.value_or(""), item);
  return items;
}

// Compares AppLibrary3dLayer1Id alone.
List<AppLibrary3dLayerConflicts> AppDataService::GetAppLibrary3DLayerConflict(const std::vector<int>& layerIds) {
  return ListAmong<&AppLibrary3dLayerConflicts::AppLibrary3dLayer1Id>(*Connection, layerIds);
}

List<AvatarCustomer> AppDataService::GetAvatarCustomerList() { return Connection->Table<AvatarCustomer>().ToList(); }
Found<AvatarCustomer> AppDataService::GetAvatarCustomerByCustomerId(int customerId) {
  return FirstBy<&AvatarCustomer::CustomerId>(*Connection, customerId);
}

// What products are sorted by

List<Brand> AppDataService::GetBrandList() { return Connection->Table<Brand>().ToList(); }
List<Brand> AppDataService::GetBrandListByItemContentType(int itemContentType) {
  return ListBy<&Brand::ItemContentType>(*Connection, itemContentType);
}
Found<Brand> AppDataService::GetBrandById(int brandId) { return FirstBy<&Brand::BrandId>(*Connection, brandId); }

Found<MetaCategory> AppDataService::GetMetaCategory(int metaCategoryId) {
  return FirstBy<&MetaCategory::MetaCategoryId>(*Connection, metaCategoryId);
}

// A group below 1 means no filter: 0 or -1 gives every category, 2 only those whose UITabGroup is
// 2.
List<Category> AppDataService::GetCategory(int uiTabGroup) {
  return uiTabGroup < 1 ? Connection->Table<Category>().ToList() : ListBy<&Category::UITabGroup>(*Connection, uiTabGroup);
}
Found<Category> AppDataService::GetCategoryById(int categoryId) {
  return FirstBy<&Category::CategoryId>(*Connection, categoryId);
}
List<Category> AppDataService::GetCategoryById(const std::vector<std::string>& categoryIds) {
  return ListAmong<&Category::CategoryId>(*Connection, Numbers(categoryIds));
}
List<Category> AppDataService::GetCategoryByMetaCategoryId(int metaCategoryId) {
  return ListBy<&Category::MetaCategoryId>(*Connection, metaCategoryId);
}

List<FeatureTag> AppDataService::GetFeatureTagList() { return Connection->Table<FeatureTag>().ToList(); }
// The argument's type picks the overload: a text such as "3" gives a list, the number 3 a single
// row or null.
List<FeatureTag> AppDataService::GetFeatureTagById(std::string_view ids) {
  return ListAmong<&FeatureTag::FeatureTagId>(*Connection, NumbersIn(ids));
}
Found<FeatureTag> AppDataService::GetFeatureTagById(int featureTagId) {
  return FirstBy<&FeatureTag::FeatureTagId>(*Connection, featureTagId);
}

List<ColorTag> AppDataService::GetColorTagList() { return Connection->Table<ColorTag>().ToList(); }
List<ColorTag> AppDataService::GetColorTagById(std::string_view ids) {
  return ListAmong<&ColorTag::ColorTagId>(*Connection, NumbersIn(ids));
}
Found<ColorTag> AppDataService::GetColorTagById(int colorTagId) {
  return FirstBy<&ColorTag::ColorTagId>(*Connection, colorTagId);
}

// Settings and texts by tag

Found<GeneralConfig> AppDataService::GetGeneralConfig(std::string_view key) {
  // The keys are those in GeneralConfigTag. An unknown key gives null.
  return FirstBy<&GeneralConfig::Key>(*Connection, key);
}
Found<Popup> AppDataService::GetPopup(std::string_view tag) { return FirstBy<&Popup::Tag>(*Connection, tag); }
Found<InboxMsg> AppDataService::GetInboxMsg(std::string_view tag) { return FirstBy<&InboxMsg::Tag>(*Connection, tag); }

// What is for sale

List<IAP> AppDataService::GetIAPList() { return Connection->Table<IAP>().ToList(); }
List<Convertion> AppDataService::GetConvertionList() { return Connection->Table<Convertion>().ToList(); }
List<IAPPack> AppDataService::GetIAPPackList() { return Connection->Table<IAPPack>().ToList(); }
List<IAPPackContent> AppDataService::GetIAPPackContentList(int iapPackId) {
  return ListBy<&IAPPackContent::IAPPackId>(*Connection, iapPackId);
}

List<DealTheme> AppDataService::GetDealThemeList() { return Connection->Table<DealTheme>().ToList(); }
Found<DealTheme> AppDataService::GetDealTheme(int dealThemeId) {
  return FirstBy<&DealTheme::DealThemeId>(*Connection, dealThemeId);
}

Found<Deal> AppDataService::GetDeal(int dealId) { return FirstBy<&Deal::DealId>(*Connection, dealId); }
List<Deal> AppDataService::GetDealListByTheme(int dealThemeId) {
  List<Deal> deals = ListBy<&Deal::DealThemeId>(*Connection, dealThemeId);
  // Sorts upwards by Order. Being stable, it leaves deals of equal Order as the query gave them:
  // 2, 1, 2 becomes 1, 2, 2 with both twos in their former sequence.
  std::ranges::stable_sort(deals, {}, &Deal::Order);
  return deals;
}
// Does not go through the sort by Order, so this need not be the first deal of GetDealListByTheme.
Found<Deal> AppDataService::GetDealByDealThemeId(int dealThemeId) {
  return FirstBy<&Deal::DealThemeId>(*Connection, dealThemeId);
}
Found<Deal> AppDataService::GetDealByProductId(int productId) {
  // The "in" yields a deal once even if its contents name the product twice, where a join would
  // repeat it. If product 7 is in deals 3 and 5, one of them comes back, and no order is asked
  // for.
  return SQLite::FirstOrDefault(Connection->Query<Deal>(
      "Select deal.* from deal where deal.deal_id in (select deal_content.deal_id from deal_content where deal_content.product_id = ?)",
      productId));
}
// Gives whole content rows, not bare ids.
List<DealContent> AppDataService::GetDealContentIdList(int dealId) { return ListBy<&DealContent::DealId>(*Connection, dealId); }

// The list stays in contestGoals_ and is handed out by reference, so copy it if it must outlive
// that.
const List<ContestGoal>& AppDataService::GetContestGoal() {
  return contestGoals_.Get([this] { return Connection->Table<ContestGoal>().ToList(); });
}
