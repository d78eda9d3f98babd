#include "rewards/VideoGiftView.h"

#include "data/GlobalNamingText.h"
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
  if (!UserDataService()) return;
  isThere_ = IsFilmThere();
  isCountingDown_ = !CanWatch();
  OnPropertyChanged<&VideoGiftViewModel::IsThere>();
}

bool VideoGiftViewModel::CanWatch() const { return UserDataService() && UserDataService()->CanShowGiftBtnVideo(); }

std::string VideoGiftViewModel::Text() const {
  const auto player = UserDataService();
  if (!player) return "";
  if (!isCountingDown_) return Format("{0} / {1}", FilmsADay - player->DailyWatchedGiftBtnAdCount(), FilmsADay);
  const TimeSpan left = player->DailyWatchedGiftCDTimeSpan();
  return left.ticks <= 0 ? GlobalNamingText()->Read("GiftReady", "Ready") : UIViewController::Instance().GetTimeDisplay(left);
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
  Follow<&VideoGiftViewModel::IsThere>([this](bool isThere) {
    VideoGiftBtn->Owner().SetActive(isThere);
    OnGameUpdate();
  });
  ViewModel().Refresh();
}

void VideoGiftView::OnGameUpdate() {
  VideoGiftBtn->Interactable = ViewModel().CanWatch();
  VideoGiftBtnText->SetText(ViewModel().Text());
}
