#include "rewards/PayOut.h"

#include <algorithm>
#include <map>

#include "base/Format.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "rewards/VideoRewardView.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

namespace {

// What can be counted stands there once for each kind and content.
std::vector<RewardData> Merged(const std::vector<RewardData>& rewards) {
  std::vector<RewardData> merged;
  for (const RewardData& reward : rewards) {
    if (reward.Amount < 1) {
      LogWarning(Format("{0}, amount:{1}, contentId:{2}", reward.RewardType, reward.Amount, reward.ContentId));
      continue;
    }
    const auto same = std::ranges::find_if(merged, [&](const RewardData& other) {
      return RewardManager::IsCountable(reward.RewardType) && other.RewardType == reward.RewardType && other.ContentId == reward.ContentId;
    });
    if (same == merged.end()) merged.push_back(reward);
    else same->Amount += reward.Amount;
  }
  return merged;
}

OwedReward Owed(TransactionPlace place, const RewardData& reward) { return {place, reward.RewardType, reward.Amount, reward.ContentId}; }

void SaveOwed(UserData& player) {
  player.NotifyPropertyFirebaseDirty<&UserData::OwedRewards>();
  player.Save(false);
}

void ShowRewards(TransactionPlace place, const std::vector<RewardData>& rewards, bool showVideo, const std::function<void()>& onClosed) {
  UIViewController::Instance().LoadView<VideoRewardView>([=](auto&, auto& popup) {
    popup.Init(place, showVideo);
    for (const RewardData& reward : rewards) popup.AddReward(reward);
    popup.OnClosed += onClosed;
  });
}

}  // namespace

void PayOut(TransactionPlace place, const std::vector<RewardData>& rewards, bool showVideo, std::function<void()> onClosed) {
  std::vector<RewardData> shown = Merged(rewards);
  const auto isShown = [](const RewardData& reward) { return VideoRewardViewModel::IsSupportType(reward.RewardType); };
  const auto [others, end] = std::ranges::stable_partition(shown, isShown);
  const std::vector<RewardData> atOnce(others, end);
  shown.erase(others, end);

  if (!shown.empty()) Owe(place, shown), ShowRewards(place, shown, showVideo, onClosed);
  for (const RewardData& reward : atOnce) GameManager::Instance()->Give(reward.RewardType, reward.ContentId, reward.Amount, place);
  if (shown.empty() && onClosed) onClosed();
}

void Owe(TransactionPlace place, const std::vector<RewardData>& rewards) {
  UserData& player = *Service<UserDataService>()->UserData;
  for (const RewardData& reward : rewards) player.OwedRewards.push_back(Owed(place, reward));
  SaveOwed(player);
}

void PayOutWhatIsOwed(std::optional<TransactionPlace> onlyFrom) {
  UserData& player = *Service<UserDataService>()->UserData;
  std::map<TransactionPlace, std::vector<RewardData>> owed;
  std::erase_if(player.OwedRewards, [&](const OwedReward& one) {
    const bool isDue = !onlyFrom || one.Place == *onlyFrom;
    if (isDue) owed[one.Place].push_back({one.Type, one.Amount, one.ContentId});
    return isDue;
  });
  for (const auto& [place, rewards] : owed) PayOut(place, rewards);
}

bool SettleReward(TransactionPlace place, const RewardData& reward) {
  UserData& player = *Service<UserDataService>()->UserData;
  const auto owed = std::ranges::find(player.OwedRewards, Owed(place, reward));
  if (owed == player.OwedRewards.end()) return false;
  player.OwedRewards.erase(owed);
  SaveOwed(player);
  return true;
}
