#include "events/book/BookOfTreasureBannerView.h"
#include "player/UserDataService.h"
#include "rewards/VideoRewardView.h"
#include "shell/EventController.h"
#include "shell/GameManager.h"
#include "shell/TimeManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

using namespace Pellida::BookOfTreasureEvent;

namespace {

class Books : public RunningGame {
 protected:
  Books() {
    Service<UserDataService>() = std::make_shared<UserDataService>();
    Service<BookOfTreasureService>() = std::make_shared<BookOfTreasureService>();
    TimeManager::Instance()->AddCurrentTimeTemp(24 * 365);
  }
  // Book 1 is over, 2 and 3 are open. Each has chapters at 10, 30 and 60 tokens, which pay 100, 200 and 300 coins.
  static BookOfTreasureTables Shelf() {
    const DateTime now = TimeManager::Instance()->CurrentTime();
    BookOfTreasureTables tables;
    for (int id = 1; id <= 3; ++id) {
      tables.BookOfTreasure.push_back({id, Format("Volume {0}", id), now.AddDays(-9), now.AddDays(id == 1 ? -1 : 1)});
      int level = 0;
      for (const int tokens : {10, 30, 60})
        ++level, tables.BookOfTreasureContent.push_back({id * 10 + level, id, level, 1, 0, 100 * level, tokens});
    }
    tables.Texts = {{2, "A Novel Idea"}};
    return tables;
  }
  Tovani::KIV::DB::BookOfTreasure& Begin() {
    service().SetUp(Shelf());
    EXPECT_TRUE(RunUntil([] { return service().IsEnabled; }));
    return *service().CurrentBookOfTreasure();
  }
  static BookOfTreasureService& service() { return *Service<BookOfTreasureService>().Get(); }
  static UserData& player() { return *Service<UserDataService>()->UserData; }
  static int Paid() {
    int coins = player().Coin();
    for (const OwedReward& owed : player().OwedRewards) coins += owed.Amount;
    return coins;
  }

  NewRegistry registry;
};

}  // namespace

TEST_F(Books, StayShutUnlessSomebodyOpensThem) {
  service().Init();
  service().EarnTempToken(10);
  GameManager::Instance()->Give(RewardType::BookOfTreasureToken, 5, TransactionPlace::POLL, {}, false);
  EXPECT_FALSE(service().CurrentBookOfTreasure() || service().IsEnabled);
  EXPECT_EQ(player().Preferences.Find("BookOfTreasure_2"), nullptr);
}

TEST_F(Books, CountTokensFromChapterToChapter) {
  auto& book = Begin();
  EXPECT_EQ(book.Title, "A Novel Idea");
  const struct { int tokens, next, last, required, shown; } cases[] = {{5, 1, 0, 10, 5}, {35, 3, 2, 30, 5}, {60, 0, 3, -1, 0}};
  for (const auto& test : cases) {
    book.UserBookOfTreasure.UserToken = test.tokens;
    const auto levelOf = [](const BookOfTreasureContent* content) { return content ? content->Level : 0; };
    EXPECT_EQ(levelOf(book.CurrentContent()), test.next) << test.tokens;
    EXPECT_EQ(levelOf(book.LastContent()), test.last) << test.tokens;
    EXPECT_EQ(book.CurrentLevelRequiredToken(), test.required) << test.tokens;
    EXPECT_EQ(book.DisplayUserToken(), test.shown) << test.tokens;
  }
}

TEST_F(Books, PayEachChapterOnceInOneUpdateWithItsMark) {
  auto& book = Begin();
  EXPECT_EQ(service().CheckTreasureToUnlock().size(), 1u);
  GameManager::Instance()->Give(RewardType::BookOfTreasureToken, 60, TransactionPlace::POLL, {}, false);
  for (const auto& [level, paid] : {std::pair(1, 100), {1, 100}, {3, 600}, {3, 600}}) {
    service().EarnReward(book, level);
    EXPECT_EQ(Paid(), paid) << level;
  }
  const std::string stored = player().ToJson();
  Service<UserDataService>() = std::make_shared<UserDataService>();
  player().Read(JsonText(stored).Root());
  Begin();
  service().EarnReward(*service().CurrentBookOfTreasure(), 3);
  EXPECT_EQ(Paid(), 600) << "It is known after the next start, too.";
}

TEST_F(Books, BeginAnewWhenTheyComeAgain) {
  for (const auto& [days, tokens] : {std::pair(0, 35), {9, 0}}) {
    const UserBookOfTreasure left{2, {1}, 35, 5, TimeManager::Instance()->CurrentTime().AddDays(days)};
    player().SetPreference("BookOfTreasure_2", ToJson(left));
    auto& book = Begin();
    EXPECT_EQ(book.UserBookOfTreasure.UserToken, tokens);
    EXPECT_EQ(book.UserBookOfTreasure.UnlockedLevel, (std::vector{1, 0, 0}));
  }
}

// Clients are finished on a worker. However often the book was set up, each brings its tokens once.
TEST_F(Books, GrowWithEachClientAndAreCountedInTheLobby) {
  Begin();
  auto& book = Begin();
  service().CheckShowBookOfTreasure(screens().GetLayer(UILayer::Middle));
  Run(0.1f);
  const auto banner = screens().GetView<BookOfTreasureBannerView>();
  ASSERT_TRUE(banner);
  EXPECT_EQ(banner->ProgresssText->Value, "0/10");
  for (int client = 0; client < 2; ++client) EventController::Instance().FinishRequest(nullptr);
  EXPECT_TRUE(RunUntil([&book] { return book.UserBookOfTreasure.TempToken == 20; }));
  service().CheckShowBookOfTreasure(screens().GetLayer(UILayer::Middle));
  EXPECT_TRUE(RunUntil([] { return Paid() == 100; })) << "The first chapter, as soon as it is reached.";
  EXPECT_EQ(book.UserBookOfTreasure.TempToken, 10);
  Run(0.5f);
  screens().CloseAllView<VideoRewardView>();
  EXPECT_TRUE(RunUntil([&book] { return book.UserBookOfTreasure.TempToken == 0; })) << "The others wait until she has seen it.";
  Run(3);
  EXPECT_EQ(banner->ProgresssText->Value, "10/20");
}
