#include <gtest/gtest.h>

#include <clocale>

#include "base/Base64.h"
#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Format.h"
#include "base/OrderedMap.h"
#include "base/Parse.h"

TEST(DateTime, CountsTicksOfTheCalendar) {
  const DateTime leapDay = DateTime::Of(2024, 2, 29, 17, 5, 9);
  EXPECT_EQ(leapDay.ticks, 638448231090000000);
  EXPECT_EQ(leapDay.UnixSeconds(), 1709226309);
  EXPECT_EQ(leapDay.DayOfWeek(), 4);
  EXPECT_EQ(leapDay.DayOfYear(), 60);
  EXPECT_EQ(leapDay.AddMonths(12).ToString(), "2025-02-28 17:05:09");
  EXPECT_EQ(DateTime::Max().Year(), 9999);
  EXPECT_EQ(DateTime::Min().ToString(), "0001-01-01 00:00:00");
  EXPECT_THROW(DateTime::Of(2023, 2, 29), std::out_of_range);
}

TEST(DateTime, ReadsWhatItWrites) {
  const DateTime time = DateTime::Of(2026, 3, 9, 17, 5, 0);
  EXPECT_EQ(time.ToHttp(), "Mon, 09 Mar 2026 17:05:00 GMT");
  EXPECT_EQ(time.ToString("h:mm tt, dddd d MMMM yy"), "5:05 PM, Monday 9 March 26");
  for (const char* text : {"2026-03-09 17:05:00", "2026-03-09T17:05:00.0000000Z",
                           "Mon, 09 Mar 2026 17:05:00 GMT", " 2026-03-09T19:05+02:00 "})
    EXPECT_EQ(DateTime::Parse(text), time) << text;
  EXPECT_EQ(DateTime::Parse("2026-03-09"), time.Date());
  for (const char* text : {"", "2026", "2026-13-01", "2026-03-09 25:00", "2026-03-09 17:05 or so", "tomorrow", "0001-01-01T00:00:00+08:00"})
    EXPECT_FALSE(DateTime::Parse(text)) << text;
}

TEST(Decimal, IsExact) {
  const auto decimal = [](const char* text) { return Decimal::Parse(text).value(); };
  EXPECT_EQ((Decimal(100) * decimal("1.15")).ToInt32(), 115);
  EXPECT_EQ((decimal("0.1") + decimal("0.2")).ToString(), "0.3");
  EXPECT_EQ((Decimal(1) / Decimal(3)).ToString(), "0.3333333333333333333333333333");
  EXPECT_EQ((Decimal(10) / decimal("0.0004")).ToString(), "25000");
  EXPECT_EQ(decimal("2.5").Round().ToInt32(), 2);
  EXPECT_EQ(decimal("-3.5").Round().ToInt32(), -4);
  EXPECT_EQ(decimal("-3.9").Truncate().ToInt32(), -3);
  EXPECT_LT(decimal("-0.5"), decimal("0.25"));
  EXPECT_EQ(decimal("1.50"), decimal("1.5"));
  EXPECT_EQ(Decimal::FromDouble(1.15), decimal("1.15"));
  EXPECT_THROW(Decimal(1) / Decimal(0), std::domain_error);
  EXPECT_THROW(decimal("9999999999999999999999999999") * Decimal(10), std::overflow_error);
  EXPECT_THROW(Decimal(3'000'000'000LL).ToInt32(), std::overflow_error);
  for (const char* text : {"", ".", "1,5", "1.2.3", "x"}) EXPECT_FALSE(Decimal::Parse(text)) << text;
}

TEST(Texts, ReadTheSameWhateverTheLocale) {
  std::setlocale(LC_ALL, "de_DE.UTF-8");
  EXPECT_EQ(ParseFloat(" +1.5 "), 1.5f);
  EXPECT_EQ(ParseFloatWithCommas("1,250.5"), 1250.5f);
  EXPECT_EQ(ToText(0.1f), "0.1");
  std::setlocale(LC_ALL, "C");
  EXPECT_EQ(ParseInt("2147483648"), std::nullopt);
  EXPECT_EQ(ParseInt("+-1"), std::nullopt);
  EXPECT_EQ(ParseInt("12px"), std::nullopt);
  EXPECT_EQ(ParseFloat("nan"), std::nullopt);
}

TEST(Texts, FormatLeavesWhatHasNoArgument) {
  EXPECT_EQ(Format("{0} of {1}, {0}!", 3, true), "3 of True, 3!");
  EXPECT_EQ(Format("{0} and {2} {x} {", "a"), "a and {2} {x} {");
  EXPECT_EQ(Format("{0}", std::string("{1}"), 5), "{1}");
  EXPECT_EQ(WithThousands(-1234567), "-1,234,567");
  EXPECT_EQ(WithThousands(999), "999");
  EXPECT_EQ(WithDecimals(0.125, 2), "0.12");
}

// With a look at the rest for each letter, it would take hours.
TEST(Texts, MayBeLong) {
  const std::string slashes(8'000'000, '/'), braces(8'000'000, '{');
  EXPECT_EQ(ReplaceAll(slashes, "/", "<b>").size(), 3 * slashes.size());
  EXPECT_EQ(Format(braces + "0}", 5), braces.substr(1) + "5");
}

TEST(Base64, ReadsWhatItWritesAndNothingElse) {
  for (const Bytes& data : {Bytes{}, Bytes{0}, Bytes{0xFB, 0xFF}, Bytes{1, 2, 3}}) EXPECT_EQ(FromBase64(ToBase64(data)), data);
  EXPECT_EQ(ToBase64(Bytes{0xFB, 0xFF}), "+/8=");
  for (const char* text : {"AAA", "A===", "AA=A", "AA A", "AAA\n", "AA!A", "AAAA----"}) EXPECT_FALSE(FromBase64(text)) << text;
}

TEST(OrderedMap, KeepsTheOrderOfItsKeys) {
  OrderedMap<std::string, int> map;
  map.Add("b", 1);
  map.Add("a", 2);
  map.Set("b", 3);
  map["c"] = 4;
  EXPECT_THROW(map.Add("a", 5), std::invalid_argument);
  EXPECT_TRUE(map.Remove("b"));
  std::string order;
  for (const auto& [key, value] : map) order += key + std::to_string(value);
  EXPECT_EQ(order, "a2c4");
  EXPECT_EQ(*map.Find("c"), 4);
}
