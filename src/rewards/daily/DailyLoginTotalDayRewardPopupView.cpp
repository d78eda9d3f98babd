#include "rewards/daily/DailyLoginTotalDayRewardPopupView.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "ui/Sample.h"

static const Registered<DailyLoginTotalDayRewardPopupView> registered;
static const Sample<DailyLoginTotalDayRewardPopupView> sample([](auto& popup) {
  popup.Day = 15;
  popup.ViewModel().Init(CurrencyType::CURRENCY_GEM, 20);
});

void DailyLoginTotalDayRewardPopupView::FinishInit() {
  BasicRewardPopupView::FinishInit();
  CongratsText->SetText(GlobalNamingText()->Congratulations());
  DescriptionText->SetText(Format(GlobalNamingText()->DailyLoginTotalDayRewardsPopupDetail(), Day));
}
