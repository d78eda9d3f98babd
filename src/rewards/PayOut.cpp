#include "rewards/PayOut.h"

#include <algorithm>
#include <map>

#include "base/Format.h"
#include "base/RandomId.h"
#include "events/wheel/DailyWheelView.h"
#include "player/UserDataService.h"
#include "rewards/RewardManager.h"
#include "rewards/TicketLimit.h"
#include "rewards/VideoRewardView.h"
#include "rewards/Worth.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "startup/LevelService.h"
#include "ui/UIViewController.h"

namespace {

// What can be counted stands there once for each kind and content, and a piece that she has already as its price.
std::vector<RewardData> Merged(const std::vector<RewardData>& rewards) {
  std::vector<RewardData> merged;
  for (const RewardData& given : rewards) {
    const RewardData reward = WorthNow(given);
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

// What has no name can only be paid out with all that its place owes.
auto IsOf(const std::string& payment) {
  return [payment](const OwedReward& one) { return !payment.empty() && one.Payment == payment; };
}

// Strikes them off the list for good: whoever takes them pays, in the same update.
std::map<TransactionPlace, std::vector<RewardData>> Take(const std::function<bool(const OwedReward&)>& isDue) {
  UserData& player = Player();
  std::map<TransactionPlace, std::vector<RewardData>> taken;
  for (const OwedReward& one : player.OwedRewards)
    if (isDue(one)) taken[one.Place].push_back({one.Type, one.Amount, one.ContentId});
  if (std::erase_if(player.OwedRewards, isDue) > 0) player.SaveList<&UserData::OwedRewards>();
  return taken;
}

// The one that opens a pack, or celebrates new levels, pays for it.
bool HasOwnScreen(const OwedReward& one) {
  return one.Payment.starts_with(PackPayment) || (one.Payment == LevelService::Payment && Service<LevelService>()->NewLevels() > 0);
}

void ShowRewards(TransactionPlace place, const std::vector<RewardData>& rewards, const std::string& payment, bool showVideo,
                 const std::function<void()>& onClosed) {
  UIViewController::Instance().LoadView<VideoRewardView>([=](auto&, auto& popup) {
    popup.Init(place, showVideo, payment);
    for (const RewardData& reward : rewards) popup.AddReward(reward);
    popup.OnClosed += onClosed;
  });
}

}  // namespace

void PayOut(TransactionPlace place, const std::vector<RewardData>& rewards, bool showVideo, std::function<void()> onClosed) {
  std::vector<RewardData> shown = Merged(rewards);
  std::erase_if(shown, [place](const RewardData& reward) { return WithinLimit(reward, place, Player()).Amount < 1; });
  const auto isShown = [](const RewardData& reward) { return VideoRewardViewModel::IsSupportType(reward.RewardType) && !reward.IsPack(); };
  const auto [others, end] = std::ranges::stable_partition(shown, isShown);
  const std::vector<RewardData> atOnce(others, end);
  shown.erase(others, end);

  const std::string payment = RandomId();
  if (!shown.empty()) Owe(place, shown, payment), ShowRewards(place, shown, payment, showVideo, onClosed);
  for (const auto& [type, amount, contentId] : atOnce) {
    GameManager::Instance()->Give(type, contentId, amount, place);
    if (type == RewardType::SpinWheel) DailyWheelView::OpenFor(contentId);
  }
  if (shown.empty() && onClosed) onClosed();
}

void Owe(TransactionPlace place, const std::vector<RewardData>& rewards, const std::string& payment) {
  for (const auto& [type, amount, contentId] : rewards) Player().OwedRewards.push_back({place, type, amount, contentId, payment});
  Player().SaveList<&UserData::OwedRewards>();
}

void PayOutWhatIsOwed(std::optional<TransactionPlace> onlyFrom) {
  const auto isDue = [&](const OwedReward& one) { return (!onlyFrom || one.Place == *onlyFrom) && !HasOwnScreen(one); };
  for (const auto& [place, rewards] : Take(isDue)) PayOut(place, rewards);
}

void PayOutPayment(const std::string& payment, bool showVideo, std::function<void()> onClosed) {
  for (const auto& [place, rewards] : Take(IsOf(payment))) PayOut(place, rewards, showVideo, onClosed);
}

bool SettlePayment(const std::string& payment) {
  return !payment.empty() && !Take(IsOf(payment)).empty();
}
