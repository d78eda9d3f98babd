#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "shell/GameManager.h"
#include "tests/play/Child.h"
#include "tests/play/Stylist.h"

// What the top bar opens lies over wherever she is, and she comes back there. Only the way to all deals ends at a tab.
TEST(Evening, OfLookingIntoEverything) {
  Person ann;
  ann.PlayFirstStage();
  ann.ComeBackMuchLater();
  const auto isAtTabs = [&] { return ann.Sees("EnterChallengeToggle"); };
  Child().Leave(isAtTabs);  // the gifts of the day
  const auto lookAtCards = [&] {
    ann.Tap("AddBtn");
    ann.Tap("CollectionsToggle");
    ann.Tap("CollectionViewButton");
    ann.Tap("backButton");
  };
  const auto seeAllDeals = [&] {
    ann.Tap("DealBtn");
    ann.Tap("ViewAllDealBtn");
    ann.WaitFor("ShopToggle");
    ann.Tap("EnterChallengeToggle");
  };
  ann.Tap("Dress her");
  ann.Tap("StyleLookBtn");
  ann.WaitFor("ReviewBtn");
  lookAtCards();
  ann.WaitFor("ReviewBtn");
  ann.Tap("Dresses");
  ASSERT_TRUE(TapAPrice(ann));
  ann.WaitFor("WatcdAdBtn");
  lookAtCards();
  ann.WaitFor("WatcdAdBtn");
  seeAllDeals();
  for (const char* door : {"AddBtn", "Collections", "GrowthFundIndicatorBtn"}) {
    ann.Tap(door);
    ann.Rest(1);
    seeAllDeals();
  }
}

// All that she touches goes in that frame.
TEST(Evening, BeginsAnewUnderHerFinger) {
  Person ann;
  const Connection touch = Engine::Instance().InputPhase.Connect([] {
    if (!Engine::Instance().Input().Fingers().empty()) GameManager::Instance()->Restart();
  });
  ann.Tap("Play as a guest");
  ann.WaitFor("Play as a guest");
}
