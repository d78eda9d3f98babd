#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/BaseView.h"

class DailyBonusViewModel : public BaseViewModel {
 public:
  bool IsFulfilled() const;  // it is due
  std::string Description() const;
  void OnCollectBtnClicked();
};

// The allowance of the day in one line of the inbox, without a film. It rests there while the shop gives it.
class DailyBonusView : public UIView<DailyBonusViewModel> {
 public:
  Ref<Button> Btn;
  Ref<::Text> Description;
  Ref<Object> Background;  // lies below it as long as it can be taken
  struct Fields : ViewFields<&DailyBonusView::Btn, &DailyBonusView::Description, &DailyBonusView::Background> {};

  void FinishInit() override;
};
