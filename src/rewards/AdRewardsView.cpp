#include "rewards/AdRewardsView.h"

#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "ui/TimeLeft.h"

static const Registered<AdRewardsView> registered;

using Setting = FirebaseRemoteConfigService::Tag;

static int NumberOf(Setting setting) { return Service<FirebaseRemoteConfigService>()->GetConfigNumberByTag(setting); }

void AdRewardsViewModel::Init() {
  gems_ = NumberOf(Setting::ADS_GEMS);
  waitingSeconds_ = NumberOf(Setting::ADS_GEMS_WAITING_SECONDS);
  iapAdsWatchMax_ = NumberOf(Setting::Iap_Ads_Watch_Max);
  adLoaded_ = IsFilmThere();
  OnPropertyChanged<&AdRewardsViewModel::AdLoaded>();
}

std::string AdRewardsViewModel::GemText() const {
  return Format("{0} {1}", gems_, RewardManager::GetDisplayName(RewardType::Gem, 0, gems_ != 1));
}

// After the last film of a day the next one comes with the next day.
DateTime AdRewardsViewModel::NextWatch() const {
  const DateTime last = Player().LastCollectAdsGemDate();
  const bool isLastOfDay = Player().IapAdsWatchCount() >= iapAdsWatchMax_;
  return isLastOfDay ? last.Date().AddDays(1) : last.AddSeconds(waitingSeconds_);
}

bool AdRewardsViewModel::IsFulfilledTime() const { return TimeManager::Instance()->CurrentTime() >= NextWatch(); }
std::string AdRewardsViewModel::NextWatchTime() const { return TimeLeft(NextWatch()); }

// Whoever has watched gets the gems, whatever has become of the shop.
void AdRewardsViewModel::OnCollectBtnClicked() {
  if (!IsFulfilledTime()) return;
  SoundManager::Instance()->Play(SoundTag::NormalButton);
  const std::function<void()> refresh = Weakly(this, [this] { Init(); });
  if (Player().IsAdsFree()) GiveReward(), refresh();
  else Service<AdMobService>()->ShowRewardedAd([refresh] { GiveReward(), refresh(); }, refresh);
}

void AdRewardsViewModel::GiveReward() {
  const int gems = NumberOf(Setting::ADS_GEMS);
  if (gems < 1) return;
  UserData& player = Player();
  const DateTime now = TimeManager::Instance()->CurrentTime();
  const bool isNewDay = TimeManager::Instance()->IsNewDay(player.LastCollectAdsGemDate());
  player.SetIapAdsWatchCount(isNewDay ? 1 : player.IapAdsWatchCount() + 1);
  player.SetLastCollectAdsGemDate(DateTime::FromUnixSeconds(now.UnixSeconds()));  // without its fraction
  player.Save(false);
  PayOut(TransactionPlace::WatchAds, {{RewardType::Gem, gems}});
  Service<StatisticsService>()->LogEvent("watch_AdsGem_reward_video");
}

void AdRewardsView::FinishInit() {
  OnTap<&AdRewardsView::AdRewardsBtn>([this] { ViewModel().OnCollectBtnClicked(); });
  Follow<&AdRewardsViewModel::AdLoaded>([this] { OnGameUpdate(); });
}

void AdRewardsView::OnGameUpdate() {
  const AdRewardsViewModel& model = ViewModel();
  const auto texts = GlobalNamingText();
  const bool isDue = model.IsFulfilledTime(), canWatch = isDue && model.AdLoaded();
  AdRewardWatchDesc->SetText(isDue ? Format(texts->WatchAdsEarnGem(), model.GemText())
                                   : Format("{0} {1}", texts->AdRewardTime(), model.NextWatchTime()));
  AdRewardsBtn->SetStyle(canWatch ? "small secondary" : "small disabled");
  AdRewardsBtn->SetLabel(!isDue ? texts->Collected() : canWatch ? texts->Watch() : texts->FetchingVideo());
  AdRewardsBtn->Interactable = canWatch;
  FilmMark->SetActive(canWatch);
}
