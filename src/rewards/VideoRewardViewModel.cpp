#include <algorithm>

#include "base/Json.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/AdMobService.h"
#include "rewards/PayOut.h"
#include "rewards/TicketLimit.h"
#include "rewards/VideoRewardView.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/StatisticsService.h"
#include "ui/UIViewController.h"

namespace {

constexpr std::string_view FilmCount = "dailyWatchedDoubleRewardAdsCount", LastOpening = "LastWatchDoubleRewarAdsDate";

constexpr bool IsOneOf(auto value, auto... all) { return ((value == all) || ...); }

// In the order of the setting. With a fault in it there are none: the reward itself must not suffer.
std::vector<std::pair<Decimal, Decimal>> ReadMultipliers() {
  using Tag = FirebaseRemoteConfigService::Tag;
  const std::string setting = Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(Tag::VIDEO_REWARD_MULTIPLIER);
  std::vector<std::pair<Decimal, Decimal>> multipliers;
  const JsonText json(setting);
  for (const auto& [name, end] : json.Root().Members()) {
    const auto multiplier = Decimal::Parse(name);
    Decimal threshold;
    if (!multiplier || !end.Read(threshold)) return LogError("VideoRewardMultiplier can't be read: " + setting), decltype(multipliers)();
    multipliers.emplace_back(*multiplier, threshold);
  }
  return multipliers;
}

// Films of this kind that were watched on the day of the last opening, if that is today. From now on it is.
int CountFilmsToday() {
  if (TimeManager::IsNewLocalDay(UserDataService::GetLastWatchAdsDate(LastOpening))) Service<UserPreferenceService>()->SetInt(FilmCount, 0);
  UserDataService::SetWatchAdsDate(DateTime::Now(), LastOpening);
  return Service<UserPreferenceService>()->GetInt(FilmCount);
}

bool IsAdsFree() { return Player().IsAdsFree(); }

}  // namespace

bool VideoRewardViewModel::IsSupportType(RewardType type) {
  using enum RewardType;
  return IsOneOf(type, Coin, Gem, Ticket, CollectionCard, Sticker, StickerPoint);
}

void VideoRewardViewModel::Init(TransactionPlace tp, bool showVideo, std::string payment) {
  place_ = tp;
  payment_ = std::move(payment);
  if (showVideo && CountFilmsToday() < DailyDRAdCap) OfferFilms();
}

void VideoRewardViewModel::OfferFilms() {
  using enum TransactionPlace;
  if (!IsFilmThere()) return;
  VideoRewardMultiplier = ReadMultipliers();
  canShowGameVideo_ = !VideoRewardMultiplier.empty() && IsOneOf(place_, LevelUp, ChallengeJoined, RewardSpin, FreeSpin);
  canShowDoubleVideo_ = IsOneOf(place_, ChallengeResult, CareerResult);
}

// Tickets for which there is no room aren't announced.
void VideoRewardViewModel::AddReward(const RewardData& data) {
  if (Multiplied(data, 1).Amount < 1) return;
  owed_.push_back(data);
  rows_.push_back(std::make_shared<RewardElementViewModel>(Multiplied(data, 1)));
}

RewardData VideoRewardViewModel::Multiplied(RewardData reward, Decimal factor) const {
  reward.Amount = (reward.Amount * factor).ToInt32();
  const auto player = KnownPlayer();
  return player ? WithinLimit(reward, place_, *player) : reward;
}

void VideoRewardViewModel::PointAt(float handle) {
  const auto band = std::ranges::find_if(VideoRewardMultiplier, [&](const auto& one) { return one.second.ToFloat() >= handle; });
  if (band != VideoRewardMultiplier.end()) TargetMultiplier = band->first;
}

int VideoRewardViewModel::ExtraAmount(RewardType type) const {
  const auto first = std::ranges::find(owed_, type, &RewardData::RewardType);
  return first == owed_.end() ? 0 : Multiplied(*first, TargetMultiplier).Amount;
}

void VideoRewardViewModel::OnCollectBtnClicked() {
  SoundManager::Instance()->Play(SoundTag::LevelUpReward);
  UIViewController::Instance().CloseView(this);
}

void VideoRewardViewModel::Close() {
  GiveReward();
  BaseViewModel::Close();
}

void VideoRewardViewModel::GiveReward() {
  if (std::exchange(isRewardClaimed_, true) || !SettlePayment(payment_)) return;
  const auto give = [this](const RewardData& reward) {
    GameManager::Instance()->Give(reward.RewardType, reward.ContentId, reward.Amount, place_, nullptr, false);
  };
  for (const auto& row : rows_) Safely("giving a reward", [&] { give(row->Data); });
}

// Films

void VideoRewardViewModel::OnWatchBtnClicked() {
  if (IsAdsFree()) OnVideoWatched();
  else Service<AdMobService>()->ShowRewardedAd(Weakly(this, [this] { OnVideoWatched(); }));
}

void VideoRewardViewModel::OnDoubleRewardWatchBtnClicked() {
  if (IsAdsFree()) OnDoubleRewardVideoWatched();
  else Service<AdMobService>()->ShowRewardedAd(Weakly(this, [this] { OnDoubleRewardVideoWatched(); }));
}

void VideoRewardViewModel::OnVideoWatched() {
  const auto preferences = Service<UserPreferenceService>().Get();
  preferences->SetInt(FilmCount, preferences->GetInt(FilmCount) + 1);
  Multiply(TargetMultiplier);
}

void VideoRewardViewModel::OnDoubleRewardVideoWatched() {
  Multiply(2);
  OnCollectBtnClicked();
}

// What the player has already is not made more.
void VideoRewardViewModel::Multiply(Decimal factor) {
  if (isRewardClaimed_) return;
  for (const auto& row : rows_) row->Data = Multiplied(row->Data, factor);
  GiveReward();
  canShowGameVideo_ = false, isVideoWatched_ = true;
  OnPropertyChanged<&VideoRewardViewModel::RewardElementVMList>();
  OnPropertyChanged<&VideoRewardViewModel::IsVideoWatched>();
  SoundManager::Instance()->Play(SoundTag::LevelUp);
  Service<StatisticsService>()->LogEvent("watch_double_reward_video", {{"TransactionContext", ToText(place_)}});
}
