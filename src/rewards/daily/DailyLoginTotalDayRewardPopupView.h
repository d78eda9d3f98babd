#pragma once
#include "ui/BasicRewardPopupView.h"

// The money of a milestone, counted up. It has been earned already, and is paid with today's gift.
class DailyLoginTotalDayRewardPopupView : public BasicRewardPopupView {
 public:
  int Day = 0;  // of thirty
  Ref<::Text> CongratsText, DescriptionText;
  struct Fields : JoinedFields<BasicRewardPopupView::Fields, FieldList<&DailyLoginTotalDayRewardPopupView::CongratsText,
                                                                       &DailyLoginTotalDayRewardPopupView::DescriptionText>> {};

  void FinishInit() override;
};
