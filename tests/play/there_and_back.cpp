#include <gtest/gtest.h>

#include "tests/play/Child.h"
#include "tests/play/Person.h"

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
  ann.Tap("BuyBtn");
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
