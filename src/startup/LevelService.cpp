#include "startup/LevelService.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Parse.h"
#include "data/AppDataService.h"
#include "data/db/GeneralConfig.h"
#include "data/db/Level.h"
#include "data/db/Product.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "player/UserDataService.h"
#include "rewards/Money.h"
#include "rewards/Multiplied.h"
#include "rewards/PayOut.h"
#include "shell/ServiceManager.h"

namespace {

constexpr int LevelWithoutSurplus = 20;  // what is beyond its end is lost

float XPper(RewardType spent) {
  if (spent != RewardType::Coin && spent != RewardType::Gem) return 0;
  const auto factor = Service<AppDataService>()->GetGeneralConfig(spent == RewardType::Coin ? "XPperCashSpent" : "XPperGemSpent");
  return factor ? ParseFloat(factor->Value.value_or("")).value_or(0) : 0;
}

using Setting = FirebaseRemoteConfigService::Tag;

int EndOf(const Tovani::KIV::DB::Level& level) { return level.TotalXp + level.RequireXp; }

}  // namespace

// The table doesn't change while the game runs.
const std::vector<LevelService::Level>& LevelService::Levels() const {
  if (levels_.empty()) levels_ = Service<AppDataService>()->Connection->Query<Tovani::KIV::DB::Level>("Select * from level");
  return levels_;
}

LevelService::Level LevelService::GetLevel(int levelId) const {
  const auto found = std::ranges::find(Levels(), levelId, [](const Level& level) { return level->LevelId; });
  return found == Levels().end() ? nullptr : *found;
}

LevelService::Level LevelService::CurrentLevel() const {
  const Level level = GetLevel(UserLevel());
  return level ? level : Levels().back();
}

bool LevelService::IsLastLevel() const { return UserLevel() >= Levels().back()->LevelId; }
int LevelService::UserLevel() const { return player_->UserData->UserLevel(); }
int LevelService::UserXP() const { return player_->UserData->UserXP(); }
int LevelService::MissingXP() const { return EndOf(*CurrentLevel()) - UserXP(); }
int LevelService::LevelXP() const { return UserXP() - CurrentLevel()->TotalXp; }

void LevelService::AddXP(RewardType spent, int amount) {
  if (const float factor = XPper(spent); factor > 0) AddXP(int(std::min(factor * float(amount), 1e9f)));
}

void LevelService::AddXP(int xp) {
  if (IsLastLevel()) return;
  player_->UserData->SetUserXP(int(std::min<std::int64_t>(std::int64_t(UserXP()) + xp, EndOf(*Levels().back()))));
  OnPropertyChanged<&LevelService::UserXP>();
  CheckLevelUp();
  player_->Save(false);
}

bool LevelService::CheckLevelUp() {
  const int before = UserLevel();
  while (UserXP() >= EndOf(*CurrentLevel())) {
    if (UserLevel() == LevelWithoutSurplus || IsLastLevel()) player_->UserData->SetUserXP(EndOf(*CurrentLevel()));
    if (IsLastLevel()) break;
    Rise();
  }
  return UserLevel() > before;
}

std::vector<RewardData> LevelService::RewardsOf(const Tovani::KIV::DB::Level& level) {
  return Money(Multiplied(level.RewardCoin, Setting::LEVELUP_COINS_MULTIPLE), Multiplied(level.RewardGem, Setting::LEVELUP_GEMS_MULTIPLE),
               Multiplied(level.RewardTicket, Setting::LEVELUP_TICKETS_MULTIPLE));
}

std::string LevelService::PaymentOf(const Tovani::KIV::DB::Level& level) { return Format("Level_{0}", level.LevelId); }

// Its money is owed from now on, whenever the player comes to see it.
void LevelService::Rise() {
  std::vector<int> gifts;
  for (const auto& product : CurrentLevel()->NextLevelProducts()) gifts.push_back(product->ProductId);
  player_->UserData->SetUserLevel(UserLevel() + 1);
  player_->AddToOwnedItem(gifts);
  Owe(TransactionPlace::LevelUp, RewardsOf(*CurrentLevel()), PaymentOf(*CurrentLevel()));
  OnPropertyChanged<&LevelService::UserLevel>();
}
