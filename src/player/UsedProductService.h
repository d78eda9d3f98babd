#pragma once
#include <set>
#include <vector>

#include "base/DateTime.h"
#include "ui/NotifyProperty.h"

// What the player has worn in a submitted look, and the offers to make it fresh again.
class UsedProductService : public NotifyPropertyBase {
 public:
  bool HasUsed(int productId) const;
  DateTime GetUsedProductDate(int productId) const;
  void SetToUnusedProduct(int productId);
  std::vector<int> GetUsedProductIdList() const;  // reset ones too

  bool HasClickedResetUsed(int productId) const { return clickedReset_.contains(productId); }
  void AddToResetUsedClickedProductIdList(int productId) { clickedReset_.insert(productId); }

 private:
  std::set<int> clickedReset_;  // in the dress-up screen that is open
};
