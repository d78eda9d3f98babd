// The tabs of the dress-up screen, and the products that the player finds there.
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Brand.h"
#include "data/db/Career.h"
#include "data/db/Category.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/MetaCategory.h"
#include "data/stored/ContestRequirement.h"
#include "dressup/DressupViewModel.h"
#include "dressup/ProductScreens.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shop/DealService.h"
#include "shop/FilterView.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

using Tovani::KIV::DB::Category;
using Tovani::KIV::DB::MetaCategory;
using FirstStat = StatisticsService::FirstStat;

namespace {

auto& Catalogue() { return Service<AppDataService>(); }

// They are seen best from near by.
bool IsOnFace(int categoryId) {
  const bool isPaint = categoryId >= Category::Blush && categoryId <= Category::Eyelashes;
  return isPaint || categoryId == Category::MakeUpSetId || categoryId == Category::LensColorId || categoryId == Category::FaceShape ||
         categoryId == Category::Earrings || categoryId == Category::Expression;
}

// The first category that belongs to one of the tabs decides.
DressupMainTab TabOf(const FilterElementList& filters) {
  for (const auto& filter : filters) {
    const auto category = filter->Tag == FilterTag::Category ? Catalogue()->GetCategoryById(filter->Id) : nullptr;
    const int meta = category ? category->MetaCategoryId : 0;
    if (meta == MetaCategory::FashionId) return DressupMainTab::ProductTab;
    if (meta == MetaCategory::BeautyId || meta == MetaCategory::AccessoriesId) return DressupMainTab::LookTab;
  }
  return DressupMainTab::ProductTab;
}

bool HasIdOf(const auto& rows, int id, auto idOf) {
  return std::ranges::any_of(rows, [&](const auto& row) { return std::invoke(idOf, *row) == id; });
}

}  // namespace

// Tabs

SharedFilters& DressupViewModel::Filters() {
  SharedFilters& filters = filters_[tab_];
  if (!filters) filters = std::make_shared<FilterElementList>();
  return filters;
}

void DressupViewModel::OnMainToggled(DressupMainTab tab) {
  tab_ = tab;
  if (tab == DressupMainTab::LookTab) UserDataService()->LogFirstStat(ToText(FirstStat::TUTORIAL_MAKEUP_CLICKED));
  if (tab == DressupMainTab::PoseTab) UserDataService()->LogFirstStat(ToText(FirstStat::TUTORIAL_POSE_CLICKED));
  SetCategoryList();
  SetBrandList();
  OnPropertyChanged<&DressupViewModel::SelectMainTab>();
  if (Filters()->empty()) ShowCategories();
  else ShowProducts(Filters());
}

void DressupViewModel::SetCategoryList() {
  categoryHeaders_.clear();
  const auto texts = GlobalNamingText();
  if (tab_ == DressupMainTab::LookTab) {
    AddCategories("Accessories", texts->Accessories(), Catalogue()->GetCategoryByMetaCategoryId(MetaCategory::AccessoriesId));
    AddCategories("Beauty", texts->Beauty(), Catalogue()->GetCategoryByMetaCategoryId(MetaCategory::BeautyId));
  } else {
    AddCategories("Category", texts->Category(), Catalogue()->GetCategory(int(tab_)));
  }
  OnPropertyChanged<&DressupViewModel::CategoryHeaderVMList>();
}

// A career may offer only some of them.
void DressupViewModel::AddCategories(std::string id, std::string title, Rows<Category> categories) {
  const auto offered = Career() ? Career()->PresetCategory() : Rows<Category>();
  if (!offered.empty())
    std::erase_if(categories, [&](const auto& one) { return !HasIdOf(offered, one->CategoryId, &Category::CategoryId); });
  if (categories.empty()) return;
  auto& header = categoryHeaders_.emplace_back(std::make_shared<BasicHeaderViewModel>(std::move(id), std::move(title)));
  for (const auto& category : categories)
    header->Items.push_back(std::make_shared<BasicIconElementViewModel>(*category, [this](auto& icon) { OnCategorySelected(icon); }));
}

void DressupViewModel::SetBrandList() {
  brands_.clear();
  const bool isLimited = Career() && !Career()->PresetCategory().empty();
  if (!isLimited)
    for (const auto& brand : Catalogue()->GetBrandListByItemContentType(int(tab_)))
      brands_.push_back(std::make_shared<BasicIconElementViewModel>(*brand, [this](auto& icon) { OnCategorySelected(icon); }));
  OnPropertyChanged<&DressupViewModel::BrandVMList>();
}

void DressupViewModel::OnCategorySelected(BasicIconElementViewModel& icon) {
  if (icon.Tag == FilterTag::Category) {
    openedCategories_.insert(icon.Id);
    if (IsOnFace(icon.Id)) SetZoomLevel(2);
  }
  ShowProducts(
      std::make_shared<FilterElementList>(FilterElementList{std::make_shared<FilterElementViewModel>(icon.Tag, icon.Id, icon.ItemName)}));
}

void DressupViewModel::ShowCategories() {
  Filters() = std::make_shared<FilterElementList>();
  showsProducts_ = false;
  OnPropertyChanged<&DressupViewModel::ShowsProducts>();
  TeachNextCategory();
}

void DressupViewModel::ShowProducts(SharedFilters filters) {
  Filters() = std::move(filters);
  InitProductVMList();
  showsProducts_ = true;
  OnPropertyChanged<&DressupViewModel::ShowsProducts>();
}

void DressupViewModel::OnProductTabBackBtnClicked() {
  UIEffectManager::Instance()->DisableHighlight();
  wentBack_ = true;
  ShowCategories();
}

// Products

void DressupViewModel::InitProductVMList() {
  const FilterElementList& filters = *Filters();
  if (!filters.empty()) productTitle_ = filters.size() == 1 ? filters.front()->DisplayName : "*";
  products_.clear();
  pages_.Start(FiltersWithPresets());
  OnPropertyChanged<&DressupViewModel::ProductTitle>();
  ExplainWhenEmpty();
  OnPropertyChanged<&DressupViewModel::ProductVMList>();
}

std::string DressupViewModel::WishNames() {
  if (Filters()->empty()) return GlobalNamingText()->CapAll();
  std::string names;
  if (Filters()->size() > 1)
    for (const auto& wish : *Filters())
      if (wish->Tag != FilterTag::MetaCategory && !wish->DisplayName.empty()) names += (names.empty() ? "" : " · ") + wish->DisplayName;
  return names;
}

// A career may offer only certain products; then the list has those of the chosen category.
FilterElementList DressupViewModel::FiltersWithPresets() {
  FilterElementList filters = *Filters();
  const auto chosen = std::ranges::find(filters, FilterTag::Category, [](const auto& filter) { return filter->Tag; });
  const int category = chosen == filters.end() ? 0 : (*chosen)->Id;
  for (const auto& product : Career() ? Career()->PresetProduct() : Rows<Tovani::KIV::DB::Product>())
    if (category == 0 || product->CategoryId == category)
      filters.push_back(std::make_shared<FilterElementViewModel>(FilterTag::SpecificItem, product->ProductId));
  filters.push_back(std::make_shared<FilterElementViewModel>(FilterTag::IgnoreLevel, 1));  // AddTile() looks at it
  return filters;
}

DressupViewModel::Tiles DressupViewModel::FetchProductList() {
  const auto known = products_.size();
  pages_.Next();
  return {products_.begin() + std::ptrdiff_t(known), products_.end()};
}

static bool IsThere(const DressupElementViewModel& tile) {
  const bool isForHer = ProductPages::IsForAll(*tile.Product) && !tile.Product->IsLockedByLevel();
  return isForHer || tile.IsOwned() || tile.IsRented();
}

bool DressupViewModel::AddTile(const Product& product) {
  auto tile = std::make_shared<DressupElementViewModel>(product, [this](auto&) { UpdateElement(); });
  tile->ParentViewModel = this;
  if (!IsThere(*tile)) return false;
  products_.push_back(std::move(tile));
  return true;
}

bool DressupViewModel::RemoveGone() {
  if (std::erase_if(products_, [](const auto& tile) { return !IsThere(*tile); }) == 0) return false;
  ExplainWhenEmpty();
  return true;
}

void DressupViewModel::ExplainWhenEmpty() {
  dealWarning_ = products_.empty() ? WhyNothingShows() : "";
  OnPropertyChanged<&DressupViewModel::DealWarning>();
}

std::string DressupViewModel::WhyNothingShows() const {
  const auto texts = GlobalNamingText();
  const auto theme = ThemeOfTracked();
  return theme ? Format(texts->NoDealItem(), theme->Title()) : texts->Read("NothingFits", "Nothing here fits. Try another filter.");
}

// In which the contest's deals have what a requirement asks for; or none.
std::shared_ptr<Tovani::KIV::DB::DealTheme> DressupViewModel::ThemeOfTracked() const {
  const int theme = context_ ? context_->TargetDealThemeId() : 0;
  if (theme <= 0 || !trackedRequirement_) return nullptr;
  const auto& wanted = *trackedRequirement_;
  std::shared_ptr<Tovani::KIV::DB::Deal> found;
  for (const int id : {wanted.ProductOrId, wanted.ProductId}) {
    const auto product = id > 0 ? Catalogue()->GetProdcutByProdcutId(id) : nullptr;
    if (const auto deal = product ? product->Deal() : nullptr; deal && deal->DealThemeId == theme) found = deal;
  }
  for (const int id : {wanted.DealOrId, wanted.DealId})
    if (const auto deal = id > 0 ? Catalogue()->GetDeal(id) : nullptr) found = deal;
  return found ? found->DealTheme() : nullptr;
}

// Filters

void DressupViewModel::OnFilterClicked() {
  FilterInfo filter;
  filter.CategoryUIGroup = int(tab_);
  filter.SelectedFilterList = Filters();
  filter.Career = Career();
  filter.OnApply = Weakly(this, [this](const SharedFilters& filters, DressupMainTab) { OnFilterApplied(filters, tab_); });
  UIViewController::Instance().LoadView<FilterView>([&filter](auto&, auto& screen) { screen.Init(std::move(filter)); });
}

void DressupViewModel::OnFilterApplied(const SharedFilters& filters, DressupMainTab tab) {
  if (!filters) return;
  SetIsExpanded(true);
  if (tab == DressupMainTab::None) tab = TabOf(*filters);
  if (tab != tab_) OnMainToggled(tab);
  ShowProducts(filters);
}

// Deals

// Once it has been bought, the player sees what meets the requirement that led there.
void DressupViewModel::OnDealBtnClicked() {
  const int theme = context_->TargetDealThemeId();
  const auto goOn = Weakly(this, [this, theme] {
    if (trackedRequirement_ && !DealService::GetDealTheme(theme)) OnRequirementClicked(trackedFilters_, trackedRequirement_);
  });
  DealService::Show(DealService::GetDealTheme(theme), goOn);
}
