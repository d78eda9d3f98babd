#include <gtest/gtest.h>

#include "avatar/CharacterManager.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"

// The last sample of an album comes, and pays. Then she buys cards, plays until a row is full, and wears something that they have won.
TEST(Evening, OfCollecting) {
  constexpr int TheMothsDidIt = 6, LeopardsAlibi = 488;
  Person ann;
  ann.PlayFirstStage();
  UserData& player = *Service<UserDataService>()->UserData;
  player.SetGem(300);
  player.SetUserStickerData({{1, 2, 3, 4, 5}, "", {}, false, 0});
  ann.Rest(2);
  GameManager::Instance()->Give(RewardType::Sticker, TheMothsDidIt, 1, TransactionPlace::DailyLogin);
  ann.WaitFor("PRINTS THAT BITE");
  ann.Tap("Collect");
  ann.Tap("Collect");  // 300 coins
  ann.Tap("Open");     // and a card
  ann.Tap("Collect all");
  ann.Tap("Done");

  ann.Tap("Collections");
  ann.Tap("The Midnight Zoo");
  ann.Tap("cardBuyButton");
  ann.Tap("243");  // for six
  ann.Tap("Collect");
  ann.Tap("ExitButton");
  ann.Tap("playButton");
  for (int pick = 0; pick < 4; ++pick) ann.Tap("pickBanner");
  ann.WaitFor("Bingo!");
  ann.WaitFor("For you");
  ann.Tap("Collect");  // 25 gems
  ann.Tap("Collect");  // the pieces
  ann.WaitFor("Leopard's Alibi");
  ann.Tap("closeBtn");
  ann.Tap("backButton");
  ann.Tap("backButton");

  ann.Tap("Dress her");
  ann.Tap("StyleLookBtn");
  ann.Tap("Skirts");
  ann.Rest(1);
  for (int page = 0; page < 30 && !ann.Sees("Leopard's Alibi"); ++page) ann.LookFurther();
  ann.Tap("Leopard's Alibi");
  EXPECT_TRUE(ann.WaitUntil([&] { return std::ranges::count(CharacterManager::Instance()->GetEquippedItemIds(), LeopardsAlibi) > 0; }));
}
