#include "shop/FilterView.h"

#include "core/extensions/RectTransformExtensions.h"
#include "dressup/SlidePanel.h"
#include "engine/ui/Theme.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/After.h"
#include "ui/AtlasManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<FilterElementHeaderView> registeredHeader;
static const Registered<FilterElementView> registeredRow;
static const Registered<FilterSelectedElementView> registeredChip;
static const Registered<FilterSelectionListAdapter> registeredChips;
static const Registered<FilterView> registered;
static const Sample<FilterView> sample([](auto& view) {
  UIViewController::Instance().TopOffset = Theme::Instance().Length("top bar");
  FilterInfo filter;
  filter.CategoryUIGroup = 1;
  filter.SelectedFilterList->push_back(std::make_shared<FilterElementViewModel>(FilterTag::Category, 7, "Coats & jackets"));
  filter.SelectedFilterList->push_back(std::make_shared<FilterElementViewModel>(FilterTag::NotOwned, 0, "Shop"));
  view.ViewModel().Init(filter);
  for (const int group : {2, 0}) view.ViewModel().FilterTreeListDataHandler()->ToggleItemExpand(group);
});

void FilterView::FinishInit() {
  FilterViewModel& model = ViewModel();
  RectTransformExtensions::Top(&RectTransform(), -UIViewController::Instance().TopOffset);
  list_.InitListView(*mLoopListView, model.FilterTreeListDataHandler(), "FilterElementHeaderView", "FilterElementView");
  list_.AddStickeyHeadHandler(*mStickeyHeadItem);
  Follow<&FilterViewModel::SelectedElementList>(FilterSelectionListAdapter);
  Follow<&FilterViewModel::SelectedElementList>(
      [this](const auto& chips) { FilterSelectionListAdapter->Owner().SetActive(!chips.empty()); });
  OnTap<&FilterView::ApplyBtn>([&model] { model.Apply(); });
  OnTap<&FilterView::ResetBtn>([&model] { model.Reset(); });
  OnTap<&FilterView::CloseBtn>([&model] {
    SoundManager::Instance()->Play(SoundTag::NormalButton);
    UIViewController::Instance().CloseView(&model);
  });
}

void FilterView::MovePanel(float position) {
  sliding_.Kill();
  sliding_ = SlidePanel(Positioner, position);
}

// Rows

void FilterElementView::ShowItem() {
  const FilterElementViewModel& wish = *ViewModel().Wish;
  const bool hasColor = wish.Color != FilterElementViewModel().Color;
  OnTap<&FilterElementView::SelectBtn>([this] { ViewModel().OnSelectBtnClicked(); });
  Follow<&TreeElementViewModel::IsSelected>(SelectImage);
  Name->SetText(wish.DisplayName);
  ColorIcon->Owner().SetActive(hasColor);
  ColorIcon->Color = wish.Color;
  ImageIcon->Owner().SetActive(!hasColor && !wish.IconPath.empty());
  ImageIcon->Color =
      wish.IconPath.find('/') == std::string::npos ? AtlasManager::Instance()->DarkTextColor : Color{1, 1, 1, 1};  // icons are white
  ImageBindAction::OnUnRegister(*ImageIcon);
  CustomBinding<Image>::OnValueChanged(*ImageIcon, wish.IconPath, {});
}

// Its width is known once its text is laid out.
void FilterSelectedElementView::SetItemData(FilterSelectedElementViewModel* data, std::function<void()> onApplyFinish) {
  UICollectionView::SetItemData(data, data->ItemIndex());
  DisplayName->SetText(data->Wish->DisplayName);
  OnTap<&FilterSelectedElementView::Btn>([this] { ViewModel().OnClicked(*ViewModel().Wish); });
  After(this, 0, std::move(onApplyFinish));
}
