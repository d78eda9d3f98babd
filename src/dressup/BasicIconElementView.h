#pragma once
#include "data/FilterElementViewModel.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/lists/GroupedGridAdapter.h"

class BasicHeaderViewModel;
namespace Tovani::KIV::DB {
class Brand;
class Category;
}

// A category, a brand, or another thing that is chosen by its picture.
class BasicIconElementViewModel : public UICollectionViewModel {
 public:
  using Action = std::function<void(BasicIconElementViewModel& icon)>;

  BasicIconElementViewModel() = default;  // an empty cell
  BasicIconElementViewModel(FilterTag tag, int id, std::string iconName, std::string itemName, Action onClicked)
      : Tag(tag), Id(id), IconName(std::move(iconName)), ItemName(std::move(itemName)), OnBtnClicked(std::move(onClicked)) {}
  BasicIconElementViewModel(const Tovani::KIV::DB::Brand& brand, Action onClicked);
  BasicIconElementViewModel(const Tovani::KIV::DB::Category& category, Action onClicked);

  FilterTag Tag = FilterTag::None;
  int Id = 0;
  std::string IconName;  // a sprite of the main atlas, or the path of a picture
  std::string ItemName;
  Action OnBtnClicked;

  bool Selected() const { return selected_; }
  void SetSelected(bool selected) { selected_ = selected, OnPropertyChanged<&BasicIconElementViewModel::Selected>(); }

  bool Highlight = true;  // raised when a tutorial speaks of it

  // Its place in a grid with headers.
  Ref<BasicHeaderViewModel> parentCategory;
  CellType Type = CellType::VALID;

 private:
  bool selected_ = false;
};

class BasicIconElementView : public UICollectionView<BasicIconElementViewModel> {
 public:
  Ref<Button> Btn;
  Ref<Image> Icon;
  Ref<::Text> Name;
  Ref<Object> SelectedImage;
  Ref<::RectTransform> HighlightTarget;  // that a tutorial puts its frame around
  struct Fields : ViewFields<&BasicIconElementView::Btn, &BasicIconElementView::Icon, &BasicIconElementView::Name,
                             &BasicIconElementView::SelectedImage, &BasicIconElementView::HighlightTarget> {};

  void ShowItem() override;
};

// The same, as wide as a brand's name.
class BrandIconElementView : public BasicIconElementView {};

// A title over some of the cells.
class BasicHeaderViewModel : public BaseViewModel {
 public:
  BasicHeaderViewModel() = default;
  BasicHeaderViewModel(std::string id, std::string title) : Id(std::move(id)), Title(std::move(title)) {}

  std::string Id, Title;
  std::vector<std::shared_ptr<BasicIconElementViewModel>> Items;
};

class BasicHeaderView : public UIView<BasicHeaderViewModel> {
 public:
  using ElementModel = BasicHeaderViewModel;

  Ref<Object> Panel;
  Ref<::Text> Title;
  struct Fields : ViewFields<&BasicHeaderView::Panel, &BasicHeaderView::Title> {};

  void SetItemData(BasicHeaderViewModel* header) { Title->SetText(header->Title); }
};

class DressupCategoryListAdapter : public GroupedGridAdapter<BasicIconElementView, BasicHeaderView> {};
