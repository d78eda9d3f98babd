#pragma once
#include "dressup/FilterInfo.h"
#include "dressup/ProductScreens.h"
#include "engine/loop/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/LinearLayoutGroup.h"
#include "ui/lists/PackedGridAdapter.h"
#include "ui/lists/TreeListViewHandler.h"

// A wish that the player can tick.
class FilterRowViewModel : public TreeElementViewModel {
 public:
  using Filter = std::shared_ptr<FilterElementViewModel>;

  FilterRowViewModel(Filter wish, std::function<void(FilterRowViewModel&)> onSelected)
      : Wish(std::move(wish)), OnSelected(std::move(onSelected)) {}

  const Filter Wish;
  const std::function<void(FilterRowViewModel&)> OnSelected;
  void Select(bool selected) { IsSelected = selected, OnPropertyChanged<&TreeElementViewModel::IsSelected>(); }
  void OnSelectBtnClicked();
};

// A wish in force, above the tree. Some have no row there; those stay as long as the screen.
class FilterSelectedElementViewModel : public UICollectionViewModel {
 public:
  using Action = std::function<void(const FilterElementViewModel& wish)>;

  FilterSelectedElementViewModel(std::shared_ptr<FilterElementViewModel> wish, Action onClicked)
      : Wish(std::move(wish)), OnClicked(std::move(onClicked)) {}

  const std::shared_ptr<FilterElementViewModel> Wish;
  const Action OnClicked;
  bool hasPendingFlexibleWidthChange = true;
};

// What the player is looking for.
class FilterViewModel : public BaseViewModel {
 public:
  using Chips = std::vector<std::shared_ptr<FilterSelectedElementViewModel>>;
  using Wishes = std::vector<FilterRowViewModel::Filter>;

  void Init(FilterInfo filterInfo);
  void Reset();
  void Apply();  // hands over what is ticked

  const std::shared_ptr<TreeListDataHandler>& FilterTreeListDataHandler() const { return tree_; }
  const Chips& SelectedElementList() const { return chips_; }

 private:
  void AddGroup(std::string title, const Wishes& wishes);
  bool IsWanted(const FilterElementViewModel& wish) const;
  Wishes PurchasedDeals() const;
  Wishes Categories() const;
  static Wishes Brands();
  static Wishes Colors();
  static Wishes Features();
  Chips::value_type MakeChip(const FilterRowViewModel::Filter& wish);
  void UpdateFilterViewModel(FilterRowViewModel& row);
  void OnSelectedFilterClicked(const FilterElementViewModel& wish);

  FilterInfo filterInfo_;
  std::shared_ptr<TreeListDataHandler> tree_ = std::make_shared<TreeListDataHandler>();
  std::vector<std::shared_ptr<FilterRowViewModel>> rows_;
  Chips chips_;
};

class FilterElementHeaderView : public TreeHeaderElementView<TreeHeaderViewModel> {};

class FilterElementView : public TreeElementView<FilterRowViewModel> {
 public:
  Ref<::Text> Name;
  Ref<Image> ImageIcon, ColorIcon;
  Ref<Button> SelectBtn;
  Ref<Object> SelectImage;
  struct Fields : ViewFields<&FilterElementView::Name, &FilterElementView::ImageIcon, &FilterElementView::ColorIcon,
                             &FilterElementView::SelectBtn, &FilterElementView::SelectImage> {};

  void ShowItem() override;
};

class FilterSelectedElementView : public UICollectionView<FilterSelectedElementViewModel> {
 public:
  Ref<::Text> DisplayName;
  Ref<Button> Btn;
  Ref<HorizontalLayoutGroup> layout;
  struct Fields : ViewFields<&FilterSelectedElementView::DisplayName, &FilterSelectedElementView::Btn,
                             &FilterSelectedElementView::layout> {};

  using UICollectionView::SetItemData;
  void SetItemData(FilterSelectedElementViewModel* data, std::function<void()> onApplyFinish);
};

class FilterSelectionListAdapter : public PackedGridAdapter<FilterSelectedElementView> {};

class FilterView : public UIView<FilterViewModel>, public IDressupPanel {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;

  Ref<::RectTransform> Positioner;
  Ref<LoopListView> mLoopListView;
  Ref<FilterElementHeaderView> mStickeyHeadItem;
  Ref<::FilterSelectionListAdapter> FilterSelectionListAdapter;
  Ref<Button> ApplyBtn, ResetBtn, CloseBtn;
  struct Fields : ViewFields<&FilterView::Positioner, &FilterView::mLoopListView, &FilterView::mStickeyHeadItem,
                             &FilterView::FilterSelectionListAdapter, &FilterView::ApplyBtn, &FilterView::ResetBtn,
                             &FilterView::CloseBtn> {};

  void FinishInit() override;
  void MovePanel(float position) override;

 private:
  TreeListViewHandler<FilterElementHeaderView, FilterElementView> list_;
  Tween sliding_;
};
