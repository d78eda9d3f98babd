#include <gtest/gtest.h>

#include "core/extensions/StringExtension.h"
#include "core/extensions/TextHelpers.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Text.h"

using namespace TextHelpers;

TEST(TextHelpers, AmountsAreShortened) {
  const std::pair<int, const char*> cases[] = {{0, "0"},           {-5, "-5"},        {99'999, "99999"}, {100'000, "100K+"},
                                               {999'999, "999K+"}, {1'999'999, "1M+"}, {2147483647, "2147M+"}};
  for (const auto& [amount, text] : cases) EXPECT_EQ(GetCurrencyFormat(amount), text);
  const std::pair<const char*, int> back[] = {{"3M+", 1'000'000}, {"999K+", 100'000}, {" 42 ", 42}, {"1,234", 0}, {"", 0}};
  for (const auto& [text, amount] : back) EXPECT_EQ(GetApproximateValueFromFormattedCurrency(text), amount) << text;
}

TEST(TextHelpers, MarksAndNamesAreRead) {
  const std::pair<const char*, const char*> marks[] = {
      {"a/b\\c", "a<b>b</b>c"}, {"<<x>>", "<b>x</b>"}, {"{{y}}", "<i>y</i>"}, {"x>>", "x>>"}};
  for (const auto& [text, marked] : marks) EXPECT_EQ(ConvertToBoldText(text), marked);
  EXPECT_EQ(ConvertToBoldText("x", "ff0000"), "[ff0000]x[-]");
  const std::pair<const char*, const char*> names[] = {{"Chest30m", "30m"}, {"7days", ""}, {"none", ""}};
  for (const auto& [name, duration] : names) EXPECT_EQ(GetDurationFromName(name), duration);
}

TEST(StringExtension, FindsPartsAndTurnsNames) {
  using namespace StringExtension;
  EXPECT_EQ(Between("x[a]y[b]z", "[", "]"), "a]y[b");
  EXPECT_EQ(Between("x[a]y[b]z", "[", "]", true), "[a]y[b]");
  EXPECT_THROW(Between("]x[", "[", "]"), std::out_of_range);
  EXPECT_EQ(Before("a.b.c", "."), "a");
  EXPECT_EQ(After("a.b.c", "."), "c");
  EXPECT_EQ(After("abc.", "."), "");
  EXPECT_EQ(ToSnakeCase("ProductType"), "product_type");
  EXPECT_EQ(ToSnakeCase("ABC"), "a_b_c");
  const std::pair<const char*, const char*> names[] = {
      {"product_type", "ProductType"}, {"a__b", "AB"}, {"_x", "X"}, {"already_Mixed", "AlreadyMixed"}};
  for (const auto& [snake, camel] : names) EXPECT_EQ(ToCamelCase(snake), camel);
}

namespace {

struct Counting : testing::Test {
  Engine engine;
  Text& text = engine.Scene().AddChild("amount").Add<Text>();
  bool isFinished = false;

  void Count(int to, float seconds) {
    AsyncUpdateTextValueTo(&text, to, [this] { isFinished = true; }, seconds);
  }
};

}  // namespace

TEST_F(Counting, RunsFromWhatIsShownToTheShortenedAmount) {
  text.SetText("150K+");
  Count(200'000, 1);
  EXPECT_EQ(text.Value, "100000");
  engine.Step(0.25f);
  const int onTheWay = GetApproximateValueFromFormattedCurrency(text.Value);
  EXPECT_TRUE(onTheWay >= 100'000 && onTheWay < 200'000) << text.Value;
  for (int i = 0; i < 4; ++i) engine.Step(0.25f);
  EXPECT_EQ(text.Value, "200K+");
  EXPECT_FALSE(isFinished);
  for (int i = 0; i < 6; ++i) engine.Step(0.25f);
  EXPECT_TRUE(isFinished);
}

TEST_F(Counting, WithoutTimeEndsInAFrame) {
  text.SetText("3");
  engine.Step(0.1f);
  Count(7, 0);
  engine.Step(0.1f);
  EXPECT_EQ(text.Value, "7");
}

TEST_F(Counting, EndsWithoutItsText) {
  Count(50, 0.5f);
  text.Owner().Destroy();
  for (int i = 0; i < 6; ++i) engine.Step(0.25f);
  EXPECT_TRUE(isFinished);
}

TEST_F(Counting, TwoAtOnceEndTogether) {
  Text& other = engine.Scene().AddChild("other").Add<Text>();
  text.SetText("0"), other.SetText("40");
  AsyncUpdateTwoTextValueTo(&text, 10, &other, 20, [this] { isFinished = true; }, 0.5f);
  for (int i = 0; i < 8; ++i) engine.Step(0.25f);
  EXPECT_EQ(text.Value + " " + other.Value, "10 20");
  EXPECT_TRUE(isFinished);
}
