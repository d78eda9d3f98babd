#include "rewards/AdMobService.h"

#include <utility>

#include "base/Log.h"
#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/StatisticsService.h"

namespace {

constexpr float FirstPause = 2, Pause = 300;  // seconds before a film that couldn't be loaded is asked for again
constexpr int MostRetries = 3;                // in one run

// The film's network answers from any thread.
template <class Action>
auto Later(AdMobService* service, Action action) {
  return [run = Weakly(service, action)](auto... what) mutable { MainThread::Post([=]() mutable { run(what...); }); };
}

}  // namespace

void AdMobService::Init() {
  Platform::Instance().RewardedFilms->Start(Later(this, [this] { LoadRewardedAd(); }));
}

void AdMobService::LoadRewardedAd() {
  const auto loaded = [this] {
    canShowRewardAd_ = true;
    if (const auto tell = std::exchange(onRewardAdLoaded_, nullptr)) tell();
    Service<StatisticsService>()->LogEvent("AdOffer");
  };
  Platform::Instance().RewardedFilms->Load(Later(this, loaded), Later(this, [this](const std::string& reason) { OnLoadFailed(reason); }));
}

void AdMobService::OnLoadFailed(const std::string& reason) {
  LogError("Rewarded ad failed to load an ad with error : " + reason);
  GameManager::Instance()->Delay(FirstPause, Weakly(this, [this] { ReloadFailedAd(); }));
}

void AdMobService::ReloadFailedAd() {
  if (retryCount_ >= MostRetries) return;
  const double now = Engine::Instance().Time.real;
  if (now < nextRetry_) return GameManager::Instance()->Delay(Pause, Weakly(this, [this] { ReloadFailedAd(); }));
  ++retryCount_;
  nextRetry_ = now + Pause;
  LoadRewardedAd();
}

void AdMobService::ShowRewardedAd(std::function<void()> onWatched, std::function<void()> onRewardAdLoaded) {
  if (!std::exchange(canShowRewardAd_, false)) return;
  onRewardFinished_ = std::move(onWatched);
  onRewardAdLoaded_ = std::move(onRewardAdLoaded);
  canTakeRewards_ = false;
  const bool hadSound = SoundManager::Instance()->CanPlaySound;
  LetSound(false);
  const auto failed = [this, hadSound](const std::string& reason) {
    LogError("Rewarded ad failed to open full screen content with error : " + reason);
    OnClosed(hadSound);
  };
  const auto earned = [this] { canTakeRewards_ = true; };
  const auto closed = [this, hadSound] {
    const bool isSeen = canTakeRewards_;
    OnClosed(hadSound);
    Service<StatisticsService>()->LogEvent(isSeen ? "AdComplete" : "AdSkip");
  };
  Service<StatisticsService>()->LogEvent("AdStart");
  Platform::Instance().RewardedFilms->Show({Later(this, earned), Later(this, closed), Later(this, failed)});
}

// What is paid for the film comes first, whatever else may fail.
void AdMobService::OnClosed(bool hadSound) {
  const auto pay = std::exchange(onRewardFinished_, nullptr);
  if (std::exchange(canTakeRewards_, false) && pay) Safely("paying for a film", pay);
  LetSound(hadSound);
  LoadRewardedAd();
}

void AdMobService::LetSound(bool on) {
  SoundManager::Instance()->CanPlaySound = on;
  SoundManager::Instance()->PlayBackgroundMusic();
}

bool IsFilmThere() { return Player().IsAdsFree() || Service<AdMobService>()->CanShowRewardAd(); }
