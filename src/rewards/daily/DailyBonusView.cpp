#include "rewards/daily/DailyBonusView.h"

#include "base/Format.h"
#include "data/GlobalNamingText.h"
#include "engine/loop/Tween.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "rewards/daily/DailyBonus.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"

static const Registered<DailyBonusView> registered;
static const Sample<DailyBonusView> sample([](auto&) {});

namespace {
constexpr float OpenHeight = 140, OpenSeconds = 0.3f, PauseBefore = 0.5f;
}

bool DailyBonusViewModel::IsFulfilled() const { return Service<::UserDataService>()->HasDailyBonus(); }

std::string DailyBonusViewModel::Description() const {
  const auto texts = GlobalNamingText();
  return IsFulfilled() ? texts->TapToCollect() : Format(texts->DailyRewardTime(), DailyBonus::NextDate());
}

void DailyBonusViewModel::OnCollectBtnClicked() {
  if (!IsFulfilled()) return;
  DailyBonus::Collect();
  OnPropertyChanged<&DailyBonusViewModel::IsFulfilled>();
}

void DailyBonusView::FinishInit() {
  OnTap<&DailyBonusView::Btn>([this] { ViewModel().OnCollectBtnClicked(); });
  Follow<&DailyBonusViewModel::IsFulfilled>([this](bool isDue) {
    Description->SetText(ViewModel().Description());
    Background->SetActive(isDue);
  });
  const Ref<LayoutElement> room = Owner().Get<LayoutElement>();
  Tween::To(this, [room] { return room->PreferredHeight; }, [room](float now) { room->PreferredHeight = now; }, OpenHeight, OpenSeconds)
      .SetDelay(PauseBefore);
}
