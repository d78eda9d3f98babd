#include "tests/play/Stylist.h"

#include <gtest/gtest.h>

#include <set>

#include "avatar/CharacterManager.h"
#include "challenges/DetailPanelView.h"
#include "data/db/Category.h"
#include "data/db/Product.h"
#include "dressup/DressupView.h"
#include "shop/ProductPreviewView.h"
#include "ui/UIViewController.h"

namespace {

constexpr int MostSteps = 80, MostPages = 10;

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

Product FirstForCoins(Person& ann) {
  for (const auto& tile : UIViewController::Instance().GetView<DressupView>()->ViewModel().ProductVMList()) {
    const Product& product = tile->Product;
    const bool isForCoins = product->CurrencyType() == CurrencyType::CURRENCY_COIN && !product->IsUsageDealProduct();
    if (isForCoins && ann.Sees(ToText(product->Amount))) return product;
  }
  return nullptr;
}

// Further and further down the rail.
Product LookFor(Person& ann, const std::function<Product()>& find) {
  Product found = find();
  for (int page = 0; !found && page < MostPages; ++page) ann.LookFurther(), found = find();
  return found;
}

// The review goes once it is on her.
void Wear(Person& ann, const std::string& requirement, Tried& tried) {
  ann.Tap(requirement);
  ann.Rest(1);
  if (ann.Sees("MaskButton")) return;  // a lesson comes first
  const Product product = LookFor(ann, [&] { return Choose(ann, tried); });
  ASSERT_TRUE(product) << requirement;
  tried.insert(product->ProductId);
  ann.Tap(product->LocaleName());
  ASSERT_TRUE(ann.WaitUntil([&] {
    return std::ranges::count(CharacterManager::Instance()->GetEquippedItemIds(), product->ProductId) > 0;
  }));
  ann.Rest(1);
}

// Whatever a lesson asks for comes before the review, and the photo after it. Somebody else may have left a panel open that covers both.
std::string NextStep(Person& ann) {
  for (const char* button : {"YesBtn", "Okay", "Collect", "Continue", "MaskButton", "SnapShotBtn", "ReviewBtn"})
    if (ann.Sees(button)) return button;
  if (UIViewController::Instance().GetView<IDressupPanel>())
    for (const char* button : {"CloseBtn", "BackBtn"})
      if (ann.Sees(button)) return button;
  return "";
}

}  // namespace

std::shared_ptr<Tovani::KIV::DB::Product> TapAPrice(Person& ann) {
  const Product product = LookFor(ann, [&] { return FirstForCoins(ann); });
  if (!product) return nullptr;
  ann.Tap(ToText(product->Amount));
  const auto preview = UIViewController::Instance().GetView<ProductPreviewView>();
  return preview ? preview->ViewModel().SelectedProduct() : nullptr;
}

void ReadAll(Person& ann) {
  for (int quiet = 0; quiet < 12 && !testing::Test::HasFatalFailure(); ++quiet) {
    for (const char* button : {"Collect", "Continue", "Thank you", "Tap to collect", "YesBtn", "I'm ready"})
      if (ann.Sees(button)) ann.Tap(button), quiet = 0;
    if (ann.Sees("For a short time only")) ann.Tap("CloseBtn"), quiet = 0;  // an offer
    ann.Rest(.5f);
  }
}

void DressAndSubmit(Person& ann) {
  const auto room = [] { return UIViewController::Instance().GetView<DressupView>(); };
  const auto isDressing = [&] { return bool(room()); };
  ASSERT_TRUE(ann.WaitUntil(isDressing));
  Tried tried;
  for (int step = 0; step < MostSteps && isDressing() && !testing::Test::HasFatalFailure(); ++step) {
    const bool isReading = bool(UIViewController::Instance().GetView<DetailPanelView>());
    const std::string missing = FirstWithoutTick();
    const DressupViewModel& model = room()->ViewModel();
    if (!model.IsExpanded() && !model.ShowSnapShotBtn()) ann.Tap("ExpandBtn");  // all panels have been pushed aside
    else if (!missing.empty()) Wear(ann, missing, tried);
    else if (model.Hint() == DressupHint::Rotation) ann.TurnHer();
    else if (isReading) ann.Tap(ann.Sees("SubmitBtn") ? "SubmitBtn" : ann.Sees("Buy all") ? "Buy all" : "Buy");
    else if (const std::string next = NextStep(ann); !next.empty()) ann.Tap(next);
    ann.Rest(1);
  }
  EXPECT_FALSE(isDressing()) << "This stage can't be finished.";
}
