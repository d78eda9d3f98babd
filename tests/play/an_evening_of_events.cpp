#include <gtest/gtest.h>

#include "events/films/EndlessVideoService.h"
#include "events/stickers/StickersService.h"
#include "events/treasure/EndlessTreasureService.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"

static void ExpectAllPictures(const Ladder& ladder) {
  for (const std::string& picture : ladder.Pictures()) EXPECT_TRUE(ResourcesManager::Exists(picture)) << picture;
}

// She looks into everything that stands in the lobby's row, takes what there is, and finds the way back.
TEST(Evening, OfEvents) {
  Person ann;
  ann.PlayFirstStage();
  UserData& player = *Service<UserDataService>()->UserData;
  player.SetUserLevel(4);
  player.SetStashGem(120);
  ann.Rest(2);
  ann.Remember("lobby");
  ASSERT_TRUE(Service<EndlessVideoService>()->IsEnable());
  ExpectAllPictures(*Service<EndlessVideoService>()->CurrentEndlessVideo);
  for (const auto& cabinet : Service<Pellida::EndlessTreasureEvent::EndlessTreasureService>()->EndlessTreasureTobeNotified())
    ExpectAllPictures(*cabinet);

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

// She comes back, takes a prize of each event, pays for one, and finds all of it again the next time.
TEST(Evening, OfHerWhoComesBackToTheEvents) {
  Person ann;
  ann.PlayFirstStage();
  const auto player = [] { return Service<UserDataService>()->UserData; };
  player()->SetUserLevel(4), player()->SetStashGem(120);
  player()->SetSubmittedCareerCount(4), player()->SetJoinedFashionChallengeCount(4);
  player()->Save(false);
  ann.Rest(1);
  ann.ComeBack();
  ann.Tap("Claim");  // a sample, from the doorwoman
  ann.Tap("Thank you");
  for (int present = 0; present < 2; ++present) ann.Tap("Collect");

  ann.Tap("x1 Free Spin");
  ann.Tap("Collect");
  ann.Tap("Spin");  // for a film
  ann.Rest(12);
  ann.Tap("Collect");
  ann.Rest(1);
  ann.TapIfThere("closeBtn");  // of the wheel for money, which some days have
  ann.Rest(1);
  ann.Remember("lobby with all events");

  ann.Tap("films");
  ann.Tap("Claim");
  ann.Rest(2.1f);
  ann.Remember("ladder in the middle of its step");
  ann.Rest(3);
  ann.Tap("Watch");
  ann.Rest(11);
  ann.Tap("Continue");
  ann.Tap("Claim");
  ann.Tap("BackBtn");
  ann.Tap("GrowthFundIndicatorBtn");
  ann.TapIfThere("Tap to continue");
  ann.Tap("Claim");
  ann.Tap("Collect");
  ann.Tap("btnBack");
  ann.Tap("stash01");
  ann.Tap("$0.99 Buy");
  ann.Tap("Buy");
  ann.Tap("Collect");
  ann.Rest(1);

  const auto belongings = [&] {
    const UserData& her = *player();
    return ToJson(std::vector{her.Coin(), her.Gem(), her.Ticket(), her.StashGem(), her.CurrentStylishStashId()}) +
           ToJson(her.EndlessVideo) + ToJson(her.EventGrowthFundClaimedRewards) + ToJson(her.StylishStashBoughtIdList);
  };
  const std::string before = belongings();
  ann.ComeBack();
  ann.WaitFor("Career");
  EXPECT_EQ(belongings(), before);
}
