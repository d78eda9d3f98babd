#include "ui/lists/TreeListDataHandler.h"

#include <algorithm>

namespace {

template <class List>
bool Holds(const List& list, int index) { return index >= 0 && index < int(list.size()); }

}  // namespace

TreeHeaderViewModel::Child TreeHeaderViewModel::GetChild(int index) const {
  return Holds(mChildItemDataList, index) ? mChildItemDataList[std::size_t(index)] : nullptr;
}
void TreeHeaderViewModel::RemoveChild(int index) {
  if (Holds(mChildItemDataList, index)) mChildItemDataList.erase(mChildItemDataList.begin() + index);
}

void TreeListDataHandler::Init(HeaderList headers, bool expanded) {
  headers_.clear();
  items_.clear();
  for (auto& header : headers) Addheader(std::move(header), expanded);
}

void TreeListDataHandler::Addheader(std::shared_ptr<TreeHeaderViewModel> header, bool expanded) {
  items_.push_back({int(items_.size()), header->ChildCount(), expanded});
  headers_.push_back(std::move(header));
  isDirty_ = true;
}

void TreeListDataHandler::ToggleItemExpand(int treeIndex) {
  if (!Holds(items_, treeIndex)) return;
  items_[std::size_t(treeIndex)].mIsExpand ^= true;
  isDirty_ = true;
}

void TreeListDataHandler::SetItemChildCount(int treeIndex, int count) {
  if (!Holds(items_, treeIndex)) return;
  items_[std::size_t(treeIndex)].mChildCount = count;
  isDirty_ = true;
}

void TreeListDataHandler::RemoveTreeItem(int headIndex, int index) {
  if (!Holds(headers_, headIndex)) return;
  TreeHeaderViewModel& header = *headers_[std::size_t(headIndex)];
  header.RemoveChild(index);
  SetItemChildCount(headIndex, header.ChildCount());
}

TreeHeaderViewModel* TreeListDataHandler::GetItemDataByIndex(int treeIndex) const {
  return Holds(headers_, treeIndex) ? headers_[std::size_t(treeIndex)].get() : nullptr;
}
const TreeListDataHandler::TreeItem* TreeListDataHandler::GetTreeItem(int treeIndex) const {
  return Holds(items_, treeIndex) ? &items_[std::size_t(treeIndex)] : nullptr;
}
bool TreeListDataHandler::IsTreeItemExpand(int treeIndex) const {
  const TreeItem* item = GetTreeItem(treeIndex);
  return item && item->mIsExpand;
}

void TreeListDataHandler::UpdateAllTreeItemDataIndex() {
  int row = 0;
  for (TreeItem& item : items_) {
    item.mBeginIndex = row;
    item.mEndIndex = row + (item.mIsExpand ? item.mChildCount : 0);
    row = item.mEndIndex + 1;
  }
  isDirty_ = false;
}

int TreeListDataHandler::GetTotalItemAndChildCount() {
  if (isDirty_) UpdateAllTreeItemDataIndex();
  return items_.empty() ? 0 : items_.back().mEndIndex + 1;
}

const TreeListDataHandler::TreeItem* TreeListDataHandler::QueryTreeItemByTotalIndex(int row) {
  if (row < 0 || row >= GetTotalItemAndChildCount()) return nullptr;
  return &*std::ranges::lower_bound(items_, row, {}, &TreeItem::mEndIndex);
}
