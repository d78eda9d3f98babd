#include "startup/LevelService.h"

#include <algorithm>

#include "base/Contains.h"
#include "base/Parse.h"
#include "data/AppDataService.h"
#include "data/db/GeneralConfig.h"
#include "data/db/Level.h"
#include "data/db/Product.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "rewards/Money.h"
#include "rewards/Multiplied.h"
#include "rewards/PayOut.h"
#include "rewards/Worth.h"
#include "shell/ServiceManager.h"

namespace {

constexpr int LevelWithoutSurplus = 20;  // what is beyond its end is lost
constexpr std::string_view ToCelebrate = "levels_to_celebrate", BoughtBefore = "level_gifts_bought_before";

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
int LevelService::NewLevels() const { return Service<UserPreferenceService>()->GetInt(ToCelebrate); }
void LevelService::NoteCelebrated(int levels) { Service<UserPreferenceService>()->SetInt(ToCelebrate, std::max(0, NewLevels() - levels)); }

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

std::vector<LevelService::Level> LevelService::UpTo(const Tovani::KIV::DB::Level& last, int count) const {
  std::vector<Level> levels;
  for (int id = last.LevelId - count + 1; id <= last.LevelId; ++id)
    if (const Level level = GetLevel(id)) levels.push_back(level);
  return levels;
}

std::vector<RewardData> LevelService::RewardsOf(const std::vector<Level>& levels) {
  int coins = 0, gems = 0, tickets = 0;
  for (const Level& level : levels) {
    coins += Multiplied(level->RewardCoin, Setting::LEVELUP_COINS_MULTIPLE);
    gems += Multiplied(level->RewardGem, Setting::LEVELUP_GEMS_MULTIPLE);
    tickets += Multiplied(level->RewardTicket, Setting::LEVELUP_TICKETS_MULTIPLE);
  }
  return Money(coins, gems, tickets);
}

LevelService::Products LevelService::GiftsOf(const std::vector<Level>& levels) {
  Products gifts;
  for (const Level& level : levels) std::ranges::copy(level->Products(), std::back_inserter(gifts));
  const std::vector<int> bought = Service<UserPreferenceService>()->GetList(BoughtBefore);
  std::erase_if(gifts, [&](const auto& gift) { return Contains(bought, gift->ProductId); });
  return gifts;
}

// Its money is owed from now on, whenever the player comes to see it, and so is the price of a gift that she has bought before.
void LevelService::Rise() {
  const auto preferences = Service<UserPreferenceService>().Get();
  std::vector<int> gifts, bought = preferences->GetList(BoughtBefore);
  for (const auto& gift : CurrentLevel()->NextLevelProducts()) {
    gifts.push_back(gift->ProductId);
    if (gift->IsOwned()) bought.push_back(gift->ProductId);
  }
  preferences->SetList(BoughtBefore, bought);
  preferences->SetInt(ToCelebrate, NewLevels() + 1);
  player_->UserData->SetUserLevel(UserLevel() + 1);
  std::vector<RewardData> owed = GivePieces(gifts);
  std::ranges::copy(RewardsOf({CurrentLevel()}), std::back_inserter(owed));
  Owe(TransactionPlace::LevelUp, owed, Payment);
  OnPropertyChanged<&LevelService::UserLevel>();
}
