#include "data/db/Brand.h"
#include "data/db/Career.h"
#include "data/db/Popup.h"
#include "dressup/DressupView.h"
#include "shell/MainScene.h"
#include "shop/ProductPreviewView.h"
#include "shop/UserEquipmentView.h"
#include "tests/avatar/Wardrobe.h"
#include "ui/UIViewController.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Buying : Wardrobe {
  std::shared_ptr<Product> coat, boots, hat;

  Buying() {
    UIViewController::Clear();
    BuildMainScene();
    service->Connection->CreateTable<Tovani::KIV::DB::Brand>();
    service->Connection->CreateTable<Category>();
    service->Connection->CreateTable<Tovani::KIV::DB::Popup>();
    coat = Priced(71, Category::CoatsId, 100, 80), boots = Priced(51, Category::ShoesId, 50, 40), hat = Priced(24, Category::Hats, 30, 20);
    player.SetCoin(200);
    player.SetIsAdsFree(true);  // films are over at once
  }
  ~Buying() override { UIViewController::Clear(); }

  std::shared_ptr<Product> Priced(int id, int category, int amount, int discounted) {
    MakeCloth(id, category, category);
    service->Connection->Execute("update product set amount = ?, discounted_cost = ? where product_id = ?", amount, discounted, id);
    return service->GetProdcutByProdcutId(id);
  }
  void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) engine.Step(0.05f);
  }
  static auto& screens() { return UIViewController::Instance(); }
  ProductPreviewViewModel& Preview(const Products& products, bool withHer) {
    screens().LoadView<ProductPreviewView>([&](auto&, auto& model) { model.Init(products, withHer, [this] { ++purchases; }); });
    Run(0.1f);
    return screens().GetView<ProductPreviewView>()->ViewModel();
  }
  static void Choose(const ProductPreviewViewModel& preview, std::size_t index) { preview.ProductVMList()[index]->OnWearButtonClicked(); }

  int purchases = 0;
};

// The stage of the career in which beginners learn what the screen can do.
struct LessonStage : IDressupContext {
  std::shared_ptr<Tovani::KIV::DB::Career> career = std::make_shared<Tovani::KIV::DB::Career>();
  LessonStage() { career->CareerId = 2; }
  std::shared_ptr<Tovani::KIV::DB::Career> Career() const override { return career; }
  std::string Key() const override { return "lesson"; }
  std::string FashionPath() const override { return ""; }
  std::string ShortDescription() const override { return ""; }
  int OptionalZoomLevel() const override { return 0; }
  void CountRequirements(DressupViewModel&, Counted counted) override { counted(0, 1); }
  void OpenReview(DressupViewModel&) override {}
  void Submit(DressupViewModel&, const std::shared_ptr<Texture>&) override {}
};

}  // namespace

TEST_F(Buying, ADiscountBelongsToItsProductAndNothingIsPaidTwice) {
  ProductPreviewViewModel& preview = Preview({coat, boots}, false);
  Choose(preview, 0);
  preview.OnDiscountWatcdAdBtnClicked();
  EXPECT_EQ(preview.Price(), 80);
  screens().GetView<ProductPreviewView>()->BackBtn->Click();
  Choose(preview, 1);
  EXPECT_EQ(preview.Price(), 50);
  preview.OnBuyBtnClicked();
  preview.OnBuyBtnClicked();
  EXPECT_EQ(player.Coin(), 150);
  EXPECT_EQ(purchases, 1);
  Run(10);  // the popups have gone, and the list is back
  EXPECT_FALSE(preview.SelectedProduct());
  Choose(preview, 0);
  preview.OnBuyBtnClicked();
  EXPECT_EQ(player.Coin(), 70);
  EXPECT_THAT(player.OwenedProducts, ElementsAre(51, 71));
}

TEST_F(Buying, NothingIsCheaperThanFree) {
  ProductPreviewViewModel& preview = Preview({coat, Priced(72, Category::CoatsId, 0, 0)}, false);
  for (const bool isFree : {false, true}) {
    Choose(preview, isFree);
    EXPECT_NE(preview.CanEarnDiscount(), isFree);
  }
}

TEST_F(Buying, WithoutEnoughMoneyNothingChanges) {
  player.SetCoin(99);
  ProductPreviewViewModel& preview = Preview({coat}, false);
  Choose(preview, 0);
  preview.OnBuyBtnClicked();
  EXPECT_EQ(player.Coin(), 99);
  EXPECT_FALSE(coat->IsOwned());
  EXPECT_EQ(purchases, 0);
}

// Her first looks are photographed in clothes that are lent.
TEST_F(Buying, WhatSheHasWornBeforeIsFreshOnceItIsHers) {
  Run(0.1f);  // the clock must know the time
  Service<::UserDataService>()->SetToUsedProduct({coat->ProductId});
  ASSERT_TRUE(coat->HasUsed());
  ProductPreviewViewModel& preview = Preview({coat}, false);
  Choose(preview, 0);
  preview.OnBuyBtnClicked();
  EXPECT_TRUE(coat->IsOwned());
  EXPECT_FALSE(coat->HasUsed());
}

TEST_F(Buying, ALookShowsAtOnceWhatCameWithADealOrALevel) {
  ProductPreviewViewModel& preview = Preview({coat, boots}, false);
  const ProductPreviewView& screen = *screens().GetView<ProductPreviewView>();
  const auto tile = screen.ProductListView->VisibleViews().front();
  Service<::UserDataService>()->AddToOwnedItem({coat->ProductId});
  EXPECT_TRUE(tile->ProductUnusedFlag->ActiveSelf());
  Choose(preview, 1);
  EXPECT_TRUE(screen.BuyBtn->Interactable);
  Service<::UserDataService>()->AddToOwnedItem({boots->ProductId});
  EXPECT_FALSE(screen.BuyBtn->Interactable);
}

TEST_F(Buying, BorrowedThingsCostAFilmThreeTimesADay) {
  for (const auto& product : {coat, boots, hat}) {
    ProductPreviewViewModel& preview = Preview({product}, false);
    Choose(preview, 0);
    preview.OnRentWatcdAdBtnClicked();
    Run(1);
    EXPECT_FALSE(screens().GetView<ProductPreviewView>());
  }
  EXPECT_THAT(player.RentedProducts, ElementsAre(71, 51, 24));
  ProductPreviewViewModel& preview = Preview({Priced(72, Category::CoatsId, 10, 5)}, false);
  Choose(preview, 0);
  EXPECT_FALSE(preview.CanBorrow());
}

TEST_F(Buying, WhatWasOnlyTriedOnComesOffAgain) {
  manager.WearProduct(hat);
  std::vector<CharacterManager::Callback> downloads;
  Preview({coat, boots}, true);
  EXPECT_TRUE(manager.IsEquipped(coat));
  screens().CloseAllView<ProductPreviewView>();
  Run(1);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(24));

  manager.Download = [&](const std::string&, const CharacterManager::Callback& done, const auto&) { downloads.push_back(done); };
  for (const bool isWholeLook : {true, false}) {
    screens().LoadView<ProductPreviewView>([&](auto&, auto& model) {
      if (isWholeLook) model.Init({coat, boots}, true, nullptr);
      else model.Init(coat, true, nullptr);
    });
    screens().CloseAllView<ProductPreviewView>();
    for (const auto& arrive : std::exchange(downloads, {})) arrive();
    Run(1);
    EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(24)) << "it came too late";
  }
}

TEST_F(Buying, AllThatSheWearsAndThePlayerLacksIsBoughtAtOnce) {
  DressupViewModel dressup;
  for (const auto& product : {coat, boots, hat}) manager.WearProduct(product);
  player.RentedProducts = {24};
  const auto open = [&]() -> UserEquipmentViewModel& {
    screens().LoadView<UserEquipmentView>([&](auto&, auto& panel) { panel.Init(dressup); });
    Run(0.1f);
    return screens().GetView<UserEquipmentView>()->ViewModel();
  };
  EXPECT_THAT(Ids(open().NotOwnedItem()), ElementsAre(71, 51));
  player.SetCoin(149);
  open().OnBuyBtnClicked();
  Run(1);
  EXPECT_THAT(player.OwenedProducts, IsEmpty());
  EXPECT_EQ(player.Coin(), 149);
  player.SetCoin(200);
  open().OnBuyBtnClicked();
  EXPECT_THAT(player.OwenedProducts, ElementsAre(71, 51));
  EXPECT_EQ(player.Coin(), 50);
}

TEST_F(Buying, BeginnersLearnToTakeThingsOffAndToUndo) {
  for (const char* learned : {"Popup_Tutorial", "First_Time_Check_Requirement_Bubble", "Second_Challenge_1st_Requirement_Met",
                              "Second_Time_Check_Requirement_Bubble", "Second_Challenge_2nd_Requirement_Met"})
    userData->LogFirstStat(learned);
  player.SetCompletedCareer(1), player.SetJoinedFashionChallengeCount(1);
  screens().LoadView<DressupView>([](auto&, auto& model) { model.Init(std::make_shared<LessonStage>()); });
  Run(1);
  DressupViewModel& dressup = screens().GetView<DressupView>()->ViewModel();
  manager.WearProduct(coat);
  dressup.UserEquipmentClicked();
  Run(0.1f);
  UserEquipmentViewModel& panel = screens().GetView<UserEquipmentView>()->ViewModel();
  const auto tile = panel.ProductVMList().at(0);
  EXPECT_TRUE(tile->ShowBubble());
  tile->OnWearButtonClicked();
  EXPECT_FALSE(tile->ShowBubble());
  EXPECT_FALSE(manager.IsEquipped(coat));
  EXPECT_EQ(dressup.Hint(), DressupHint::Undo);
  dressup.UndoBtnClicked();
  EXPECT_TRUE(manager.IsEquipped(coat));
  EXPECT_THAT(Ids(panel.NotOwnedItem()), ElementsAre(71));
  EXPECT_FALSE(screens().GetView<UserEquipmentView>()->BuyItemContainer->ActiveSelf()) << "she needn't pay for what is photographed as it is";
  EXPECT_EQ(dressup.Hint(), DressupHint::LeaveWornItems);
  panel.OnBackClicked();
  Run(1);
  EXPECT_EQ(dressup.Hint(), DressupHint::FirstZoom);
  EXPECT_FALSE(screens().GetView<UserEquipmentView>());
}
