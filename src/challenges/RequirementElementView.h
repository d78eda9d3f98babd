#pragma once
#include "challenges/RequirementType.h"
#include "data/db/Product.h"
#include "data/stored/RequirementMatcher.h"
#include "dressup/FilterInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/MainUIAtlas.h"
#include "ui/lists/ElementRows.h"

namespace Tovani::KIV::DB { class ContestRequirement; }

// One thing that a challenge asks of a look: a picture of it, and how far she is. Contests, careers, requests and battles keep
// theirs in tables of their own.
class RequirementElementViewModel : public UICollectionViewModel {
 public:
  RequirementElementViewModel() = default;
  template <class Row>
  explicit RequirementElementViewModel(const Row& row) : RequireIndex(IndexOf(row)) {
    if constexpr (requires { row.Description(); }) Description = row.Description();
    else Description = row.Description.value_or("");
    Describe(CriteriaOf(row));
    if (row.isaward > 0 && IconPath.empty() && !Color) IconPath = MainUIAtlas::Challenges;
    if (row.isaward > 0) FilterList->push_back(std::make_shared<FilterElementViewModel>(FilterTag::ContestAward, 1, Description));
  }

  // It asks for nothing.
  explicit RequirementElementViewModel(std::string description) : Description(std::move(description)), IsMetRequirement(true) {}

  int RequireIndex = 0;
  std::string Description;
  std::string IconPath;  // or the name of a sprite
  std::optional<::Color> Color, OrColor;  // in place of a picture
  SharedFilters FilterList = std::make_shared<FilterElementList>();  // for products that would meet it; none for a secret

  // Only where a look is reviewed.
  bool EnableRequirementCheck = false, IsMetRequirement = false;
  ::RequirementType Type = RequirementType::Requirement;
  int FullfillCount = 0;
  std::string FulfillStr;  // "1/3", or "x2" where nothing has to be met
  int Points = 0;
  std::string RewardScore;  // "+50", once the look has been judged
  bool IsAvoided() const { return Type == RequirementType::Restriction && Points == 0 && !RewardScore.empty(); }
  bool IsBonusRevealed = false;  // a secret that has come out; in battles none is kept
  void Hide();                   // it becomes one
  using Look = std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>;
  template <class Row>
  void Check(Row& row, const Look& look) {
    EnableRequirementCheck = true;
    const bool isMet = RequirementMatcher::IsMet(row, look);
    FullfillCount = row.FullfillCount;
    if constexpr (requires { row.RequirementType; }) Type = ::RequirementType(row.RequirementType);
    if constexpr (requires { row.HiddenTag; }) IsBonusRevealed = row.HiddenTag && Type == RequirementType::Bonus;
    IsMetRequirement = isMet && Type == RequirementType::Requirement;
    if (Type != RequirementType::Requirement) FulfillStr = Format("x{0}", FullfillCount);
    else if (!isMet && row.Quantity > 0) FulfillStr = Format("{0}/{1}", FullfillCount, row.Quantity);
  }
  template <class Row>
  static int IndexOf(const Row& row) {
    if constexpr (requires { row.requireIndex; }) return row.requireIndex;
    else return row.RequireIndex;
  }
  std::shared_ptr<Tovani::KIV::DB::ContestRequirement> Tracked;  // stays in sight while she is dressed for it; contests only
  std::function<void()> OnRequirementClicked;  // none: it can't be chosen
  bool Highlight = false;                      // a beginner is to choose it

 private:
  using Criteria = std::vector<std::pair<FilterTag, int>>;

  template <class Row>
  static Criteria CriteriaOf(const Row& row) {
    Criteria all;
    if constexpr (requires { row.DealId; }) all = {{FilterTag::Deal, row.DealId}, {FilterTag::Deal, row.DealOrId}};
    all.insert(all.end(), {{FilterTag::MetaCategory, row.MetaId}, {FilterTag::MetaCategory, row.MetaOrId},
                           {FilterTag::Brand, row.BrandId}, {FilterTag::Brand, row.BrandOrId},
                           {FilterTag::Category, row.CatSubId}, {FilterTag::Category, row.CatSubOrId},
                           {FilterTag::SpecificItem, row.ProductId}, {FilterTag::SpecificItem, row.ProductOrId},
                           {FilterTag::Feature, row.FeatureId}, {FilterTag::Feature, row.FeatureOrId},
                           {FilterTag::Color, row.ColorId}, {FilterTag::Color, row.ColorOrId}});
    return all;
  }
  void Describe(const Criteria& criteria);
  void ShowColor(int colorId, const std::string& picture);
};

class RequirementElementView : public UICollectionView<RequirementElementViewModel> {
 public:
  Ref<Button> SelectRequirementBtn;
  Ref<Image> ImageIcon, ColorIcon, OrColorIcon;
  Ref<::Text> Message, FulfillText, RewardScoreText;
  Ref<Object> TickGroup, Ring, Tick, New;
  struct Fields : ViewFields<&RequirementElementView::SelectRequirementBtn, &RequirementElementView::ImageIcon,
                             &RequirementElementView::ColorIcon, &RequirementElementView::OrColorIcon, &RequirementElementView::Message,
                             &RequirementElementView::FulfillText, &RequirementElementView::RewardScoreText,
                             &RequirementElementView::TickGroup, &RequirementElementView::Ring, &RequirementElementView::Tick,
                             &RequirementElementView::New> {};

  void ShowItem() override;

 private:
  void ShowPicture(const RequirementElementViewModel& row);
  void ShowResult(const RequirementElementViewModel& row);
};

class RequirementList : public ElementRows<RequirementElementView> {
 public:
  // In the order that the challenge gives them. With a look they are checked.
  template <class Row>
  static Items Of(std::vector<std::shared_ptr<Row>> requirements, const std::optional<RequirementElementViewModel::Look>& look = {}) {
    std::ranges::stable_sort(requirements, {}, [](const auto& one) { return RequirementElementViewModel::IndexOf(*one); });
    Items rows;
    for (const auto& one : requirements) {
      rows.push_back(std::make_shared<RequirementElementViewModel>(*one));
      if (look) rows.back()->Check(*one, *look);
      if constexpr (std::same_as<Row, Tovani::KIV::DB::ContestRequirement>) rows.back()->Tracked = one;
    }
    return rows;
  }
};
