#include <algorithm>
#include <filesystem>
#include <iostream>
#include <limits>

#include "contest/ContestGoalView.h"
#include "core/extensions/CollectionExtensions.h"
#include "data/AppDataService.h"
#include "data/db/ContestGoal.h"
#include "data/db/ContestGoalInfo.h"
#include "data/db/RequestReward.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "events/collections/CollectionsPlayView.h"
#include "events/stickers/StickerExchangeView.h"
#include "events/wheel/SpinWheelService.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "rewards/daily/DailyLoginService.h"
#include "rewards/daily/DailyLoginTables.h"
#include "shell/TimeManager.h"
#include "startup/LevelService.h"
#include "tests/NewRegistry.h"
#include "tests/events/Published.h"
#include "tests/ui/RunningGame.h"

using namespace Pellida::CollectionsEvent;

namespace {

using Dates = std::vector<int>;

// The first date of each player, sorted, and of them that in the middle; then the second, as long as most of them have one.
Dates InTheMiddle(const std::vector<Dates>& players) {
  Dates middle;
  for (std::size_t i = 0;; ++i) {
    Dates ith;
    for (const Dates& dates : players) ith.push_back(i < dates.size() ? dates[i] : std::numeric_limits<int>::max());
    std::ranges::sort(ith);
    if (ith[ith.size() / 2] == std::numeric_limits<int>::max()) return middle;
    middle.push_back(ith[ith.size() / 2]);
  }
}

// What an evening has room for.
struct Evening {
  const char* Length;
  int Contests, Clients;
};
constexpr Evening Usual{"25 minutes", 6, 1}, ShortEvening{"10 minutes", 2, 1}, LongEvening{"40 minutes", 8, 4};

// Somebody who dresses people every evening, with the game's own tables. Whatever she is given she takes at once.
class AMonthOfCollecting : public RunningGame {
 protected:
  static constexpr int LastDay = 28;

  AMonthOfCollecting() {
    std::filesystem::copy_file("downloads/appdb/1/app.db", registry.folder / "app.db");
    Service<AppDataService>() = std::make_shared<AppDataService>(registry.folder / "app.db");
    Begin();
    GoTo(Date(FirstEvening));
    Service<SpinWheelService>() = std::make_shared<SpinWheelService>();
    Service<SpinWheelService>()->OnLoadJsonData(Published<SpinWheelTables>("SpinWheel", "SPIN_WHEEL_VERSION"));
    Service<DailyLoginService>() = std::make_shared<DailyLoginService>();
  }

  void Begin() { Service<UserDataService>() = std::make_shared<UserDataService>(); }
  // With the book, the collections and the calendar of that day.
  void GoTo(DateTime evening) {
    TimeManager& clock = *TimeManager::Instance();
    clock.AddCurrentTimeTemp(int((evening - clock.CurrentTime()).TotalHours()));
    std::string version = FileRemoteConfig::Read(ContentFile("remote_config.json"), evening).values["Sticker_VERSION"];
    if (std::exchange(version_, version) == version) return;
    Service<StickersService>() = std::make_shared<StickersService>();
    book().Setup(Published<StickerTables>("Sticker", "Sticker_VERSION", evening));
    Service<CollectionsService>() = std::make_shared<CollectionsService>();
    cards().OnLoadJsonData(Published<CollectionTables>("Collections", "Collections_VERSION", evening));
    calendar_ = Published<DailyLoginTables>("DailyLogin", "daily_login_version", evening);
  }
  static UserData& player() { return *Service<UserDataService>()->UserData; }
  static StickersService& book() { return *Service<StickersService>().Get(); }
  static CollectionsService& cards() { return *Service<CollectionsService>().Get(); }

  void SpendAnEvening(bool isFirst, const Evening& evening = Usual) {
    constexpr int Experience = 320;
    if (!isFirst) VisitCalendar();
    for (const int tier : {SpinWheelService::FreeTier, SpinWheelService::VideoTier}) Turn(tier);
    for (int i = 0; i < evening.Clients; ++i) ServeClient();
    for (int i = 0; i < evening.Contests; ++i) EnterContest();
    LevelService(Service<UserDataService>().Get()).AddXP(Experience);
    Collect();
    while (Exchange(1)) Collect();
    PlayCards();
    Collect();
  }

  void VisitCalendar() {
    Service<DailyLoginService>()->LastLoginDayDiff = 1;
    Service<DailyLoginService>()->Setup(calendar_.File.daily_login);
    Service<DailyLoginService>()->GetRewards();
  }
  static void Turn(int tier) {
    PayOut(TransactionPlace::RewardSpin, {CollectionExtensions::GetRandom(Service<SpinWheelService>()->ContentsOf(tier)).Reward()});
  }
  static void ServeClient() {
    const int stars = CollectionExtensions::GetRandom(std::vector{3, 4, 4, 5, 5, 5, 6, 6});
    for (const auto& row : Service<AppDataService>()->Connection->Table<Tovani::KIV::DB::RequestReward>().ToList()) {
      if (row->RequestStarId != stars) continue;
      if (row->RewardTypeEnum() == RewardType::SpinWheel) Turn(row->Value);
      else PayOut(TransactionPlace::RequestResult, {row->Data()});
    }
  }
  static void EnterContest() {
    player().SetJoinedFashionChallengeCount(player().JoinedFashionChallengeCount() + 1);
    const auto goal = ContestGoalViewModel::Current();
    if (!goal) return;
    ++goal->ContestGoalInfo()->ContestCount;
    ContestGoalViewModel banner;
    banner.SetGoal(goal);
    banner.OnCollectBtnClicked();
  }
  static std::size_t CompleteCollections() {
    return std::size_t(std::ranges::count_if(cards().CollectionsDict, [](const auto& one) {
      return cards().GetCollectionContentsOwnedInCollection(one.first) == one.second->ItemCount();
    }));
  }
  void OwnEverything() {
    player().SetUserLevel(2);
    book().GiveAllStickers();
    for (const auto& [id, pieces] : cards().CollectionContentListDict)
      for (const auto& piece : pieces) player().UserCollectionContentsList.push_back({id, piece.CollectionContentId});
    Collect();
  }
  static bool Exchange(int offer) {
    StickerExchangeViewModel counter;
    counter.OnViewShowing();
    const auto purse = [] { return std::tuple(player().UserStickerData().StickerPoints, player().Gem(), player().Coin()); };
    const auto before = purse();
    counter.OnPressBuy(offer);
    return before != purse();
  }
  static void PlayCards() {
    for (const auto& [id, collection] : cards().CollectionsDict) {
      CollectionsPlayViewModel game;
      game.SetupCollection(collection);
      auto pieces = cards().ContentsOf(id);
      CollectionExtensions::Shuffle(pieces);
      for (const auto& piece : pieces)
        if (game.CollectionCardCount() > 0 && !cards().IsCollectionContentOwned(id, piece.CollectionContentId)) game.OnPickCard(piece);
      game.Close();
    }
  }
  // One popup after the other, until nothing has come for a while.
  void Collect() {
    for (int quiet = 0; quiet < 6; ++quiet) {
      engine.Step(0.1f);
      if (const auto open = screens().GetView<BaseView>()) quiet = 0, screens().CloseView(open->ViewModelBase());
    }
  }

  static constexpr int FirstEvening = 1;
  static DateTime Date(int evening) { return DateTime::Of(2026, 12, 23, 20).AddDays(evening); }
  NewRegistry registry;

 private:
  DailyLoginTables calendar_;
  std::string version_;
};

}  // namespace

// On which day each album and each collection was complete, for the player in the middle.
TEST_F(AMonthOfCollecting, CompletesSomethingEveryTwoOrThreeDays) {
  constexpr int Players = 9;
  std::vector<Dates> albums, collections, all;
  for (int run = 0; run < Players; ++run) {
    Begin();
    Dates full, won, any;
    for (int day = 1; day <= LastDay; ++day) {
      GoTo(Date(day));
      SpendAnEvening(day == 1);
      full.resize(player().UserStickerData().AlbumRewardsClaimed.size(), day);
      won.resize(CompleteCollections(), day);
      any.resize(full.size() + won.size(), day);
    }
    albums.push_back(full), collections.push_back(won), all.push_back(any);
  }
  using CollectionExtensions::ListToString;
  const Dates dates = InTheMiddle(all);
  std::cout << "albums " << ListToString(InTheMiddle(albums)) << ", collections " << ListToString(InTheMiddle(collections)) << std::endl;
  ASSERT_FALSE(dates.empty());
  EXPECT_LE(dates.front(), 7);
  EXPECT_GE(3 * (dates.size() - 1), LastDay - 7u) << ListToString(dates);
}

TEST_F(AMonthOfCollecting, GoesOnPayingWhoeverHasEverything) {
  OwnEverything();
  const int points = player().UserStickerData().StickerPoints, gems = player().Gem();
  PayOut(TransactionPlace::RequestResult, {{RewardType::Sticker, 3}, {RewardType::CollectionCard, 2}});
  Collect();
  EXPECT_EQ(player().UserStickerData().StickerPoints, points + 3);
  EXPECT_EQ(player().Gem(), gems + 20);
}

TEST_F(AMonthOfCollecting, SellsNothingThatPaysForItself) {
  constexpr int Savings = 100;
  OwnEverything();
  for (const StickerExchange& offer : book().Tables().StickerExchange) {
    player().SetCoin(30 * Savings), player().SetGem(Savings), player().SetUserStickerData([&] {
      UserStickerData stickers = player().UserStickerData();
      stickers.StickerPoints = Savings;
      return stickers;
    }());
    int bought = 0;
    for (; bought < Savings && Exchange(offer.StickerExchangeId); ++bought) Collect();
    EXPECT_GT(bought, 0) << offer.StickerExchangeId;
    EXPECT_LT(bought, Savings) << offer.StickerExchangeId;
  }
}

// Whatever she has saved, and however long she plays: what is sold for coins doesn't end a book soon after it has come.
TEST_F(AMonthOfCollecting, LeavesHalfOfABookToWhoeverHasSavings) {
  constexpr int ForCoins = 6, SecondBook = 40, Fortnight = 14;
  player().SetUserLevel(30);
  player().SetCoin(1'000'000);
  for (int day = SecondBook; day <= SecondBook + Fortnight; ++day) {
    GoTo(Date(day));
    SpendAnEvening(false, LongEvening);
    while (book().GetTotalOwnedStickers() < book().GetTotalStickers() && Exchange(ForCoins)) Collect();
  }
  const std::size_t albums = book().Tables().StickerAlbum.size(), full = player().UserStickerData().AlbumRewardsClaimed.size();
  EXPECT_GE(albums - full, albums / 2);
}

// Nobody is done, neither after ten minutes an evening nor after forty.
TEST_F(AMonthOfCollecting, IsFollowedByMoreToCollectToWinAndToLookForwardTo) {
  for (const Evening& evening : {ShortEvening, LongEvening})
    for (const int last : {60, 200}) {
      SCOPED_TRACE(Format("{0}, evening {1}", evening.Length, last));
      Begin();
      GoTo(Date(last));
      const int daysOfBook = (Date(last) - book().CurrentStickersSeasonData()->SeasonalStartDateTime).Days();
      for (int day = last - daysOfBook; day <= last; ++day) GoTo(Date(day)), SpendAnEvening(false, evening);
      EXPECT_LT(book().GetTotalOwnedStickers(), book().GetTotalStickers()) << "to collect";
      EXPECT_FALSE(player().UserStickerData().SeasonRewardsClaimed) << "to win";
      const int samples = book().Tables().Sticker.back()->StickerId;
      GoTo(Date(last).AddMonths(1));
      EXPECT_GT(book().Tables().Sticker.back()->StickerId, samples) << "to look forward to";
    }
}
