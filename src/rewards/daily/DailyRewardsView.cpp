#include "rewards/daily/DailyRewardsView.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/daily/DailyBonus.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"

static const Registered<DailyRewardsView> registered;

bool DailyRewardsViewModel::AdLoaded() const { return IsFilmThere(); }

bool DailyRewardsViewModel::IsFulfilled() const { return Service<::UserDataService>()->HasDailyBonus(); }
bool DailyRewardsViewModel::IsFirst() const { return !DailyBonus::WasEverCollected(); }

// Whoever has watched gets it, whatever has become of the shop.
void DailyRewardsViewModel::OnCollectBtnClicked() {
  if (!IsFulfilled()) return;
  SoundManager::Instance()->Play(SoundTag::NormalButton);
  const std::function<void()> refresh = Weakly(this, [this] { Init(); });
  const auto give = [refresh] {
    DailyBonus::Collect();
    Service<StatisticsService>()->LogEvent("watch_daily_reward_video");
    refresh();
  };
  if (IsFirst() || Player().IsAdsFree()) give();
  else Service<AdMobService>()->ShowRewardedAd(give, refresh);
}

void DailyRewardsView::FinishInit() {
  OnTap<&DailyRewardsView::DailyRewardsBtn>([this] { ViewModel().OnCollectBtnClicked(); });
  Follow<&UserData::Ticket>(Player(), [this] { Amounts->ShowPrice(DailyBonus::Amounts()); });  // there may be no room for more
  Follow<&DailyRewardsViewModel::AdLoaded>([this] { OnGameUpdate(); });
}

void DailyRewardsView::OnGameUpdate() {
  const DailyRewardsViewModel& model = ViewModel();
  const auto texts = GlobalNamingText();
  const bool isDue = model.IsFulfilled(), canTake = isDue && (model.IsFirst() || model.AdLoaded());
  Highlight->SetActive(isDue && model.IsFirst());
  Amounts->Owner().SetActive(isDue);
  DailyRewardTimeRemaining->Owner().SetActive(!isDue);
  DailyRewardTimeRemaining->SetText(Format(texts->DailyRewardTime(), DailyBonus::NextDate()));
  DailyRewardsBtn->SetStyle(canTake ? "small primary" : "small disabled");
  DailyRewardsBtn->SetLabel(!isDue            ? texts->Collected()
                            : !canTake        ? texts->FetchingVideo()
                            : model.IsFirst() ? texts->Free()
                                              : texts->Watch());
  DailyRewardsBtn->Interactable = canTake;
  FilmMark->SetActive(canTake && !model.IsFirst());
}
