#pragma once
#include "engine/scene/Graveyard.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/lists/GridAdapter.h"
#include "ui/lists/ElementListAdapter.h"

enum class CellType { VALID, FOR_ROW_COMPLETION, IN_ROW_SEPARATING_CATEGORIES };

// A grid in sections: a row with the section's title, then as many rows of cells as it needs. The cell's model has an Id, a
// Type and its parentCategory; the header's model has Items, its cells. The header view stands in the row's template and has a
// Panel, which the other rows hide.
template <class TCell, class THeader>
class GroupedGridAdapter : public GridAdapter {
 public:
  using CellModel = typename TCell::ElementModel;
  using Category = std::shared_ptr<typename THeader::ElementModel>;
  struct Fields : GridAdapter::Fields {};

  std::vector<std::shared_ptr<CellModel>> Data;  // with the empty cells that titles and unfinished rows take

  void ResetData(std::vector<Category> categories) {
    Graveyard::Take(std::exchange(categories_, std::move(categories)));  // a tap on one of its cells may have led here
    Graveyard::Take(std::exchange(Data, {}));
    perRow_ = CellsInGroup();
    for (const Category& category : categories_) {
      AddEmpty(perRow_, CellType::IN_ROW_SEPARATING_CATEGORIES, category);
      Data.insert(Data.end(), category->Items.begin(), category->Items.end());
      AddEmpty((perRow_ - int(Data.size()) % perRow_) % perRow_, CellType::FOR_ROW_COMPLETION, category);
    }
    ResetItems(int(Data.size()), false, true);
  }

  void Furnish() {
    GridAdapter::Furnish();
    Ref<TCell> cell;
    layout::MakeTarget<TCell>(&cell, Owner(), NameOfType<TCell>());
    Ref<THeader> header;
    layout::MakeTarget<THeader>(&header, Owner(), "Row");
    ItemPrefab = &cell->Owner();
    CellGroupTemplate = &header->Owner();
    for (const auto& pattern : {ItemPrefab, CellGroupTemplate}) pattern->SetActive(false);
  }

 protected:
  struct RowHolder : CellGroupViewsHolder {
    Ref<THeader> View;
    Ref<ContentSizeFitter> contentSizeFitterComponent;  // a row with a title is higher
    void CollectViews() override {
      View = Root->Get<THeader>();
      contentSizeFitterComponent = &Root->GetOrAdd<ContentSizeFitter>();
      contentSizeFitterComponent->VerticalFit = FitMode::PreferredSize;
    }
  };

  std::unique_ptr<CellViewsHolder> CreateCellViewsHolder() override { return std::make_unique<CellViewsHolder>(); }
  std::unique_ptr<CellGroupViewsHolder> CreateCellGroupViewsHolder() override { return std::make_unique<RowHolder>(); }

  void UpdateCellViewsHolder(CellViewsHolder& holder) override {
    const auto& entry = Data[std::size_t(holder.ItemIndex)];
    const bool isCell = entry->Type == CellType::VALID;
    holder.Root->SetActive(isCell);
    if (isCell) holder.Root->template Get<TCell>()->SetItemData(entry.get(), holder.ItemIndex);
  }
  void UpdateCellGroupViewsHolder(CellGroupViewsHolder& holder) override {
    if (holder.ActiveCells == 0) return;
    const auto& first = Data[std::size_t(holder.Cells.front()->ItemIndex)];
    const auto& row = static_cast<RowHolder&>(holder);
    const bool isTitle = first->Type == CellType::IN_ROW_SEPARATING_CATEGORIES;
    row.View->Panel->SetActive(isTitle);
    if (isTitle) row.View->SetItemData(first->parentCategory.Get());
    ScheduleTwinPass();
  }
  void OnScrollViewSizeChanged() override {
    GridAdapter::OnScrollViewSizeChanged();
    if (CellsInGroup() != perRow_) ResetData(categories_);
  }

 private:
  void AddEmpty(int count, CellType type, const Category& category) {
    for (int i = 0; i < count; ++i) {
      auto cell = std::make_shared<CellModel>();
      cell->Id = -1;
      cell->Type = type;
      cell->parentCategory = category.get();
      Data.push_back(std::move(cell));
    }
  }

  std::vector<Category> categories_;
  int perRow_ = 0;
};
