#include <algorithm>
#include <random>

#include "base/Json.h"
#include "base/io/WholeFile.h"
#include "messages/Cloud.h"
#include "player/UserDataService.h"
#include "player/WaitingUpdates.h"
#include "tests/FullDisk.h"
#include "tests/KillAmid.h"
#include "tests/player/CloudOnServer.h"

namespace {

// What a player has, and what becomes of it by each step of his. The same steps are played in the game.
struct Belongings {
  int Coin = 0;
  std::vector<int> OwenedProducts, BookmarkedProducts, EquippedProducts;
  struct Fields : FieldList<&Belongings::Coin, &Belongings::OwenedProducts, &Belongings::BookmarkedProducts,
                            &Belongings::EquippedProducts> {};

  explicit Belongings(const UserData& player)
      : Coin(player.Coin()), OwenedProducts(player.OwenedProducts), BookmarkedProducts(player.BookmarkedProducts),
        EquippedProducts(player.EquippedProducts) {}

  void Play(int step) {
    std::minstd_rand random(unsigned(step) + 1);
    const int id = int(random() % 30);
    switch (random() % 5) {
      case 0: Coin += id + 1; break;
      case 1:
        if (Coin < id || std::ranges::find(OwenedProducts, id) != OwenedProducts.end()) break;
        Coin -= id, OwenedProducts.push_back(id);
        break;
      case 2: std::erase_if(OwenedProducts, [id](int one) { return one % 5 == id % 5; }); break;
      case 3:
        if (std::erase(BookmarkedProducts, id) == 0) BookmarkedProducts.push_back(id);
        break;
      case 4: EquippedProducts.assign(std::size_t(id % 9), step); break;
    }
  }
};

void Play(int step, UserDataService& player) {
  std::minstd_rand random(unsigned(step) + 1);
  const int id = int(random() % 30);
  const auto& owned = player.UserData->OwenedProducts;
  std::vector<int> sold;
  switch (random() % 5) {
    case 0: player.EarnCurrency(CurrencyType::CURRENCY_COIN, id + 1, TransactionPlace::IAP); break;
    case 1:
      if (player.UserData->Coin() < id || std::ranges::find(owned, id) != owned.end()) break;
      player.SpendCurrency(CurrencyType::CURRENCY_COIN, id, TransactionPlace::ProductPreview);
      player.AddToOwnedItem({id});
      break;
    case 2:
      std::ranges::copy_if(owned, std::back_inserter(sold), [id](int one) { return one % 5 == id % 5; });
      player.RemoveFromOwnedItem(sold);
      break;
    case 3: player.ToggleBookmark(id); break;
    case 4: player.UpdateEquippedItems(std::vector<int>(std::size_t(id % 9), step)); break;
  }
}

}  // namespace

TEST_F(CloudOnServer, KeepsAllThatAGameDidBeforeItWasKilled) {
  std::minstd_rand random(7);
  int step = 0;
  auto player = Load();
  Belongings expected(*player->UserData);
  for (int run = 0; run < 20; ++run) {
    const std::string frames = KillAmid([&](int pipe) {
      player = Begin();
      for (int i = step;; ++i) {
        Play(i, *player);
        engine.Step(0);
        if (write(pipe, "f", 1) != 1) _exit(1);
      }
    }, int(random() % 1500));
    for (std::size_t i = 0; i < frames.size(); ++i) expected.Play(step++);
    player = Load();
    const std::string found = ToJson(Belongings(*player->UserData));
    if (found != ToJson(expected)) expected.Play(step++);  // all of the frame in which it was killed, or nothing
    ASSERT_EQ(found, ToJson(expected)) << "run " << run << ", step " << step;
  }
  EXPECT_GT(step, 20) << "The game came to nothing.";
}

TEST_F(CloudOnServer, IsToldAgainWhatItDidNotTake) {
  const auto player = Load();
  Service<FirebaseDatabaseService>() = std::make_shared<FirebaseDatabaseService>();
  for (const Fault fault : {Fault::Refuse, Fault::Fail, Fault::Cut}) {
    server.Faults().Set(fault, 2, std::string(CloudUpdateRequest::Action));
    player->EarnCurrency(CurrencyType::CURRENCY_COIN, 10, TransactionPlace::IAP);
    engine.Step(0);
    const auto isSent = [&] { return ReadWholeFile(registry.folder / "cloud.waiting") == ""; };
    EXPECT_FALSE(isSent());
    WaitUntil(isSent, 0.02f);
  }
  EXPECT_EQ(Load()->UserData->Coin(), 30);
}

// As a hotel's network does until its guest has signed in.
TEST_F(CloudOnServer, IsNotTakenForWhoeverAnswersInItsPlace) {
  const auto player = Begin();
  const BuildInfo build = BuildManager::Info();
  BuildInfo other = build;
  Listener stranger(0, [](const Call&) { return Answer{.Body = "OK"}; });
  other.Endpoints.ACP_CONTEST_SERVER_PATH = "http://127.0.0.1:" + std::to_string(stranger.Port()) + "/";
  BuildManager::SetInfo(other);
  player->EarnCurrency(CurrencyType::CURRENCY_GEM, 500, TransactionPlace::IAP);
  EXPECT_TRUE(::RunUntil(engine, [frames = 0]() mutable { return ++frames > 300; }, 0.02f));
  BuildManager::SetInfo(build);
  WaitUntil([&] { return ReadWholeFile(registry.folder / "cloud.waiting") == ""; }, 0.02f);
  EXPECT_EQ(Load()->UserData->Gem(), 500);
}

TEST_F(CloudOnServer, TakesEachUpdateOnceAndNoneAfterALaterOne) {
  const auto send = [&](int coins, int number) {
    bool isDone = false;
    const CloudUpdateRequest request{"player", R"({"Coin": )" + std::to_string(coins) + "}", "a game", number};
    network.PostRequest("update", server.Url() + "game/" + std::string(CloudUpdateRequest::Action), ToJson(ArgumentsOf(request)),
                        [&](auto, const auto&) { isDone = true; });
    WaitUntil([&] { return isDone; });
  };
  for (const auto& [coins, number] : {std::pair(10, 1), {20, 2}, {10, 1}, {30, 2}}) send(coins, number);
  EXPECT_EQ(Load()->UserData->Coin(), 20);
}

TEST(WaitingUpdatesTest, BelongToOneGameUntilItEnds) {
  const TemporaryFolder folder;
  const std::string file = folder / "waiting";
  using Updates = std::vector<std::string>;
  {
    WaitingUpdates first(file);
    first.Add("a");
    WaitingUpdates second(file);
    EXPECT_EQ(second.All(), Updates());
    second.Add("b");
    second.Add("c");
    first.Clear();
    first.Add("d");
    EXPECT_EQ(first.All(), Updates{"d"});
  }
  WriteWholeFile(file, "d\nhalf");
  WaitingUpdates next(file);
  EXPECT_EQ(next.All(), (Updates{"d", "b", "c"}));
  next.Clear();
  EXPECT_EQ(WaitingUpdates(file).All(), Updates());
}

TEST(WaitingUpdatesTest, WaitForRoomOnTheDisk) {
  const TemporaryFolder folder;
  const std::string file = folder / "waiting";
  WaitingUpdates updates(file);
  EXPECT_TRUE(updates.Add("a"));
  {
    const FullDisk full;
    EXPECT_FALSE(updates.Add("b"));
    EXPECT_FALSE(updates.Add("c"));
  }
  EXPECT_TRUE(updates.Add("d"));
  EXPECT_EQ(updates.All(), (std::vector<std::string>{"a", "b", "c", "d"}));
}
