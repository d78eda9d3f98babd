#pragma once
#include "base/Ref.h"

class Object;

// One row of an adapter's list: its object, and what the adapter has found on it.
class ItemViewsHolder {
 public:
  virtual ~ItemViewsHolder() = default;

  Ref<Object> Root;
  int ItemIndex = -1;  // the entry that it shows

  // Copies the template, switches the copy on and collects its views.
  void Init(const Object& pattern, Object& parent, int itemIndex);

  virtual void CollectViews() {}
  // Around the moment in which the adapter measures the row: fitters are needed only then.
  virtual void MarkForRebuild() {}
  virtual void UnmarkForRebuild() {}
};
