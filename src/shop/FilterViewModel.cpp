#include <algorithm>

#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Brand.h"
#include "data/db/Career.h"
#include "data/db/Category.h"
#include "data/db/ColorTag.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/FeatureTag.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shop/DealThemeObject.h"
#include "shop/FilterView.h"
#include "ui/UIViewController.h"

namespace {

auto& Catalogue() { return Service<AppDataService>(); }

auto Wish(FilterTag tag, int id, std::string name, std::string icon = "") {
  return std::make_shared<FilterElementViewModel>(tag, id, std::move(name), std::move(icon));
}

template <class List>
List ByDisplayName(List rows) {
  std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->DisplayName.value_or(""); });
  return rows;
}

}  // namespace

void FilterRowViewModel::OnSelectBtnClicked() {
  Select(!IsSelected);
  OnSelected(*this);
}

void FilterViewModel::Init(FilterInfo filterInfo) {
  filterInfo_ = std::move(filterInfo);
  const auto texts = GlobalNamingText();
  AddGroup(texts->OwnedFilterTitle(),
           {Wish(FilterTag::Owned, 0, texts->Owned(), "icon-hanger"), Wish(FilterTag::NotOwned, 0, texts->Shop(), "icon-store")});
  AddGroup(texts->UnusedFilterTitle(),
           {Wish(FilterTag::Used, 0, texts->Used(), "icon-check"), Wish(FilterTag::Unused, 0, texts->Unused(), "icon-auto-fix")});
  AddGroup(texts->Deal(), PurchasedDeals());
  AddGroup(texts->Category(), Categories());
  AddGroup(texts->Brand(), Brands());
  AddGroup(texts->Color(), Colors());
  AddGroup(texts->Feature(), Features());
  for (const auto& wish : *filterInfo_.SelectedFilterList) chips_.push_back(MakeChip(wish));
}

// The tree

void FilterViewModel::AddGroup(std::string title, const Wishes& wishes) {
  if (wishes.empty()) return;
  const auto header = std::make_shared<TreeHeaderViewModel>();
  header->DisplayName = std::move(title);
  for (const auto& wish : wishes) {
    rows_.push_back(std::make_shared<FilterRowViewModel>(wish, [this](FilterRowViewModel& row) { UpdateFilterViewModel(row); }));
    rows_.back()->IsSelected = IsWanted(*wish);
    header->AddChild(rows_.back());
  }
  tree_->Addheader(header, false);
}

bool FilterViewModel::IsWanted(const FilterElementViewModel& wish) const {
  const auto& given = *filterInfo_.SelectedFilterList;
  return (wish.Tag == FilterTag::Category && wish.Id == filterInfo_.CategoryId) ||
         (wish.Tag == FilterTag::Brand && wish.Id == filterInfo_.BrandId) ||
         std::ranges::any_of(given, [&](const auto& one) { return *one == wish; });
}

FilterViewModel::Wishes FilterViewModel::PurchasedDeals() const {
  Wishes wishes;
  for (const auto& theme : Catalogue()->GetDealThemeList()) {
    const auto state = theme->DealThemeObject();
    if (!state || !state->IsPurchased) continue;
    if (const auto deals = theme->DealList(); !deals.empty())
      wishes.push_back(Wish(FilterTag::Deal, deals.front()->DealId, theme->Title()));
  }
  return wishes;
}

// A career may offer only some of them.
FilterViewModel::Wishes FilterViewModel::Categories() const {
  const auto& career = filterInfo_.Career;
  const auto offered = career ? career->PresetCategory() : std::vector<std::shared_ptr<Tovani::KIV::DB::Category>>();
  Wishes wishes;
  for (const auto& category : Catalogue()->GetCategory(filterInfo_.CategoryUIGroup)) {
    const bool isOffered = std::ranges::any_of(offered, [&](const auto& one) { return one->CategoryId == category->CategoryId; });
    if (offered.empty() || isOffered)
      wishes.push_back(Wish(FilterTag::Category, category->CategoryId, category->LocaleDisplayName(), category->CategoryImagePath()));
  }
  return wishes;
}

FilterViewModel::Wishes FilterViewModel::Brands() {
  Wishes wishes;
  for (const auto& brand : ByDisplayName(Catalogue()->GetBrandList()))
    wishes.push_back(Wish(FilterTag::Brand, brand->BrandId, brand->LocaleDisplayName()));
  return wishes;
}

FilterViewModel::Wishes FilterViewModel::Colors() {
  Wishes wishes;
  for (const auto& color : ByDisplayName(Catalogue()->GetColorTagList())) {
    wishes.push_back(Wish(FilterTag::Color, color->ColorTagId, color->LocaleDisplayName()));
    wishes.back()->Color = color->Color();
  }
  return wishes;
}

FilterViewModel::Wishes FilterViewModel::Features() {
  Wishes wishes;
  for (const auto& tag : ByDisplayName(Catalogue()->GetFeatureTagList()))
    wishes.push_back(Wish(FilterTag::Feature, tag->FeatureTagId, tag->LocaleDisplayName(), tag->FeatureTagThumbnail()));
  return wishes;
}

// What the player does

FilterViewModel::Chips::value_type FilterViewModel::MakeChip(const FilterRowViewModel::Filter& wish) {
  return std::make_shared<FilterSelectedElementViewModel>(wish, [this](const auto& clicked) { OnSelectedFilterClicked(clicked); });
}

void FilterViewModel::UpdateFilterViewModel(FilterRowViewModel& row) {
  const auto chip = std::ranges::find_if(chips_, [&](const auto& one) { return *one->Wish == *row.Wish; });
  if (row.IsSelected && chip == chips_.end()) chips_.push_back(MakeChip(row.Wish));
  if (!row.IsSelected && chip != chips_.end()) chips_.erase(chip);
  OnPropertyChanged<&FilterViewModel::SelectedElementList>();
}

void FilterViewModel::OnSelectedFilterClicked(const FilterElementViewModel& wish) {
  const auto row = std::ranges::find_if(rows_, [&](const auto& one) { return one->IsSelected && *one->Wish == wish; });
  if (row != rows_.end()) (*row)->OnSelectBtnClicked();
}

void FilterViewModel::Reset() {
  SoundManager::Instance()->Play(SoundTag::NormalButton);
  for (const auto& row : rows_)
    if (row->IsSelected) row->OnSelectBtnClicked();
}

void FilterViewModel::Apply() {
  const auto wishes = std::make_shared<FilterElementList>();
  for (const auto& row : rows_)
    if (row->IsSelected) wishes->push_back(row->Wish);
  SoundManager::Instance()->Play(SoundTag::NormalButton);
  if (filterInfo_.OnApply) filterInfo_.OnApply(wishes, DressupMainTab::None);
  UIViewController::Instance().CloseView(this, true);
}
