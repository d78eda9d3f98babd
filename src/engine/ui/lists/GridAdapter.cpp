#include "engine/ui/lists/GridAdapter.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/LinearLayoutGroup.h"

int GridAdapter::CellsInGroup() const {
  if (CellsPerGroup > 0 || !ItemPrefab) return std::max(1, CellsPerGroup);
  const Axis across = Other(ListAxis());
  const float room = Along(Scroll().Viewport->Size(), across) + CellSpacing, cell = Along(ItemPrefab->UiRect().Size(), across);
  return std::max(1, int((room + 0.01f) / (cell + CellSpacing)));
}

void GridAdapter::ResetItems(int count, bool keepEndEdge, bool keepVelocity) {
  cells_ = std::max(count, 0);
  inGroup_ = CellsInGroup();
  ListAdapter::ResetItems(Groups(), keepEndEdge, keepVelocity);
}

// At the end only the row changes that had room left.
void GridAdapter::InsertItems(int index, int count, bool keepEndEdge, bool keepVelocity) {
  if (cells_ == 0 || index < cells_ || keepEndEdge) return ResetItems(cells_ + count, keepEndEdge, keepVelocity);
  const int groups = Groups();
  const bool hadRoom = cells_ % inGroup_ != 0;
  cells_ += count;
  ListAdapter::InsertItems(groups, Groups() - groups, false, keepVelocity);
  if (hadRoom) core_.Refresh(groups - 1);
}

void GridAdapter::OnScrollViewSizeChanged() {
  core_.ForgetTemplate("");  // its cells stand elsewhere now
  ResetItems(cells_);
}

// Rows

float GridAdapter::FreeInRow() const {
  const Axis across = Other(ListAxis());
  const float cells = Along(ItemPrefab->UiRect().Size(), across) * float(inGroup_) + CellSpacing * float(inGroup_ - 1);
  return std::max(0.f, Along(Scroll().Viewport->Size(), across) - cells);
}

void GridAdapter::ArrangeGroup(Object& row) {
  LinearLayoutGroup* group = nullptr;
  if (ListAxis() == Axis::Vertical) group = &row.GetOrAdd<HorizontalLayoutGroup>();
  else group = &row.GetOrAdd<VerticalLayoutGroup>();
  group->Spacing = CellSpacing;
  (ListAxis() == Axis::Vertical ? group->Padding.x : group->Padding.w) = RowMargin < 0 ? FreeInRow() / 2 : RowMargin;
  group->ControlWidth = group->ControlHeight = false;
}

std::unique_ptr<ItemViewsHolder> GridAdapter::CreateViewsHolder(int itemIndex) {
  if (!CellGroupTemplate && !plainRow_) {
    plainRow_ = std::make_unique<Object>("Row");
    RectTransform& row = plainRow_->UiRect();
    row.AnchorMin = {0, 0};
    row.AnchorMax = With({1, 1}, ListAxis(), 0);
    row.SizeDelta = With({}, ListAxis(), ItemSize());
  }
  auto group = CreateCellGroupViewsHolder();
  group->Init(CellGroupTemplate ? *CellGroupTemplate : *plainRow_, ContentObject(), itemIndex);
  ArrangeGroup(*group->Root);
  return group;
}

void GridAdapter::AddCell(CellGroupViewsHolder& group) {
  auto cell = CreateCellViewsHolder();
  cell->Init(*ItemPrefab, *group.Root, -1);
  if (RowMargin >= 0) {
    const Axis across = Other(ListAxis());
    RectTransform& rect = cell->Root->UiRect();
    rect.SetSize(With(rect.Size(), across, Along(rect.Size(), across) + (FreeInRow() - 2 * RowMargin) / float(inGroup_)));
  }
  group.Cells.push_back(std::move(cell));
}

void GridAdapter::UpdateViewsHolder(ItemViewsHolder& holder) {
  auto& group = static_cast<CellGroupViewsHolder&>(holder);
  const int first = group.ItemIndex * inGroup_;
  group.ActiveCells = std::clamp(cells_ - first, 0, inGroup_);
  while (int(group.Cells.size()) < group.ActiveCells) AddCell(group);
  for (int i = 0; i < int(group.Cells.size()); ++i) {
    CellViewsHolder& cell = *group.Cells[std::size_t(i)];
    cell.ItemIndex = i < group.ActiveCells ? first + i : -1;
    cell.Root->SetActive(i < group.ActiveCells);
    if (i < group.ActiveCells) UpdateCellViewsHolder(cell);
  }
  UpdateCellGroupViewsHolder(group);
}

// Cells in view

std::vector<CellViewsHolder*> GridAdapter::VisibleCells() const {
  std::vector<CellViewsHolder*> cells;
  for (ItemViewsHolder* row : VisibleItems()) {
    const auto& group = static_cast<const CellGroupViewsHolder&>(*row);
    for (int i = 0; i < group.ActiveCells; ++i) cells.push_back(group.Cells[std::size_t(i)].get());
  }
  return cells;
}

CellViewsHolder* GridAdapter::VisibleCell(int position) const {
  const auto cells = VisibleCells();
  return position >= 0 && position < int(cells.size()) ? cells[std::size_t(position)] : nullptr;
}
