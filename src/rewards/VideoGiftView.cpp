#include "rewards/VideoGiftView.h"

#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "ui/UIViewController.h"

static const Registered<VideoGiftView> registered;

namespace {
constexpr int Gems = 20, FilmsADay = 5;
}

void VideoGiftViewModel::Refresh() {
  const auto player = UserDataService();
  if (!player) return;
  isThere_ = player->UserData->IsAdsFree() || Service<AdMobService>()->CanShowRewardAd();
  canWatch_ = player->CanShowGiftBtnVideo();
  OnPropertyChanged<&VideoGiftViewModel::CanWatch>();
}

std::string VideoGiftViewModel::Text() const {
  const auto player = UserDataService();
  if (!player) return "";
  if (canWatch_) return Format("{0} / {1}", FilmsADay - player->DailyWatchedGiftBtnAdCount(), FilmsADay);
  const TimeSpan left = player->DailyWatchedGiftCDTimeSpan();
  return left.ticks <= 0 ? "Ready" : UIViewController::Instance().GetTimeDisplay(left);
}

// Whoever has watched gets the gems, whatever has become of the lobby.
void VideoGiftViewModel::OnBtnClicked() {
  const std::function<void()> refresh = Weakly(this, [this] { Refresh(); });
  const auto give = [refresh] { Give(), refresh(); };
  if (Player().IsAdsFree()) give();
  else Service<AdMobService>()->ShowRewardedAd(give, refresh);
}

void VideoGiftViewModel::Give() {
  const auto player = UserDataService();
  player->SetDailyWatchedGiftBtnAdCount(player->DailyWatchedGiftBtnAdCount() + 1);
  SoundManager::Instance()->Play(SoundTag::LevelUpReward, true);
  PayOut(TransactionPlace::WatchAds, {{RewardType::Gem, Gems}});
}

void VideoGiftView::FinishInit() {
  OnTap<&VideoGiftView::VideoGiftBtn>([this] { ViewModel().OnBtnClicked(); });
  Follow<&VideoGiftViewModel::CanWatch>([this](bool canWatch) {
    VideoGiftBtn->Owner().SetActive(ViewModel().IsThere());
    VideoGiftBtn->Interactable = canWatch;
    OnGameUpdate();
  });
  ViewModel().Refresh();
}
