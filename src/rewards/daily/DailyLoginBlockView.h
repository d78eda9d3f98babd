#pragma once
#include <functional>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "rewards/RewardData.h"

// A hook in the cloakroom: the tag of its day hangs before the gift until the day is there.
class DailyLoginBlockView : public Component {
 public:
  Ref<Object> Cover, Tick, Rim;
  Ref<::Text> CoverNumber, Day;
  Ref<Object> ItemReward, ExtraItemReward;  // what it pays, in small, while the tag hangs
  Ref<Image> ItemImage, ExtraItemImage, CurrencyImage, ExtraCurrencyImage;
  Ref<::Text> CurrencyAmount, ExtraCurrencyAmount;
  struct Fields : FieldList<&DailyLoginBlockView::Cover, &DailyLoginBlockView::Tick, &DailyLoginBlockView::Rim,
                            &DailyLoginBlockView::CoverNumber, &DailyLoginBlockView::Day, &DailyLoginBlockView::ItemReward,
                            &DailyLoginBlockView::ExtraItemReward, &DailyLoginBlockView::ItemImage, &DailyLoginBlockView::ExtraItemImage,
                            &DailyLoginBlockView::CurrencyImage, &DailyLoginBlockView::ExtraCurrencyImage,
                            &DailyLoginBlockView::CurrencyAmount, &DailyLoginBlockView::ExtraCurrencyAmount> {};

  void Show(int day, const std::vector<RewardData>& rewards, bool isCollected);
  void Fall(std::function<void()> onFallen);  // the tag swings on its hook, and drops

 private:
  void SetCovered(bool isCovered);

  bool hasTwo_ = false;
};
