#include <gtest/gtest.h>

#include <set>

#include "avatar/CharacterManager.h"
#include "challenges/DetailPanelView.h"
#include "data/db/Category.h"
#include "data/db/Product.h"
#include "dressup/DressupView.h"
#include "player/UserDataService.h"
#include "player/screens/ProfileView.h"
#include "shell/ServiceManager.h"
#include "tests/play/Person.h"
#include "ui/UIViewController.h"

namespace {

using Product = std::shared_ptr<Tovani::KIV::DB::Product>;

// What she still lacks, as the open review says.
std::string FirstWithoutTick() {
  const auto review = UIViewController::Instance().GetView<DetailPanelView>();
  if (!review) return "";
  for (const auto& row : review->ViewModel().Shown().Requirements)
    if (!row->IsMetRequirement) return row->Description;
  return "";
}

using Tried = std::set<int>;

// Rather what leaves room for other things, and of a kind that she has none of; then the cheapest that can be seen. What was
// tried before has been displaced by another.
Product Choose(Person& ann, const Tried& tried) {
  const auto worn = CharacterManager::Instance()->GetEquippedItems();
  const auto worth = [&](const Product& product) {
    using Tovani::KIV::DB::Category;
    const bool coversAll = product->CategoryId == Category::DressesId || product->CategoryId == Category::Jumpsuits;
    const auto ofThatKind = std::ranges::count(worn, product->CategoryId, [](const auto& one) { return one->CategoryId; });
    return std::tuple(coversAll, ofThatKind, product->Amount);
  };
  Product best;
  for (const auto& tile : UIViewController::Instance().GetView<DressupView>()->ViewModel().ProductVMList()) {
    const Product& product = tile->Product;
    if (tried.contains(product->ProductId) || product->IsUsageDealProduct()) continue;
    if (product->CurrencyType() != CurrencyType::CURRENCY_COIN) continue;
    if ((!best || worth(product) < worth(best)) && ann.Sees(product->LocaleName())) best = product;
  }
  return best;
}

// The review goes once it is on her.
void Wear(Person& ann, const std::string& requirement, Tried& tried) {
  ann.Tap(requirement);
  ann.Rest(1);
  Product product = Choose(ann, tried);
  for (int page = 0; !product && page < 10; ++page) ann.LookFurther(), product = Choose(ann, tried);
  ASSERT_TRUE(product) << requirement;
  tried.insert(product->ProductId);
  ann.Tap(product->LocaleName());
  ASSERT_TRUE(ann.WaitUntil([&] {
    return std::ranges::count(CharacterManager::Instance()->GetEquippedItemIds(), product->ProductId) > 0;
  }));
  ann.Rest(1);
}

// The second stage shows what else there is: what she wears, how it comes off and on again, and how to look at her.
void LearnTheTools(Person& ann) {
  for (int lesson = 0; lesson < 7; ++lesson) ann.Tap("MaskButton");
  ann.TurnHer();
}

// Thanks, rewards, news: one after the other.
void ReadAll(Person& ann) {
  for (int quiet = 0; quiet < 12 && !testing::Test::HasFatalFailure(); ++quiet) {
    for (const char* button : {"Collect", "Continue", "Thank you", "Tap to collect", "YesBtn", "I'm ready"})
      if (ann.Sees(button)) ann.Tap(button), quiet = 0;
    if (ann.Sees("For a short time only")) ann.Tap("CloseBtn"), quiet = 0;  // an offer
    ann.Rest(.5f);
  }
}

void DressAndSubmit(Person& ann, bool isTaught = false) {
  Tried tried;
  while (!testing::Test::HasFatalFailure()) {
    ann.Tap("ReviewBtn");
    ann.Rest(1);
    const std::string missing = FirstWithoutTick();
    if (missing.empty()) break;
    Wear(ann, missing, tried);
    if (tried.size() == 2 && isTaught) LearnTheTools(ann);
  }
  ann.Tap(ann.Sees("SubmitBtn") ? "SubmitBtn" : ann.Sees("Buy all") ? "Buy all" : "Buy");
  ReadAll(ann);  // what she has bought may bring a new level
  ann.Tap("SnapShotBtn");
  ann.Tap("YesBtn");
}

void Vote(Person& ann) {
  ann.Tap("Vote");
  ReadAll(ann);
  ann.Tap("VoteBtn");
  for (int vote = 0; vote < 5; ++vote) {
    ann.Tap("VoteLookView");
    ann.WaitFor("ResultContainer");
    ann.Rest(3.5f);
  }
  ann.WaitFor("You have received");
}

}  // namespace

// The first five stages of the career lead to the contests. One of them is entered and won, and another is voted on.
TEST(Evening, Second) {
  Person ann;
  ann.PlayFirstStage();
  for (int stage = 2; stage <= 5; ++stage) {
    ann.Tap("Dress her");
    ann.Tap("StyleLookBtn");
    DressAndSubmit(ann, stage == 2);
    ReadAll(ann);
  }
  ann.Tap("Dress her");
  ann.Tap("StyleLookBtn");
  DressAndSubmit(ann);
  ann.WaitFor("Collect");  // once the server has the look
  ReadAll(ann);
  const auto& entries = Service<UserDataService>()->UserData->ContestEntityInfoList;
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries[0]->submitted_count, 1);

  Vote(ann);
  ReadAll(ann);
  ann.Tap("Profile");
  for (const std::string& result : {std::string("First Fitting"), entries[0]->contest_name}) {
    ann.Tap(result);
    ann.WaitFor("You have received");
    ann.Tap("Collect");
    ann.Rest(2);
    ann.TapIfThere("Continue");  // with a new piece for her wardrobe
    ann.Tap("BackBtn");
    ReadAll(ann);
  }
  EXPECT_EQ(entries[0]->rank, "3");
  EXPECT_TRUE(entries[0]->rewarded);
  ASSERT_TRUE(ann.WaitUntil([] { return UIViewController::Instance().GetView<ProfileView>() != nullptr; }));
  EXPECT_TRUE(UIViewController::Instance().GetView<ProfileView>()->PlayerIcon->Texture) << "of her first photo";
  UIViewController::Instance().GetView<ProfileView>()->ProfileToggle->SetOn(true);
  ann.WaitFor("Average score");  // of the results that were opened just now
  ann.Rest(1);

  ann.Tap("Challenges");
  for (int i = 0; i < 4 && !ann.Sees("Career"); ++i)  // drawers and parcels show themselves once a day
    ann.TapIfThere("BackBtn"), ann.Rest(1);
  ann.Tap("Career");
  ann.WaitFor("Gallery Opening");  // the last stage that is open
}
