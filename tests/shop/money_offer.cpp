#include "shop/MoneyOffer.h"

#include <gtest/gtest.h>

#include "data/db/Convertion.h"
#include "data/db/IAP.h"

using namespace Tovani::KIV::DB;

namespace {

MoneyOffer::Items Heaps(std::initializer_list<int> gains = {550, 100, 1200}) {
  MoneyOffer::Items items;
  for (const int gain : gains) {
    items.push_back(std::make_shared<IAP>());
    items.back()->Gain = gain, items.back()->Currency = "Gem";
  }
  items.push_back(std::make_shared<IAP>());
  items.back()->Gain = 50'000, items.back()->Currency = "Coin";
  return items;
}

MoneyOffer::Conversions Exchanges() {
  MoneyOffer::Conversions exchanges;
  const struct { int gems; const char* target; int amount; } rows[] = {
      {10, "Coin", 1000}, {50, "Coin", 6000}, {5, "Ticket", 10}, {20, "Ticket", 50}};
  for (const auto& row : rows) {
    const auto one = std::make_shared<Convertion>();
    one->SourceType = "Gem", one->SourceAmount = row.gems, one->TargetType = row.target, one->TargetAmount = row.amount;
    exchanges.push_back(one);
  }
  return exchanges;
}

}  // namespace

TEST(MoneyOffer, CoversAllThatIsMissingWithOneHeapOfGems) {
  using enum RewardType;
  const struct { std::vector<RewardData> missing; int heap; std::vector<RewardData> goods; } cases[] = {
      {{{Coin, 1250}, {Ticket, 3}}, 100, {{Coin, 1300}, {Ticket, 20}, {Gem, 90}}},
      {{{Gem, 7}}, 100, {{Gem, 100}}},
      {{{Ticket, 35}}, 100, {{Ticket, 20}, {Gem, 100}}},
      {{{Coin, 50}}, 100, {{Coin, 100}, {Gem, 100}}},
      {{{Gem, 5000}, {Coin, 50}}, 1200, {{Gem, 1200}, {Coin, 100}}},
      {{{Coin, 90'000}}, 100, {{Gem, 100}}},  // no exchange reaches that
  };
  for (const auto& test : cases) {
    const MoneyOffer offer = MoneyOffer::For(test.missing, Heaps(), Exchanges());
    EXPECT_EQ(offer.Item->Gain, test.heap);
    EXPECT_EQ(offer.Goods, test.goods);
  }
  EXPECT_EQ(MoneyOffer::For({{Coin, 1250}, {Ticket, 3}}, Heaps(), Exchanges()).DebugText, " Coin: 1300(gem:10) Ticket: 20(gem:8)gem left: 82");
  EXPECT_EQ(MoneyOffer::For({{Coin, 6000}}, Heaps({20}), Exchanges()).Goods, (std::vector<RewardData>{{Coin, 6000}, {Gem, 20}}));
  EXPECT_FALSE(MoneyOffer::For({{Gem, 7}}, {}, {}).Item);
}
