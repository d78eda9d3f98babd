#include "rewards/daily/DailyBonus.h"

#include "data/GlobalNamingText.h"
#include "player/UserDataService.h"
#include "rewards/Money.h"
#include "rewards/PayOut.h"
#include "rewards/RewardPopupView.h"
#include "rewards/TicketLimit.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shell/TimeManager.h"
#include "ui/TimeLeft.h"
#include "ui/UIViewController.h"

namespace {

using Setting = FirebaseRemoteConfigService::Tag;

int NumberOf(Setting setting) { return Service<FirebaseRemoteConfigService>()->GetConfigNumberByTag(setting); }

std::string Marker() { return ToText(StatisticsService::FirstStat::Collected_Daily_Reward); }

void Announce(const std::vector<RewardData>& amounts) {
  UIViewController::Instance().LoadView<RewardPopupView>([=](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    popup.Init(texts->DailyReward(), texts->DailyRewardDescription(), "Images/2x/Others/DailyReward.etc2.pvr", texts->Collect());
    for (const RewardData& amount : amounts) popup.AddReward(amount);
  });
}

}  // namespace

std::vector<RewardData> DailyBonus::Amounts() {
  const int coins = NumberOf(Setting::DAILY_BONUS_COINS), gems = NumberOf(Setting::DAILY_BONUS_GEMS);
  return WithinLimit(Money(coins, gems, NumberOf(Setting::DAILY_BONUS_TICKETS)), TransactionPlace::DailyBonus);
}

bool DailyBonus::WasEverCollected() { return Service<UserDataService>()->ContainFirstStat(Marker()); }

std::string DailyBonus::NextDate() { return TimeLeft(Player().LastCollectDailyBonusDate().AddDays(1)); }

void DailyBonus::Collect() {
  const auto player = Service<UserDataService>().Get();
  UserData& record = *player->UserData;
  player->LogFirstStat(Marker());
  record.SetCollectDailyBonusCount(record.CollectDailyBonusCount() + 1);
  record.SetLastCollectDailyBonusDate(TimeManager::Instance()->CurrentTime().Date());
  record.Save(false);
  const auto amounts = Amounts();
  if (amounts.empty()) return;
  Announce(amounts);
  PayOut(TransactionPlace::DailyBonus, amounts, true);
}
