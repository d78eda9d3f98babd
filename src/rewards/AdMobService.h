#pragma once
#include <functional>
#include <string>

#include "base/Ref.h"

// Shows rewarded films, one at a time, and always has the next one ready if it can.
class AdMobService : public Mortal {
 public:
  void Init();
  bool CanShowRewardAd() const { return canShowRewardAd_; }

  // The first action runs once a film has been watched to its end and is closed, the second when there is another one. Without
  // a film nothing happens.
  void ShowRewardedAd(std::function<void()> onWatched, std::function<void()> onRewardAdLoaded = {});

 private:
  void LoadRewardedAd();
  void OnLoadFailed(const std::string& reason);
  void ReloadFailedAd();
  void OnClosed(bool hadSound);
  static void LetSound(bool on);

  std::function<void()> onRewardFinished_, onRewardAdLoaded_;
  bool canShowRewardAd_ = false, canTakeRewards_ = false;
  int retryCount_ = 0;
  double nextRetry_ = 0;  // in real seconds, whatever becomes of the machine's time
};

bool IsFilmThere();  // for this player: one can be shown, or she needs none
