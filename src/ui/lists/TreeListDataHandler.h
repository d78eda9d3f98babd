#pragma once
#include "ui/lists/UICollectionView.h"

// An entry below a header. It knows where it was shown last.
class TreeElementViewModel : public UICollectionViewModel {
 public:
  int mTreeItemIndex = 0;   // of its section
  int mChildItemIndex = 0;  // within it
  bool IsSelected = false;
};

// The head of a section, with what belongs to it.
class TreeHeaderViewModel : public UICollectionViewModel {
 public:
  using Child = std::shared_ptr<TreeElementViewModel>;

  std::string DisplayName;
  std::function<void(TreeHeaderViewModel&)> OnHeaderClicked;
  int mTreeItemIndex = -1;

  int ChildCount() const { return int(mChildItemDataList.size()); }
  void AddChild(Child child) { mChildItemDataList.push_back(std::move(child)); }
  Child GetChild(int index) const;  // none out of range
  void RemoveChild(int index);

  std::vector<Child> mChildItemDataList;
};

// The sections of a tree as rows that are counted from 0: each header, then its children while it is expanded.
class TreeListDataHandler {
 public:
  using HeaderList = std::vector<std::shared_ptr<TreeHeaderViewModel>>;
  struct TreeItem {
    int mTreeItemIndex = 0, mChildCount = 0;
    bool mIsExpand = true;
    int mBeginIndex = 0, mEndIndex = 0;  // the rows of the section; the first one is its header

    bool IsChild(int row) const { return row != mBeginIndex; }
    int GetChildIndex(int row) const { return row - mBeginIndex - 1; }
  };

  void Init(HeaderList headers, bool expanded);
  void Addheader(std::shared_ptr<TreeHeaderViewModel> header, bool expanded);
  void ToggleItemExpand(int treeIndex);
  void SetItemChildCount(int treeIndex, int count);
  void RemoveTreeItem(int headIndex, int index);

  // None out of range.
  TreeHeaderViewModel* GetItemDataByIndex(int treeIndex) const;
  const TreeItem* GetTreeItem(int treeIndex) const;
  bool IsTreeItemExpand(int treeIndex) const;
  int GetTotalItemAndChildCount();
  const TreeItem* QueryTreeItemByTotalIndex(int row);

 private:
  void UpdateAllTreeItemDataIndex();

  HeaderList headers_;
  std::vector<TreeItem> items_;
  bool isDirty_ = true;
};
