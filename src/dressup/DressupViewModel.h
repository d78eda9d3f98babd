#pragma once
#include <set>

#include "dressup/BasicIconElementView.h"
#include "dressup/DressupElementViewModel.h"
#include "dressup/FilterInfo.h"
#include "dressup/IDressupContext.h"
#include "dressup/ProductPages.h"

namespace Tovani::KIV::DB {
class Category;
class ContestRequirement;
class DealTheme;
}

// What the second stage of the career teaches, in this order. One hint shows at a time.
enum class DressupHint {
  None, ReadRequirements, FirstProduct, ReadRequirementsAgain, SecondProduct, WornItems, TakeOff, Undo, LeaveWornItems, FirstZoom,
  SecondZoom, ThirdZoom, Rotation, OtherRequirements
};

// The one screen in which she is dressed: for a challenge, or for the player's own picture.
class DressupViewModel : public BaseViewModel {
 public:
  using Tiles = std::vector<std::shared_ptr<DressupElementViewModel>>;
  using Icons = std::vector<std::shared_ptr<BasicIconElementViewModel>>;
  using Headers = std::vector<std::shared_ptr<BasicHeaderViewModel>>;

  // Opening and closing. One of the first two is called as soon as the screen is there.
  void Init(std::shared_ptr<IDressupContext> context = nullptr);
  void InitProfileSnapShot();
  void OnBackBtnClicked();  // out of the photo, else out of the screen, with the outfit kept for the next time
  void LeaveFor(std::function<void()> next);  // closes the screen behind a curtain and goes on there
  void Close() override;
  const std::shared_ptr<IDressupContext>& Context() const { return context_; }  // none for the player's picture
  std::shared_ptr<Tovani::KIV::DB::Career> Career() const { return context_ ? context_->Career() : nullptr; }
  bool IsDressed() const { return isDressed_; }  // before that there is nothing to judge

  // The tabs. Each shows its categories and brands or, once one of them is chosen, what meets its filters.
  DressupMainTab SelectMainTab() const { return tab_; }
  bool ShowsProducts() const { return showsProducts_; }
  const Headers& CategoryHeaderVMList() const { return categoryHeaders_; }
  const Icons& BrandVMList() const { return brands_; }
  void OnMainToggled(DressupMainTab tab);
  void OnProductTabBackBtnClicked();

  // Products: the bookmarked and the new ones first, then page after page.
  const Tiles& ProductVMList() const { return products_; }
  bool RemoveGone();  // what left with a bought deal: the rest of its theme. True if there was any
  Tiles FetchProductList();  // the next page; nothing at the end
  const std::string& ProductTitle() const { return productTitle_; }
  std::string WishNames();  // where the title isn't one wish: "Casual, Romantic" for its star, "All" without any
  const std::string& DealWarning() const { return dealWarning_; }  // why there are none, and which deal has what a requirement asks for
  bool ShowProductTabFilterBtn() const { return showsFilter_; }
  void OnFilterClicked();
  void OnFilterApplied(const SharedFilters& filters, DressupMainTab tab = DressupMainTab::None);  // none: the tab that has them
  void OnDealBtnClicked();

  // Her outfit. Whoever changes it says so: UpdateElement(). What the player has of it is followed.
  void UpdateElement();
  bool LookChanged = true;  // raised for everything that shows it
  void UndoBtnClicked();
  void RedoBtnClicked();
  void UserEquipmentClicked();  // opens the list of what she wears, or closes it
  void OnPreviewOpened();
  std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> NotOwnedItems() const;  // among what she wears; customers keep their own clothes
  std::vector<std::shared_ptr<Tovani::KIV::DB::Product>> ItemsToBuy() const;     // those of them that aren't rented either
  int UnownedProductCount() const { return unownedProducts_; }

  // The panel beside her, with all that lies over it. It comes in by itself for what opens there, and makes room for the photo.
  bool IsExpanded() const { return isExpanded_; }
  void SetIsExpanded(bool expanded);

  // What the challenge asks for
  int TotalRequirements() const { return totalRequirements_; }
  int RequirementMet() const { return requirementsMet_; }
  bool IsAllRequirementMet() const { return firstCheckDone_ && requirementsMet_ >= totalRequirements_; }
  bool IsHiddenBonusMet() const { return isHiddenBonusMet_; }
  void SetIsHiddenBonusMet(bool met) { isHiddenBonusMet_ = met, OnPropertyChanged<&DressupViewModel::IsHiddenBonusMet>(); }
  void CheckRequirement();
  void OnReviewBtnClicked();
  // The player wants to see what would meet one of them.
  using ContestRequirement = std::shared_ptr<Tovani::KIV::DB::ContestRequirement>;
  void OnRequirementClicked(const SharedFilters& filters, ContestRequirement requirement = nullptr);
  const ContestRequirement& TrackingContestRequirement() const { return trackedRequirement_; }

  // How near she is, from 0 to 2, and the photo
  int ZoomLevel() const { return zoomLevel_; }
  void SetZoomLevel(int level) { zoomLevel_ = level, OnPropertyChanged<&DressupViewModel::ZoomLevel>(); }
  bool ShowSnapShotBtn() const { return isTakingPhoto_; }
  bool ShowProfileSnapShotReadyBtn() const { return isForProfilePicture_ && !isTakingPhoto_; }
  void GotoContestSnapShot();
  void OnProfileSnapShotReadyBtnClicked();
  void LeaveSnapShot();
  void OnSnapShotBtnClicked();

  // What beginners are shown
  DressupHint Hint() const { return hint_; }
  void CheckAndEnableTutorial();
  void OnZoomFinished();  // by the player
  void OnDragX(float step);
  bool HighlightBack = true, HightLightLookTab = true, HighlightPoseTab = true;  // raised when the next step is there

 private:
  template <class Row> using Rows = std::vector<std::shared_ptr<Row>>;
  using Product = std::shared_ptr<Tovani::KIV::DB::Product>;

  // Opening
  std::string OutfitKey() const;
  std::vector<int> FirstOutfit() const;
  void WearLastTimeDressing(const std::vector<int>& productIds);
  void OnInitWearFinished();
  void ShowFirstPopup();
  void KeepOutfit() const;
  void PutAway();

  // Lists
  SharedFilters& Filters();
  void SetCategoryList();
  void AddCategories(std::string id, std::string title, Rows<Tovani::KIV::DB::Category> categories);
  void SetBrandList();
  void OnCategorySelected(BasicIconElementViewModel& icon);
  void ShowCategories();
  void ShowProducts(SharedFilters filters);
  FilterElementList FiltersWithPresets();
  void InitProductVMList();
  bool AddTile(const Product& product);
  std::string WhyNothingShows() const;
  void ExplainWhenEmpty();
  std::shared_ptr<Tovani::KIV::DB::DealTheme> ThemeOfTracked() const;

  // Requirements and lessons
  void OnRequirementsCounted(int met, int total);
  void TeachNextTab();
  void TeachNextCategory();
  void HighlightCategory(int categoryId);
  void SetHint(DressupHint hint) { hint_ = hint, OnPropertyChanged<&DressupViewModel::Hint>(); }
  bool IsSecondCareer() const;
  void SetTakingPhoto(bool isTaking, int zoomLevel);

  std::shared_ptr<IDressupContext> context_;
  bool isDressed_ = false, isForProfilePicture_ = false, isTakingPhoto_ = false;
  int zoomLevel_ = 0;
  bool isExpanded_ = true;

  DressupMainTab tab_ = DressupMainTab::None;
  std::map<DressupMainTab, SharedFilters> filters_;  // as the player left each tab
  bool showsProducts_ = false, showsFilter_ = true;
  Headers categoryHeaders_;
  Icons brands_;
  Tiles products_;
  ProductPages pages_{24, [this](const Product& product) { return AddTile(product); }};
  std::string productTitle_, dealWarning_;

  int unownedProducts_ = 0;
  int totalRequirements_ = 0, requirementsMet_ = 0;
  bool isHiddenBonusMet_ = false, isChecking_ = false, firstCheckDone_ = false;
  ContestRequirement trackedRequirement_;
  SharedFilters trackedFilters_;  // for products that meet it

  DressupHint hint_ = DressupHint::None;
  std::set<int> openedCategories_;
  bool wentBack_ = false;
  float draggedX_ = 0;
};
