#include <algorithm>
#include <set>
#include <utility>

#include "player/UserDataService.h"
#include "rewards/daily/DailyLoginTables.h"
#include "events/stickers/StickerGachaView.h"
#include "events/stickers/StickersService.h"
#include "shell/TimeManager.h"
#include "tests/NewRegistry.h"
#include "tests/events/Published.h"
#include "tests/ui/RunningGame.h"

namespace {

const DateTime LastEvening = DateTime::Of(2027, 1, 31, 21), NextMorning = DateTime::Of(2027, 2, 1, 9);

// Somebody whose game starts with the sample book that is published for that day.
class NewSeason : public RunningGame {
 protected:
  NewSeason() { Service<UserDataService>() = std::make_shared<UserDataService>(); }

  void StartOn(DateTime day) {
    Service<StickersService>() = std::make_shared<StickersService>();
    book().Setup(Published<StickerTables>("Sticker", "Sticker_VERSION", day));
  }
  static UserData& player() { return *Service<UserDataService>()->UserData; }
  static StickersService& book() { return *Service<StickersService>().Get(); }
  static int AlbumAt(std::size_t place) { return book().Tables().StickerAlbum.at(place)->StickerAlbumId; }
  static void FillBook() {
    for (const auto& album : book().Tables().StickerAlbum) book().GiveAlbum(album->StickerAlbumId);
  }
  static int Coins() {  // nobody takes what she is owed
    int sum = 0;
    for (const OwedReward& owed : player().OwedRewards) sum += owed.Type == RewardType::Coin ? owed.Amount : 0;
    return sum;
  }
  static auto Prizes() {  // of full books
    return std::ranges::count_if(player().OwedRewards, [](const OwedReward& owed) {
      return owed.Place == TransactionPlace::NONE && owed.Type == RewardType::Coin;
    });
  }

  NewRegistry registry;
};

}  // namespace

TEST_F(NewSeason, BeginsWithEmptyAlbumsAndTakesNothingAway) {
  StartOn(LastEvening);
  for (int times = 0; times < 2; ++times) book().GiveAlbum(AlbumAt(0));
  for (int i = 0; i < 3; ++i) book().GiveSticker(book().StickersOf(AlbumAt(1)).at(std::size_t(i))->StickerId);
  const UserStickerData before = player().UserStickerData();
  const int coins = Coins();
  EXPECT_GT(coins, 0);

  StartOn(NextMorning);
  EXPECT_EQ(book().GetTotalOwnedStickers(), 0);
  EXPECT_TRUE(book().NotRead().empty());
  for (const auto& album : book().Tables().StickerAlbum) {
    EXPECT_FALSE(book().CheckGiveAlbumReward(album->StickerAlbumId));
    EXPECT_FALSE(book().IsAlbumRewardCollected(album->StickerAlbumId));
  }
  EXPECT_EQ(player().UserStickerData().StickersOwned, before.StickersOwned);
  EXPECT_EQ(player().UserStickerData().StickerPoints, before.StickerPoints);
  EXPECT_EQ(Coins(), coins);
  for (int times = 0; times < 2; ++times) book().GiveAlbum(AlbumAt(0));
  EXPECT_EQ(Coins(), 2 * coins) << "Its first album is worth as much, and once.";
}

TEST_F(NewSeason, HasAPrizeForEachFullBook) {
  int coins = 0, first = 0;
  std::set<int> albums;
  for (int season = 0; season < 8; ++season) {  // two come for the second time
    SCOPED_TRACE(season);
    StartOn(LastEvening.AddMonths(2 * season));
    EXPECT_FALSE(book().CheckGiveSeasonReward());
    FillBook();
    EXPECT_EQ(Prizes(), season + 1) << "She may not open it again before the next one is there.";
    EXPECT_FALSE(book().CheckGiveSeasonReward());
    for (const auto& album : book().Tables().StickerAlbum) EXPECT_TRUE(albums.insert(album->StickerAlbumId).second);
    if (season == 0) first = Coins();
    EXPECT_EQ(Coins() - std::exchange(coins, Coins()), first);
  }
}

// Somebody has played beyond midnight.
TEST_F(NewSeason, HasTheSamplesThatAreWonAfterTheEndOfTheLastOne) {
  const auto passTo = [](DateTime time) {
    TimeManager::Instance()->AddCurrentTimeTemp(int((time - TimeManager::Instance()->CurrentTime()).TotalHours()));
  };
  passTo(LastEvening);
  StartOn(LastEvening);
  passTo(NextMorning);
  book().GivePack(TransactionPlace::RequestResult, 3);
  EXPECT_FALSE(screens().GetView<StickerGachaView>());
  StartOn(NextMorning);
  book().OpenNextPack();
  ASSERT_TRUE(screens().GetView<StickerGachaView>());
  Run(0.1f);
  screens().CloseAllView<StickerGachaView>();
  EXPECT_GT(book().GetTotalOwnedStickers(), 0);
}

// However much she buys, the last albums keep her waiting.
TEST_F(NewSeason, CantBeFinishedInItsFirstMonth) {
  StartOn(NextMorning);
  FillBook();
  EXPECT_EQ(Prizes(), 0);
  EXPECT_FALSE(book().CheckGiveAlbumReward(book().Tables().StickerAlbum.back()->StickerAlbumId));
  StartOn(NextMorning.AddMonths(1).AddDays(10));
  EXPECT_LT(book().GetTotalOwnedStickers(), book().GetTotalStickers());
  FillBook();
  EXPECT_EQ(Prizes(), 1);
}

TEST_F(NewSeason, PaysABookOnceHoweverTheClockIsSet) {
  for (const bool isFirstTime : {true, false})
    for (const int season : {0, 1}) {
      StartOn(LastEvening.AddMonths(2 * season));
      if (isFirstTime) FillBook();
      EXPECT_FALSE(book().CheckGiveSeasonReward());
    }
  EXPECT_EQ(Prizes(), 2);
}

// Six days in a row fill an album.
TEST_F(NewSeason, HasSamplesOfItsOwnInTheCalendar) {
  for (const DateTime day : {LastEvening, NextMorning, NextMorning.AddMonths(12)}) {
    StartOn(day);
    for (const auto& set : Published<DailyLoginTables>("DailyLogin", "daily_login_version", day).File.daily_login.dailyLoginRewardSet)
      if (set.type == "Sticker") book().GiveSticker(set.productId);
    EXPECT_TRUE(book().IsAlbumRewardCollected(AlbumAt(0))) << day.ToString();
  }
}
