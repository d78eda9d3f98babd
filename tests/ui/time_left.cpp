#include "ui/TimeLeft.h"

#include <gtest/gtest.h>

TEST(TextHelpers, TimesShowTheirTwoLargestUnits) {
  const std::pair<int, const char*> cases[] = {{86400, "1DayShortForm 0HourShortForm"}, {86399, "23HourShortForm 59MinuteShortForm"},
                                               {0, "0MinuteShortForm 0SecondShortForm"}, {-90, "-1MinuteShortForm -30SecondShortForm"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(TextHelpers::GetLeastTimeFormat(TimeSpan::FromSeconds(seconds)), text);
}
