#include <gtest/gtest.h>

#include "player/UserDataService.h"
#include "rewards/stickers/StickersService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"

// She looks into everything that stands in the lobby's row, takes what there is, and finds the way back.
TEST(Evening, OfEvents) {
  Person ann;
  ann.PlayFirstStage();
  UserData& player = *Service<UserDataService>()->UserData;
  player.SetUserLevel(4);
  player.SetStashGem(120);
  ann.Rest(2);
  ann.Remember("lobby");

  GameManager::Instance()->Give(RewardType::Sticker, 3, TransactionPlace::IAP);  // from a client
  for (ann.Rest(1); ann.Sees("Continue"); ann.Rest(1)) ann.Tap("Continue");  // her new levels come first, and what they bring
  ann.Tap("Open");
  ann.Tap("Skip");
  ann.Tap("Collect all");
  ann.Rest(3);
  EXPECT_EQ(player.UserStickerData().StickersOwned.size(), 3u);
  ann.Tap("SK_1");
  ann.WaitFor("Exchange");
  ann.Tap("PRINTS THAT BITE");
  ann.Tap("RightButton");
  ann.Tap("BackButton");
  ann.Tap("Exchange");
  ann.Tap("ExitButton");
  ann.Tap("BackButton");

  ann.Tap("GrowthFundIndicatorBtn");
  ann.Tap("Tap to continue");
  ann.Tap("Claim");
  ann.Tap("Collect");
  ann.Tap("btnBack");
  ann.Tap("stash01");
  ann.Rest(2);
  ann.Tap("CloseBtn");
}
