#include <gtest/gtest.h>

#include "tests/play/Person.h"

// From the first start to the first look that is sent in. The next evening begins where that one ended.
TEST(Evening, First) {
  Person ann;
  ann.PlayFirstStage();
  ann.WaitFor("3100");         // coins
  ann.Tap("Clients");          // too early
  ann.WaitFor("Not open yet");
  ann.Tap("Okay");
  ann.WaitFor("Dress her");    // for the next stage
  ann.ComeBack();
  ann.WaitFor("3100");
  ann.WaitFor("Dress her");
}
