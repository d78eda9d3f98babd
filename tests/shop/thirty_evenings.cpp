#include <algorithm>
#include <iostream>
#include <map>
#include <set>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/Level.h"
#include "data/db/Product.h"
#include "engine/files/Content.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "rewards/AdRewardsView.h"
#include "rewards/RewardManager.h"
#include "rewards/daily/DailyLoginService.h"
#include "rewards/daily/DailyLoginTables.h"
#include "rewards/daily/DailyRewardsView.h"
#include "shell/TimeManager.h"
#include "shop/DealService.h"
#include "shop/HouseStoreView.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"
#include "startup/LevelService.h"
#include "tests/FetchSettings.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

using Tovani::KIV::Localization::LocalizationService;

namespace {

constexpr int Evenings = 30, Friday = 5;

// What somebody has who comes back each evening, with the game's own offers, gifts and prices.
class ThirtyEvenings : public NewRegistry, public RunningGame {
 protected:
  ThirtyEvenings() {
    Service<AppDataService>() = std::make_shared<AppDataService>(ContentFile("../databases/app.db"));
    Service<LocalizationService>() = std::make_shared<LocalizationService>(ContentFile("../databases/en/language.db"));
    Service<UserDataService>() = player;
    Service<LevelService>() = std::make_shared<LevelService>(player);
    FetchSettings(engine);
    Wait(int((DateTime::Of(2027, 1, 4, 19) - Now()).TotalHours()));  // a Monday
    Record().SetFirstLogInDate(Now());
    Record().SetUserLevel(2);
    Record().SetIsAdsFree(true);  // films take no time here
    Platform::Instance().AppStore = std::make_shared<HouseStore>(ContentFile("prices.json"), folder / "purchases.json", 10);
    IAPManager::Instance()->Init();
    JsonText(ReadWholeFile(ContentFile("daily_login.json")).value()).Root().Read(calendar);
  }
  ~ThirtyEvenings() override { Platform::Instance().AppStore = store; }

  static DateTime Now() { return TimeManager::Instance()->CurrentTime(); }
  static void Wait(int hours) { TimeManager::Instance()->AddCurrentTimeTemp(hours); }
  UserData& Record() { return *player->UserData; }

  // On offer when she comes, and whatever was found for her then.
  DealService::Themes Offers() {
    DealService::Init();
    Run(1);
    return DealService::ActiveDealThemeList();
  }
  void Buy(const DealService::Deal& deal) {
    bool isBought = false;
    IAPService::Purchase({"Deal", *deal.IAPObject(), deal.DealName()}, [&] { isBought = true; });
    Run(0.2f);
    screens().GetView<HouseStoreView>()->ViewModel().OnBuyBtnClicked();
    Run(2);
    EXPECT_TRUE(isBought) << deal.DealName();
    Take();
  }

  // Today's gift, of which the file says the same.
  void OpenCalendar() {
    const auto calendar = std::make_shared<DailyLoginService>();
    Service<DailyLoginService>() = calendar;
    bool isHere = false;
    calendar->DownloadJson([&] { isHere = true; });
    ASSERT_TRUE(RunUntil([&] { return isHere; }));
    ASSERT_TRUE(calendar->ShowDailyLoginPanel);
    const Gifts promised = Promised();
    calendar->GetRewards();
    EXPECT_EQ(Take(), promised) << "visit " << visit;
    Service<DailyLoginService>() = std::make_shared<DailyLoginService>();  // the game ends
  }
  void OpenShop() {
    DailyRewardsViewModel allowance;
    allowance.Init();
    allowance.OnCollectBtnClicked();
    AdRewardsViewModel films;
    films.Init();
    for (int hour = 0; hour < HoursInTheShop; ++hour, Wait(1)) films.OnCollectBtnClicked();
    Take();
  }

  using Gifts = std::map<std::pair<RewardType, int>, int>;  // by kind and content
  // What she was given since the last time, and has put away.
  Gifts Take() {
    Gifts gifts;
    for (const OwedReward& one : Record().OwedRewards) gifts[{one.Type, one.ContentId}] += one.Amount;
    Record().OwedRewards.clear();
    for (const int id : Record().OwenedProducts)
      if (hers.insert(id).second) gifts[{RewardType::Product, id}] = 1;
    for (const auto& [gift, amount] : gifts) all[gift.first] += gift.first == RewardType::Sticker ? 1 : amount;  // one, or buttons for it
    while (!screens().GetViewList<IPopupView>().empty()) screens().CloseAllView<IPopupView>(), Run(0.5f);
    return gifts;
  }
  Gifts Promised() {
    const DailyLogin& days = calendar.daily_login;
    const std::vector<int> week[] = {{days.day1SetId}, {days.day2SetId}, {days.day3SetId}, {days.day4SetId},
                                     {days.day5SetId}, {days.day6SetId}, days.day7SetId};
    const std::map<int, std::vector<int>> milestones{{8, days.totalDay8SetId}, {15, days.totalDay15SetId},
                                                     {22, days.totalDay22SetId}, {30, days.totalDay30SetId}};
    std::vector<int> sets = week[streak++ % 7];
    if (const auto more = milestones.find(++visit); more != milestones.end()) std::ranges::copy(more->second, std::back_inserter(sets));
    Gifts promised;
    for (const auto& set : days.dailyLoginRewardSet) {
      const RewardType type = RewardManager::GetRewardType(set.type);
      const bool isHers = type == RewardType::Product && hers.contains(set.productId);
      if (std::ranges::find(sets, set.id) != sets.end() && !isHers) promised[{type, set.productId}] += set.amount;
    }
    return promised;
  }

  static constexpr int HoursInTheShop = 3;  // a film in each
  const std::shared_ptr<UserDataService> player = std::make_shared<UserDataService>();
  const std::shared_ptr<AppStore> store = Platform::Instance().AppStore;
  DailyLoginFile calendar;
  int streak = 0, visit = 0;
  std::set<int> hers;
  std::map<RewardType, int> all;
};

bool HasClothes(const DealService::Theme& theme) { return theme->ItemCount() > 0; }

}  // namespace

TEST_F(ThirtyEvenings, HaveSomethingNewForWhoeverNeverPays) {
  std::set<int> seen;
  int lastNew = 0, ofMoney = 0;
  std::string weeks = "Gifts of the day without paying, three films an evening:\n";
  for (int evening = 0; evening < Evenings; ++evening, Wait(24 - HoursInTheShop)) {
    SCOPED_TRACE(evening);
    const auto offers = Offers();
    const auto clothes = std::ranges::count_if(offers, HasClothes);
    EXPECT_GE(clothes, 1);
    ofMoney += int(std::ssize(offers) - clothes);
    for (const auto& theme : offers)
      if (seen.insert(theme->DealThemeId).second) lastNew = evening;
    EXPECT_LT(evening - lastNew, 3);
    ASSERT_NO_FATAL_FAILURE(OpenCalendar());
    OpenShop();
    if (evening % 7 < 6 && evening < Evenings - 1) continue;
    weeks += Format("  until evening {0}: {1} coins, {2} gems, {3} tickets, {4} pieces, {5} swatches\n", evening + 1, all[RewardType::Coin],
                    all[RewardType::Gem], all[RewardType::Ticket], all[RewardType::Product], all[RewardType::Sticker]);
    all.clear();
  }
  std::cout << weeks;
  EXPECT_EQ(ofMoney, 1) << "Money alone shows itself in the lobby, which it may do once a month.";
}

// What she has bought is gone from the rail, and not every evening has another one.
TEST_F(ThirtyEvenings, HaveAnOfferForWhoeverPaysEachFridayAndMissesAnEvening) {
  int without = 0, bought = 0;
  for (int evening = 0; evening < Evenings; ++evening, Wait(24)) {
    SCOPED_TRACE(evening);
    if (evening == 9) streak = 0;
    if (evening == 9) continue;
    const auto offers = Offers();
    const auto best = std::ranges::find_if(offers, HasClothes);
    without += best == offers.end();
    ASSERT_NO_FATAL_FAILURE(OpenCalendar());
    if (TimeManager::Instance()->CurrentTime().DayOfWeek() == Friday && best != offers.end()) Buy(*(*best)->DealList().front()), ++bought;
  }
  std::cout << "Evenings without clothes on offer: " << without << "\n";
  EXPECT_EQ(bought, 4);
  EXPECT_LE(without, 2);
}

// Wherever she stands between two of the first levels, whatever she buys.
TEST_F(ThirtyEvenings, SeldomBringTwoLevelsWithOnePurchase) {
  const auto levels = Service<LevelService>().Get();
  int purchases = 0, twice = 0;
  for (const auto& product : Service<AppDataService>()->GetAllProducts({}))
    for (int level = 2; product->CanBuy() && level <= 5; ++level)
      for (int tenth = 0; tenth < 10; ++tenth, ++purchases) {
        const auto& row = *levels->GetLevel(level);
        Record().SetUserLevel(level), Record().SetUserXP(row.TotalXp + row.RequireXp * tenth / 10);
        levels->AddXP(RewardManager::GetRewardType(product->CurrencyType()), product->Amount);
        twice += Record().UserLevel() > level + 1;
        Record().OwedRewards.clear();
      }
  EXPECT_LT(twice, purchases / 500) << "of " << purchases;
}
