#include "ui/lists/UICollectionView.h"

UICollectionViewModel::~UICollectionViewModel() = default;
LoopListViewItem2::~LoopListViewItem2() = default;
