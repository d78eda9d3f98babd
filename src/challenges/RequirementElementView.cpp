#include "challenges/RequirementElementView.h"

#include "data/AppDataService.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/ColorTag.h"
#include "data/db/DealTheme.h"
#include "data/db/FeatureTag.h"
#include "data/db/MetaCategory.h"
#include "shell/ServiceManager.h"
#include "ui/AtlasManager.h"
#include "ui/UIEffectManager.h"

using namespace Tovani::KIV::DB;

static const Registered<RequirementElementView> registered;
static const Registered<RequirementList> registeredList;

namespace {

// These two colours have pictures.
constexpr int White = 8, ManyColors = 13;

struct Thing {
  std::string name, picture;
};

template <class Row, class Name, class Picture>
std::optional<Thing> Shown(const std::shared_ptr<Row>& row, Name name, Picture picture) {
  if (!row) return {};
  return Thing{std::invoke(name, *row), std::invoke(picture, *row)};
}

std::string ColorPicture(const ColorTag& tag) {
  return tag.ColorTagId == White        ? "Images/2x/Color/color_white_tag.etc2.pvr"
         : tag.ColorTagId == ManyColors ? "Images/2x/Color/multi_color.etc2.pvr"
                                        : "";
}

// None for what has left the catalogue.
std::optional<Thing> Find(FilterTag tag, int id) {
  auto& catalogue = Service<AppDataService>();
  switch (tag) {
    case FilterTag::Deal: return Shown(catalogue->GetDealTheme(id), &DealTheme::Title, [](const auto&) { return ""; });
    case FilterTag::MetaCategory: return Shown(catalogue->GetMetaCategory(id), &MetaCategory::LocaleDisplayName, &MetaCategory::ImagePath);
    case FilterTag::Brand: return Shown(catalogue->GetBrandById(id), &Brand::LocaleDisplayName, &Brand::BrandImagePath);
    case FilterTag::Category: return Shown(catalogue->GetCategoryById(id), &Category::LocaleDisplayName, &Category::CategoryImagePath);
    case FilterTag::SpecificItem: return Shown(catalogue->GetProdcutByProdcutId(id), &Product::LocaleName, &Product::Thumbnail);
    case FilterTag::Feature:
      return Shown(catalogue->GetFeatureTagById(id), &FeatureTag::LocaleDisplayName, &FeatureTag::FeatureTagThumbnail);
    case FilterTag::Color: return Shown(catalogue->GetColorTagById(id), &ColorTag::LocaleDisplayName, &ColorPicture);
    default: return {};
  }
}

Color ColorOf(const RequirementElementViewModel& row) {
  const auto colors = AtlasManager::Instance();
  if (row.FullfillCount == 0 || row.Type == RequirementType::Requirement) return colors->LightGrey;
  return row.Type == RequirementType::Bonus ? colors->PositiveColor : colors->NegativeColor;
}

}  // namespace

// The first thing that it names gives the picture, and a colour only when it asks for nothing else.
void RequirementElementViewModel::Describe(const Criteria& criteria) {
  for (const auto& [tag, id] : criteria) {
    const auto thing = id > 0 ? Find(tag, id) : std::nullopt;
    if (!thing) continue;
    const bool asksForColor = std::ranges::all_of(*FilterList, [](const auto& wish) { return wish->Tag == FilterTag::Color; });
    if (tag == FilterTag::Color && asksForColor) ShowColor(id, thing->picture);
    else if (tag != FilterTag::Color && IconPath.empty()) IconPath = thing->picture;
    FilterList->push_back(std::make_shared<FilterElementViewModel>(tag, id, thing->name));
  }
}

void RequirementElementViewModel::ShowColor(int colorId, const std::string& picture) {
  if (!IconPath.empty()) return;
  if (!picture.empty() && !Color) IconPath = picture;
  else if (picture.empty()) (Color ? OrColor : Color) = Service<AppDataService>()->GetColorTagById(colorId)->Color();
}

void RequirementElementViewModel::Hide() {
  Description = "???";
  IconPath = MainUIAtlas::GiftBox;
  Color = OrColor = {};
  IsBonusRevealed = false;
  FilterList = nullptr;
  FulfillStr.clear();
}

void RequirementElementView::ShowItem() {
  const RequirementElementViewModel& row = ViewModel();
  SelectRequirementBtn->Interactable = bool(row.OnRequirementClicked);
  OnTap<&RequirementElementView::SelectRequirementBtn>([this] { ViewModel().OnRequirementClicked(); });
  Message->SetText(row.Description);
  ShowPicture(row);
  ShowResult(row);
  if (row.Highlight) UIEffectManager::Instance()->Highlight(RectTransform(), false);
}

void RequirementElementView::ShowPicture(const RequirementElementViewModel& row) {
  Follow<&RequirementElementViewModel::IconPath>(ImageIcon);
  ImageIcon->Owner().SetActive(!row.IconPath.empty());
  for (const auto& [disc, color] : {std::pair{ColorIcon, row.Color}, {OrColorIcon, row.OrColor}}) {
    disc->Owner().SetActive(color.has_value());
    if (color) disc->Color = *color;
  }
}

// How far she meets it, and the points for that.
void RequirementElementView::ShowResult(const RequirementElementViewModel& row) {
  const auto colors = AtlasManager::Instance();
  New->SetActive(row.IsBonusRevealed && row.RewardScore.empty());
  RewardScoreText->Owner().SetActive(!row.RewardScore.empty() && !row.IsAvoided());
  RewardScoreText->SetText(row.RewardScore);
  RewardScoreText->Color = row.Type == RequirementType::Restriction ? colors->NegativeColor : colors->PositiveColor;
  TickGroup->SetActive(row.IsAvoided() || (row.EnableRequirementCheck && row.RewardScore.empty()));
  Ring->SetActive(row.Type == RequirementType::Requirement || row.IsAvoided());
  Tick->SetActive(row.IsMetRequirement || row.IsAvoided());
  FulfillText->SetText(row.FulfillStr);
  FulfillText->Color = ColorOf(row);
  FulfillText->Owner().SetActive(!row.FulfillStr.empty() && !row.IsAvoided());
}
