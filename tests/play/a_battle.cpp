#include <gtest/gtest.h>

#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"

// Somebody else was invited, too.
TEST(Evening, WithARival) {
  constexpr int RedCarpet = 101, LadybirdDress = 53, BorrowedPumps = 187, Ponytail = 321;
  Person ann;
  ann.PlayFirstStage();
  Service<UserDataService>()->UpdateCurrentBattleId(RedCarpet);
  Service<UserPreferenceService>()->SetList("battle_101_temp_wearing", {LadybirdDress, BorrowedPumps, Ponytail});  // as she left it
  ann.Tap("FashionBattleBtn");
  ann.WaitFor("The Red Carpet Is Short");
  ann.Tap("StyleLookBtn");
  ann.Tap("Review (2/2)");
  ann.Tap("Buy all");
  ann.Tap("SnapShotBtn");
  ann.Tap("YesBtn");
  ann.Tap("Continue");
  ann.Tap("Close");
  ann.WaitFor("FashionBattleBtn");  // for the next one
}
