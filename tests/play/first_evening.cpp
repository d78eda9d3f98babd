#include <gtest/gtest.h>

#include "tests/play/Person.h"

// From the first start to the first look that is sent in.
TEST(Evening, First) {
  Person ann;
  ann.Tap("Play as a guest");
  ann.Tap("Let's begin");
  ann.Tap("Dresses");
  ann.Tap("WearBtn");
  ann.WaitFor("Review (1/4)");
  ann.Tap("ProductTabBackBtn");
  ann.Tap("Shoes");
  ann.Tap("WearBtn");
  ann.WaitFor("Review (2/4)");
  ann.Tap("LookToggle");
  ann.Tap("Hair");
  ann.Tap("WearBtn");
  ann.WaitFor("Review (3/4)");
  ann.Tap("PoseToggle");
  ann.Tap("Poses");
  ann.Tap("WearBtn");
  ann.Tap("Review (4/4)");
  ann.Tap("SubmitBtn");
  ann.Tap("SnapShotBtn");
  ann.Tap("YesBtn");
  ann.Tap("Collect");
  ann.Tap("No");               // thanks, she'll look for the result herself
  ann.WaitFor("3100");         // coins
  ann.WaitFor("Dress her");    // for the next stage
}
