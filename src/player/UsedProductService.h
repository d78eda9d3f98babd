#pragma once
#include <set>
#include <vector>

#include "base/DateTime.h"
#include "core/NotifyProperty.h"

// What the player has worn in a submitted look, and the offers to make it fresh again.
class UsedProductService : public NotifyPropertyBase {
 public:
  bool HasUsed(int productId) const;
  DateTime GetUsedProductDate(int productId) const;
  void SetToUsedProduct(const std::vector<int>& productIds);
  void SetToUnusedProduct(int productId);
  std::vector<int> GetUsedProductIdList() const;  // reset ones too

  // Until the product is as good as new; below zero from then on.
  TimeSpan GetRefreshRemainTime(int productId) const;
  float GetRefreshRemainTimePercent(int productId) const;  // of the whole time; 1 right after the use

  bool HasClickedResetUsed(int productId) const { return clickedReset_.contains(productId); }
  void AddToResetUsedClickedProductIdList(int productId) { clickedReset_.insert(productId); }
  void RemoveFromResetUsedClickedProductIdList(int productId) { clickedReset_.erase(productId); }
  void ClearResetUsedClickedProductIdList() { clickedReset_.clear(); }

 private:
  std::set<int> clickedReset_;  // in the dress-up screen that is open
};
