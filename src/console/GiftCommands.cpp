#include "avatar/CharacterManager.h"
#include "base/Needed.h"
#include "console/DebugCommands.h"
#include "contest/ContestGoalView.h"
#include "core/extensions/StringExtensions.h"
#include "data/db/ContestGoal.h"
#include "inbox/InBoxService.h"
#include "player/UserPreferenceService.h"
#include "rewards/PayOut.h"
#include "rewards/daily/DailyLoginService.h"
#include "rewards/daily/DailyLoginView.h"
#include "shell/GameManager.h"
#include "shop/DealService.h"
#include "startup/LevelService.h"
#include "startup/NewProducts.h"
#include "ui/UIViewController.h"

namespace {

constexpr auto SlideOut = DebugViewModel::Then::SlideOut;

void CountAChallenge() {
  if (const auto goal = ContestGoalViewModel::Current()) {
    const auto info = goal->ContestGoalInfo();
    info->IsNewInfo = false;
    if (!goal->IsFulfilled()) ++info->ContestCount;
    info->IsFulfilled = goal->IsFulfilled();
    Service<UserDataService>()->UpdateContestGoalInfo(info);
  }
  Service<UserDataService>()->OnPropertyChanged<&UserDataService::SubmittedChallengeCount>();
}

void GiveSomeOfAll() {
  PayOut(TransactionPlace::NONE, {{RewardType::Coin, 100}, {RewardType::Gem, 100}, {RewardType::Ticket, 2},
                                  {RewardType::CollectionCard, 1, 0}, {RewardType::CollectionCard, 1, 2}});
}

void SpendEverything() {
  const UserData& player = Player();
  const RewardData all[] = {{RewardType::Coin, player.Coin()}, {RewardType::Gem, player.Gem()}, {RewardType::Ticket, player.Ticket()}};
  for (const RewardData& money : all) GameManager::Instance()->SpendCurrency(money.RewardType, money.Amount, 0, TransactionPlace::NONE);
}

void OpenCalendar(int daysSinceLastVisit) {
  Service<DailyLoginService>()->LastLoginDayDiff = daysSinceLastVisit;
  UIViewController::Instance().LoadView<DailyLoginView>();
}

void ShowNewProducts() {
  constexpr int day = 0;
  UpdateNewTagsProducts(day);
  const auto ids = Service<UserPreferenceService>()->GetList(UserPreferenceTag::NewProducts);
  LogInfo(Format("day: {0},count: {2}\n {1}", day, Joined(ids, ","), ids.size()));
}

void SendWelcome() {
  const auto letter = InBoxService::WelcomeLetter();
  Require(letter != nullptr, "the House has a letter of welcome");
  Service<UserDataService>()->UpdateInBoxObject(letter);
}

// A day of the calendar that moves on. The command's name tells the day.
template <auto AddDay, auto Day>
DebugButtonInfo& AddDayButton(DebugViewModel& console, const std::string& text) {
  DebugButtonInfo& row = console.AddButton(text, nullptr, false);
  row.Action = [&console, &row, text](Button&, const std::string&) {
    std::invoke(AddDay, Needed(Service<DailyLoginService>().Get()));
    row.Text = Format("{0}: {1}", text, std::invoke(Day, Player()) + 1);
    console.RefreshDebugButtonInfoList.Emit();
  };
  return row;
}

template <auto Reset>
void AddResetButton(DebugViewModel& console, const std::string& text, DebugButtonInfo& row) {
  console.AddButton(text, [&console, &row, name = row.Text] {
    std::invoke(Reset, Needed(Service<DailyLoginService>().Get()));
    row.Text = name;
    console.RefreshDebugButtonInfoList.Emit();
  });
}

void AddCalendarCommands(DebugViewModel& console) {
  using Calendar = DailyLoginService;
  auto& total = AddDayButton<&Calendar::CheatAddTotalDailyLoginDay, &UserData::TotalDailyLoginDay>(console, "Change Total DailyLogin Day");
  auto& streak = AddDayButton<&Calendar::CheatAddContinuousDailyLoginDay, &UserData::ContinuousDailyLoginDay>(
      console, "Change Continuous DailyLogin Day");
  AddResetButton<&Calendar::ResetTotalDailyLoginDay>(console, "Reset Total DailyLogin Day", total);
  AddResetButton<&Calendar::ResetContinuousDailyLoginDay>(console, "Reset Continuous DailyLogin Day", streak);
  console.AddButton("Open DailyLogin Panel (Continuous Login)", [] { OpenCalendar(1); }, SlideOut);
  console.AddButton("Open DailyLogin Panel (DisContinuous Login)", [] { OpenCalendar(3); }, SlideOut);
}

}  // namespace

void AddGiftCommands(DebugViewModel& console) {
  const auto spend = [] { GameManager::Instance()->SpendCurrency(RewardType::Gem, 999999, 0, TransactionPlace::NONE); };
  console.AddButton("spend", spend);
  console.AddButton("Unlock all deals", DealService::UnlockAllDeals);
  console.AddButton("Fake submit challenge", CountAChallenge);
  console.AddButton("Give", GiveSomeOfAll, SlideOut);
  console.AddButton("SetCurrencyToZero", SpendEverything, SlideOut);
  AddCalendarCommands(console);
  console.AddButton("add day temp", [] { TimeManager::Instance()->AddCurrentTimeTemp(24), DealService::Init(); });
  console.AddButton("Show reward", ShowNewProducts);
  console.AddButton("remove Depth", [] { CharacterManager::Instance()->OrthographicCameraSetup->Camera->Depth -= 1; });
  console.AddButton("Add XP", [] { Service<LevelService>()->AddXP(100); }, SlideOut);
  console.AddButton("Send Welcome Msg", SendWelcome);
}
