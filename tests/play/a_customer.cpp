#include <gtest/gtest.h>

#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"

// Somebody's wish is fulfilled, and paid for.
TEST(Evening, WithACustomer) {
  Person ann;
  Service<UserPreferenceService>()->SetBool("FeatureLock", false);  // the clients' door would open a stage later
  ann.PlayFirstStage();
  Service<UserDataService>()->UpdateCurrentRequestId(1);  // she is at the door
  ann.Tap("Clients");
  ann.WaitFor("Bridge on Thursdays");
  ann.Tap("Prizes");
  ann.Tap("BtnSpinWheelInfo");  // what is in the gift
  ann.Tap("BtnClose");
  ann.Tap("Take the job");
  ann.Tap("Review (2/3)");  // her tweed is old enough
  ann.Tap("Pearls, naturally");
  ann.Tap("Grandmother's Line");
  ann.Tap("Review (3/3)");
  ann.Tap("Buy");
  ann.Tap("SnapShotBtn");
  ann.Tap("YesBtn");
  ann.Tap("Tap to continue");
  ann.Tap("Continue");
  ann.Tap("Spin");
  ann.Tap("Collect");
  ann.Tap("Collect");  // her other thanks
  ann.Tap("Open");
  ann.Tap("Skip");
  ann.Tap("Collect all");
  ann.WaitFor("Take the job");  // for somebody else
}
