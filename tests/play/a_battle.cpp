#include <gtest/gtest.h>

#include <algorithm>

#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"

namespace {

// The shelves are never in the same order.
void WearOneOf(Person& ann, std::initializer_list<const char*> products) {
  ann.WaitFor("WearBtn");
  const auto seen = std::ranges::find_if(products, [&](const char* product) { return ann.Sees(product); });
  ann.Tap(seen == products.end() ? *products.begin() : *seen);
}

}  // namespace

// Somebody else was invited, too.
TEST(Evening, WithARival) {
  Person ann;
  ann.PlayFirstStage();
  Service<UserDataService>()->UpdateCurrentBattleId(1);
  ann.Tap("FashionBattleBtn");
  ann.WaitFor("The Red Carpet Is Short");
  ann.Tap("StyleLookBtn");
  ann.Tap("Review (0/2)");
  ann.Tap("One thing in red");
  WearOneOf(ann, {"Ladybird Weather", "Debate Club Finalist", "Rose with a Grudge"});
  ann.Tap("Review (1/2)");
  ann.Tap("Heels");
  WearOneOf(ann, {"Strictly Kitten", "Rope Trick", "Skyscraper, No Lift", "Borrowed Pumps"});
  ann.Tap("Review (2/2)");
  ann.Tap("Buy all");
  ann.Tap("SnapShotBtn");
  ann.Tap("YesBtn");
  ann.Tap("Continue");
  ann.Tap("Close");
  ann.WaitFor("FashionBattleBtn");  // for the next one
}
