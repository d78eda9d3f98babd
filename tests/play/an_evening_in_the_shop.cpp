#include <gtest/gtest.h>

#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"

// Somebody who comes back: today's gift, a turn of the parasol, what the treasury gives, and what it sells.
TEST(Evening, InTheShop) {
  Person ann;
  ann.PlayFirstStage();
  const auto player = Service<UserDataService>()->UserData;
  player->SetUserLevel(4), player->SetSubmittedCareerCount(4), player->SetJoinedFashionChallengeCount(4);
  player->Save(false);
  ann.Rest(1);
  ann.ComeBack();
  ann.Tap("Thank you"), ann.Tap("Collect");
  ann.Tap("x1 Free Spin");
  ann.Tap("Collect");
  for (int wheel = 0; wheel < 2; ++wheel) ann.Tap("closeBtn"), ann.Rest(1);  // the next one is for a film, or for money
  ann.Tap("Claim");  // a sample, from the doorwoman
  ann.Tap("Collect");
  ann.Rest(2);
  ann.Remember("lobby");
  ann.Tap("AddBtn");
  ann.Rest(1);
  ann.Remember("treasury");
  ann.Tap("$0.99");
  ann.Tap("Buy");
  ann.Tap("Collect");
  ann.Tap("BackBtn");
  ann.WaitFor("Career");
  ann.Tap("Deal");
  ann.Rest(1);
  ann.Remember("deals");
}
