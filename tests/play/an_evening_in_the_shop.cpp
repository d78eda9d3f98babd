#include <gtest/gtest.h>

#include "avatar/CharacterManager.h"
#include "platform/HouseStore.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "tests/play/Stylist.h"

namespace {

// The store has her money, and the game ends before it hears of it.
void EndWhilePaying(Person& ann) {
  auto& store = dynamic_cast<HouseStore&>(*Platform::Instance().AppStore);
  ann.WaitFor("Buy");
  const auto post = std::exchange(store.Post, [](const auto&) {});
  ann.Tap("Buy");
  ASSERT_TRUE(ann.WaitUntil([&] { return !store.Read().Purchases.back().IsFinished; }));
  store.Post = post;
  ann.ComeBack();
}

void GoToTheDresses(Person& ann) {
  ann.Tap("Dress her");
  ann.Tap("StyleLookBtn");
  ann.Tap("Dresses");
  ann.Rest(1);
}

// Yesterday she had entered her fifth challenge.
void ComeBackTheNextDay(Person& ann) {
  const auto player = Service<UserDataService>()->UserData;
  player->SetUserLevel(4), player->SetSubmittedCareerCount(4), player->SetJoinedFashionChallengeCount(5);
  player->Save(false);
  ann.Rest(1);
  ann.ComeBack();
  ann.Tap("Claim");  // a sample, from the doorwoman
  ann.Tap("Thank you");
  for (int present = 0; present < 2; ++present) ann.Tap("Collect");
  ann.Tap("x1 Free Spin");
  ann.Tap("Collect");
  ann.Tap("closeBtn");  // the next one is for a film
  ann.Rest(1);
  ann.TapIfThere("closeBtn");  // and some days have one for money
  ann.Rest(2);
  ann.Remember("lobby");
}

void TakeWhatTheTreasuryGives(Person& ann) {
  ann.Tap("Free");  // says a bubble at her purse
  ann.Rest(1);
  ann.Remember("treasury");
  ann.Tap("Free");
  for (int popup = 0; popup < 2; ++popup) ann.Tap("Collect");
  ann.Tap("Watch");
  ann.Tap("Collect");
  ann.Tap("BackBtn");
  ann.Rest(1);
  EXPECT_FALSE(ann.Sees("Free"));
}

// The offer covers what she lacks, and some more.
void BuyADressThatIsTooDear(Person& ann) {
  Service<UserDataService>()->UserData->SetCoin(20);
  GoToTheDresses(ann);
  const auto dress = TapAPrice(ann);
  ASSERT_TRUE(dress);
  ann.Tap("Buy");
  ann.WaitFor("A little short?");
  ann.Tap("$0.99");
  ann.Tap("Buy");
  ann.Tap("Collect");
  ann.Tap("Buy");
  ann.Tap("Okay");  // some gems for the sewing box
  EXPECT_TRUE(dress->IsOwned());
  EXPECT_TRUE(CharacterManager::Instance()->IsEquipped(dress));
}

void WearTheDressOfTheDeal(Person& ann) {
  static constexpr int Debut = 448;
  GoToTheDresses(ann);
  for (const char* step : {"ProductTabFilterBtn", "ExpandToggle", "Owned", "Apply", "Debut"}) ann.Tap(step);
  EXPECT_TRUE(ann.WaitUntil([] { return std::ranges::count(CharacterManager::Instance()->GetEquippedItemIds(), Debut) > 0; }));
  ann.Rest(1);
  ann.Remember("debut");
}

}  // namespace

TEST(Evening, InTheShop) {
  Person ann;
  ann.PlayFirstStage();
  ComeBackTheNextDay(ann);
  TakeWhatTheTreasuryGives(ann);
  BuyADressThatIsTooDear(ann);

  ann.Tap("Deal");
  ann.Tap("$0.99 Buy");
  EndWhilePaying(ann);
  ann.Tap("Okay");  // it is hers
  for (int popup = 0; popup < 2; ++popup) {  // what came with it, and the next offer, in either order
    ann.WaitUntil([&] { return ann.Sees("Collect") || ann.Sees("For a short time only"); });
    ann.Tap(ann.Sees("Collect") ? "Collect" : "CloseBtn");
  }
  WearTheDressOfTheDeal(ann);
}
