#pragma once
#include <any>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

class LoopListView;

// What a looping list knows of one of its rows, and what the row's owner keeps on it. It lives as long as the row's
// object, which shows one entry after the other. A view becomes a row by deriving from it; other rows get a PlainListItem.
class ListItem {
 public:
  virtual ~ListItem() = default;

  int mItemIndex = -1;  // the entry that it shows
  int mItemId = -1;
  Ref<LoopListView> mParentListView;
  bool mIsInitHandlerCalled = false;  // set by the owner when it takes the item for the first time
  std::string mItemTemplateName;
  Ref<RectTransform> mCachedRectTransform;
  float mPadding = 0;  // the space after it
  float mDistanceWithViewPortSnapCenter = 0;
  int mItemCreatedCheckFrameCount = 0;
  float mStartPosOffset = 0;

  std::any mUserObjectData;
  int mUserIntData1 = 0, mUserIntData2 = 0;
  std::string mUserStringData1, mUserStringData2;

  float ItemSizeWithPadding() const;  // along the list
};

class PlainListItem : public Component, public ListItem {};
