#include <gtest/gtest.h>

#include "tests/play/Person.h"

// From the first start to the first look that is sent in.
TEST(Evening, First) {
  Person ann;
  ann.PlayFirstStage();
  ann.WaitFor("3100");         // coins
  ann.WaitFor("Dress her");    // for the next stage
}
