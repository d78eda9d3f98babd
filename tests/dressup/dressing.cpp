#include "data/db/Brand.h"
#include "data/db/Career.h"
#include "data/db/ColorTag.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/FeatureTag.h"
#include "data/db/Popup.h"
#include "data/stored/ContestRequirement.h"
#include "dressup/DressupBackgroundView.h"
#include "dressup/DressupElementView.h"
#include "dressup/DressupView.h"
#include "engine/input/Gestures.h"
#include "engine/ui/Image.h"
#include "engine/ui/Screen.h"
#include "player/UsedProductService.h"
#include "player/UserPreferenceService.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "shop/DealInfoPopupView.h"
#include "shop/DealThemeObject.h"
#include "shop/FilterView.h"
#include "shop/UserEquipmentView.h"
#include "tests/avatar/Wardrobe.h"
#include "ui/UIViewController.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Something to dress for that asks for two fresh pieces.
struct Errand : IDressupContext {
  std::string Key() const override { return "errand_1"; }
  std::string FashionPath() const override { return ""; }
  std::string ShortDescription() const override { return "Two pieces"; }
  int OptionalZoomLevel() const override { return 0; }
  int TargetDealThemeId() const override { return dealTheme; }
  bool IsPhotographedInOwnClothes() const override { return !lendsClothes; }
  void CountRequirements(DressupViewModel&, Counted counted) override {
    counted(int(std::ranges::count(CharacterManager::Instance()->GetEquippedItems(), false, &Tovani::KIV::DB::Product::HasUsed)), 2);
  }
  void OpenReview(DressupViewModel& dressup) override { dressup.GotoContestSnapShot(); }
  void Submit(DressupViewModel&, const std::shared_ptr<Texture>& taken) override { photo = taken; }
  std::shared_ptr<Texture> photo;
  int dealTheme = 0;
  bool lendsClothes = false;
};

struct BeforeHer : UIView<BaseViewModel>, IStage {};
static const Registered<BeforeHer> registered;

struct Dressup : Wardrobe {
  std::shared_ptr<Errand> errand = std::make_shared<Errand>();
  std::shared_ptr<Product> dress, top, heels, lips;

  Dressup() {
    UIViewController::Clear();
    BuildMainScene();
    auto& tables = *service->Connection;
    tables.CreateTable<Category>(), tables.CreateTable<Tovani::KIV::DB::Brand>(), tables.CreateTable<Tovani::KIV::DB::Popup>();
    tables.CreateTable<Tovani::KIV::DB::DealTheme>(), tables.CreateTable<Tovani::KIV::DB::ColorTag>();
    tables.CreateTable<Tovani::KIV::DB::FeatureTag>();
    for (const auto& [id, meta, tab] : {std::array{1, 1, 1}, {2, 1, 1}, {5, 1, 1}, {40, 2, 2}, {24, 6, 2}, {19, 4, 3}})
      Add<Category>([&](Category& row) { row.CategoryId = id, row.MetaCategoryId = meta, row.UITabGroup = tab, row.SpriteName = "c"; });
    Displaces(1, 2), Displaces(2, 1);
    dress = MakeCloth(11, Category::DressesId, 1), top = MakeCloth(21, Category::TopsId, 2), heels = MakeCloth(51, Category::ShoesId, 5);
    lips = MakeLipstick(61);
    userData->LogFirstStat("Popup_Tutorial");
  }
  ~Dressup() override { UIViewController::Clear(); }

  DressupViewModel& Open(std::shared_ptr<IDressupContext> context) {
    UIViewController::Instance().LoadView<DressupView>([&](auto&, auto& model) { model.Init(context); });
    Run(1);
    return UIViewController::Instance().GetView<DressupView>()->ViewModel();
  }
  void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) engine.Step(0.05f);
  }
  static std::vector<int> Shown(const DressupViewModel& model) {
    std::vector<int> ids;
    for (const auto& tile : model.ProductVMList()) ids.push_back(tile->Product->ProductId);
    return ids;
  }
  static void Choose(DressupViewModel& model, int category) {
    for (const auto& header : model.CategoryHeaderVMList())
      for (const auto& icon : header->Items)
        if (icon->Id == category) return icon->OnBtnClicked(*icon);
    FAIL() << "no category " << category;
  }
};

TEST_F(Dressup, SheWearsWhatThePlayerTapsAndFindsItAgain) {
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  ASSERT_THAT(Shown(model), ElementsAre(11));
  model.ProductVMList()[0]->OnWearButtonClicked();
  Choose(model, Category::ShoesId);
  model.ProductVMList()[0]->OnWearButtonClicked();
  Run(0.2f);
  EXPECT_EQ(model.RequirementMet(), 2);
  EXPECT_EQ(model.UnownedProductCount(), 2);
  model.UndoBtnClicked();
  Run(0.2f);
  EXPECT_EQ(model.RequirementMet(), 1);
  model.RedoBtnClicked();
  model.OnBackBtnClicked();
  Run(3);
  EXPECT_FALSE(UIViewController::Instance().GetView<DressupView>());
  EXPECT_THAT(manager.GetEquippedItemIds(), IsEmpty()) << "what isn't the player's stays in the shop";
  Open(errand);
  EXPECT_THAT(manager.GetEquippedItemIds(), UnorderedElementsAre(11, 51));
}

// The shop's first tab sells what a higher level would bring her.
TEST_F(Dressup, SheFindsAllThatIsHersWhateverHerLevel) {
  for (const int id : {12, 13}) AddProduct(id, Category::DressesId, 40);
  player.OwenedProducts = {13};
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  EXPECT_THAT(Shown(model), UnorderedElementsAre(11, 13));
}

TEST_F(Dressup, HerOwnLookIsThereAgainWhateverSheWoreMeanwhile) {
  const auto leave = [this](DressupViewModel& model) { model.OnBackBtnClicked(), Run(3); };
  DressupViewModel& model = Open(nullptr);
  Choose(model, Category::DressesId);
  model.ProductVMList()[0]->OnWearButtonClicked();
  leave(model);
  leave(Open(errand));
  for (int look = 0; look < 2; ++look) {
    DressupViewModel& again = Open(nullptr);
    EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11));
    leave(again);
  }
}

TEST_F(Dressup, AnOutfitThatComesTooLateIsNobodys) {
  player.OwenedProducts = {11, 21};
  manager.WearProduct(dress);
  Service<UserPreferenceService>()->SetList("errand_1_temp_wearing", {21});
  std::vector<CharacterManager::Callback> downloads;
  manager.Download = [&](const std::string&, const CharacterManager::Callback& done, const auto&) { downloads.push_back(done); };
  DressupViewModel& model = Open(errand);
  EXPECT_FALSE(model.IsDressed());
  model.OnBackBtnClicked();
  Run(3);
  for (const auto& arrive : std::exchange(downloads, {})) arrive();
  Run(1);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11));
  EXPECT_THAT(Service<UserPreferenceService>()->GetList("errand_1_temp_wearing"), ElementsAre(21));
}

TEST_F(Dressup, APieceCountsThoughItsListIsLeftBeforeItComes) {
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  std::vector<CharacterManager::Callback> downloads;
  manager.Download = [&](const std::string&, const CharacterManager::Callback& done, const auto&) { downloads.push_back(done); };
  model.ProductVMList()[0]->OnWearButtonClicked();
  Choose(model, Category::ShoesId);
  Run(0.2f);
  for (const auto& arrive : std::exchange(downloads, {})) arrive();
  Run(0.2f);
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11));
  EXPECT_EQ(model.UnownedProductCount(), 1);
  EXPECT_EQ(model.RequirementMet(), 1);
}

// She keeps what she has on, and the player sees why.
TEST_F(Dressup, WhatCannotBeFetchedIsNotWorn) {
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  DressupElementViewModel& tile = *model.ProductVMList()[0];
  const std::string package = dress->Item()->OzuFileName();
  std::filesystem::rename(folder / package, folder / "elsewhere");
  tile.OnWearButtonClicked();
  EXPECT_THAT(manager.GetEquippedItemIds(), IsEmpty());
  EXPECT_TRUE(GameManager::Instance()->IsShowingUnstableNetworkIcon());
  std::filesystem::rename(folder / "elsewhere", folder / package);
  tile.OnWearButtonClicked();
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11));
  EXPECT_FALSE(GameManager::Instance()->IsShowingUnstableNetworkIcon());
}

TEST_F(Dressup, TabsStayAsThePlayerLeftThem) {
  DressupViewModel& model = Open(errand);
  Choose(model, Category::ShoesId);
  model.OnMainToggled(DressupMainTab::LookTab);
  EXPECT_FALSE(model.ShowsProducts());
  model.OnMainToggled(DressupMainTab::ProductTab);
  EXPECT_TRUE(model.ShowsProducts());
  EXPECT_THAT(Shown(model), ElementsAre(51));
  model.OnProductTabBackBtnClicked();
  EXPECT_FALSE(model.ShowsProducts());

  const std::pair<FilterElementList, DressupMainTab> cases[] = {
      {Filters({{FilterTag::Category, Category::Lips}}), DressupMainTab::LookTab},
      {Filters({{FilterTag::Category, Category::PoseId}, {FilterTag::Category, Category::Hats}}), DressupMainTab::LookTab},
      {Filters({{FilterTag::Color, 4}}), DressupMainTab::ProductTab}};
  for (const auto& [filters, tab] : cases) {
    model.OnRequirementClicked(std::make_shared<FilterElementList>(filters));
    EXPECT_EQ(model.SelectMainTab(), tab);
    EXPECT_TRUE(model.ShowsProducts());
  }
  model.OnMainToggled(DressupMainTab::PoseTab);
  model.OnFilterClicked();
  UIViewController::Instance().GetView<FilterView>()->ViewModel().Apply();
  EXPECT_EQ(model.SelectMainTab(), DressupMainTab::PoseTab);
  EXPECT_EQ(UIViewController::Instance().GetView<DressupView>()->ProductTabTitle->Value, "CapAll") << "It isn't what was looked for last.";
}

TEST_F(Dressup, ABoughtDealLeadsBackToWhatItWasBoughtFor) {
  service->Connection->CreateTable<Tovani::KIV::DB::Deal>();
  Add<Tovani::KIV::DB::DealTheme>([](auto& row) { row.DealThemeId = 1; });
  errand->dealTheme = 1;
  DressupViewModel& model = Open(errand);
  model.OnRequirementClicked(std::make_shared<FilterElementList>(Filters({{FilterTag::Category, Category::ShoesId}})),
                             std::make_shared<Tovani::KIV::DB::ContestRequirement>());
  Choose(model, Category::DressesId);
  for (const bool isBought : {false, true}) {
    model.OnDealBtnClicked();
    Run(0.2f);
    userData->DealThemeObjectDic[1]->IsPurchased = isBought;
    UIViewController::Instance().GetView<DealInfoPopupView>()->ViewModel().OnCloseBtnClicked();
    Run(1);
    EXPECT_THAT(Shown(model), ElementsAre(isBought ? 51 : 11));
  }
}

TEST_F(Dressup, TheListBeginsWithBookmarksAndPassesOverWhatIsHidden) {
  for (int id = 100; id < 170; ++id)
    Add<Product>([&](Product& row) {
      row.ProductId = id, row.CategoryId = Category::Hats, row.IsHidden = id != 130, row.AssetTypeString = "jsonType";
    });
  player.OwenedProducts = {140};
  player.BookmarkedProducts = {150, 130};
  DressupViewModel& model = Open(errand);
  model.OnMainToggled(DressupMainTab::LookTab);
  Choose(model, Category::Hats);
  while (!model.FetchProductList().empty()) {}
  EXPECT_THAT(Shown(model), ElementsAre(130, 140));
  EXPECT_EQ(model.DealWarning(), "");
  model.OnFilterApplied(std::make_shared<FilterElementList>(Filters({{FilterTag::Color, 4}})));
  EXPECT_NE(model.DealWarning(), "") << "an empty list says why";
}

TEST_F(Dressup, OtherClothesBeginAtTheTop) {
  for (int id = 100; id < 180; ++id)
    Add<Product>([&](Product& row) {
      row.ProductId = id, row.CategoryId = id < 140 ? Category::Hats : Category::Lips, row.AssetTypeString = "jsonType";
    });
  DressupViewModel& model = Open(errand);
  model.OnMainToggled(DressupMainTab::LookTab);
  Choose(model, Category::Hats);
  Run(0.5f);
  const auto tiles = UIViewController::Instance().GetView<DressupView>()->DressupElementListAdapter;
  tiles->ScrollTo(20);
  Run(0.5f);
  ASSERT_GT(tiles->VisibleViews().at(0)->VMIndex, 0);
  Choose(model, Category::Lips);
  Run(0.5f);
  EXPECT_EQ(tiles->VisibleViews().at(0)->VMIndex, 0);
}

TEST_F(Dressup, TilesOfferWhatFitsTheProduct) {
  struct Case {
    const char* what;
    bool isOwned, isUsed, isWorn;
    int challenges;
    std::vector<std::string> shown;
    int price = 500;
    bool isPrize = false, isLent = false;
  };
  const Case cases[] = {{"a beginner just dresses her", false, false, true, 1, {}, 500, false, true},
                        {"a beginner pays for a battle", false, false, true, 1, {"BuyBtn", "WearingBuyBtn", "AdRentBtn"}},
                        {"for sale", false, false, false, 2, {"BuyBtn", "AdRentBtn"}},
                        {"for sale and worn", false, false, true, 2, {"BuyBtn", "WearingBuyBtn", "AdRentBtn"}},
                        {"free and worn", false, false, true, 2, {"BuyBtn", "AdRentBtn"}, 0},
                        {"a prize on somebody else", false, false, true, 2, {}, 0, true},
                        {"never worn in public", true, false, true, 2, {"ProductUnusedFlag"}},
                        {"worn out", true, true, false, 2, {"ProductOwnedFlag"}},
                        {"worn out and worn", true, true, true, 2, {"ProductOwnedFlag", "BtnUsed"}}};
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  for (const Case& one : cases) {
    player.OwenedProducts = one.isOwned ? std::vector{11} : std::vector<int>();
    one.isUsed ? userData->SetToUsedProduct({11}) : userData->SetToUnusedProduct(11);
    player.SetJoinedFashionChallengeCount(one.challenges);
    errand->lendsClothes = one.isLent;
    model.ProductVMList()[0]->Product->Amount = one.price;
    model.ProductVMList()[0]->Product->IsHidden = one.isPrize;
    if (manager.IsEquipped(dress) != one.isWorn) manager.WearProduct(dress);
    model.UpdateElement();
    Run(0.1f);
    const auto tile = UIViewController::Instance().GetView<DressupView>()->DressupElementListAdapter->VisibleViews().at(0);
    std::vector<std::string> shown;
    for (const char* name : {"BuyBtn", "WearingBuyBtn", "AdBtn", "AdRentBtn", "BtnUsed", "BtnResetUsedConfirm",
                             "ProductUnusedFlag", "ProductOwnedFlag"})
      if (tile->Owner().FindChild(name)->ActiveSelf()) shown.push_back(name);
    EXPECT_THAT(shown, testing::UnorderedElementsAreArray(one.shown)) << one.what;
  }
}

// Whoever taps on, after the last step, taps on nothing.
TEST_F(Dressup, ToolsStayInTheirPlaces) {
  DressupViewModel& model = Open(errand);
  for (const int category : {Category::DressesId, Category::ShoesId}) {
    Choose(model, category);
    model.ProductVMList()[0]->OnWearButtonClicked();
  }
  const auto view = UIViewController::Instance().GetView<DressupView>();
  const auto places = [&](const Ref<Button>& last) {
    Run(0.2f);
    return std::pair(view->PauseAniBtn->Owner().Position().x, last->Owner().Position().x);
  };
  const auto before = places(view->UsePreviousBtn);
  model.UndoBtnClicked();
  const auto between = places(view->UseNextBtn);
  model.UndoBtnClicked();
  EXPECT_EQ(places(view->UseNextBtn), between);
  model.RedoBtnClicked(), model.RedoBtnClicked();
  EXPECT_EQ(places(view->UsePreviousBtn), before);
}

// Nobody can pay it: a tap opens the deal.
TEST_F(Dressup, APieceOfADealHasNoPriceOfItsOwn) {
  player.SetJoinedFashionChallengeCount(2);
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  Run(0.1f);
  const auto tile = UIViewController::Instance().GetView<DressupView>()->DressupElementListAdapter->VisibleViews().at(0);
  if (!manager.IsEquipped(dress)) manager.WearProduct(dress);
  for (const bool isInDeal : {false, true}) {
    const auto& product = tile->ViewModel().Product;
    product->Amount = 450, product->Usage = isInDeal ? Product::UsageDealProduct : "";
    tile->ShowItem();
    EXPECT_EQ(tile->Cost->Value, isInDeal ? "" : "450");
    EXPECT_EQ(tile->CurrencyIcon->Owner().ActiveSelf(), !isInDeal);
    EXPECT_EQ(tile->WearingBuyBtn->Owner().ActiveSelf(), !isInDeal);
  }
}

TEST_F(Dressup, APieceIsMadeFreshOnceForOnePrice) {
  player.SetGem(500);
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  DressupElementViewModel& tile = *model.ProductVMList()[0];
  tile.Product->Amount = 2030;
  tile.OnWearButtonClicked();
  userData->SetToUsedProduct({11});
  Run(0.2f);
  EXPECT_EQ(model.RequirementMet(), 0);
  tile.OnUsedButtonClicked();
  tile.OnUsedButtonClicked();
  Run(0.2f);
  EXPECT_EQ(player.Gem(), 398);
  EXPECT_EQ(model.RequirementMet(), 1);
}

// The price comes where the offer was.
TEST_F(Dressup, ADoubleTapAcceptsNoPrice) {
  player.SetGem(500);
  player.OwenedProducts = {11};
  player.SetJoinedFashionChallengeCount(2);
  Run(0.1f);  // the clock must know the time
  userData->SetToUsedProduct({11});
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  if (!manager.IsEquipped(dress)) manager.WearProduct(dress);
  model.UpdateElement();
  Run(0.1f);
  const auto tile = UIViewController::Instance().GetView<DressupView>()->DressupElementListAdapter->VisibleViews().at(0);
  EXPECT_TRUE(Tap(*tile->BtnUsed));
  Run(0.1f);
  EXPECT_TRUE(Tap(*tile->BtnResetUsedConfirm));
  EXPECT_EQ(player.Gem(), 500);
  Run(0.5f);
  Tap(*tile->BtnResetUsedConfirm);
  EXPECT_LT(player.Gem(), 500);
}

TEST_F(Dressup, ThePanelComesInForWhatOpensThere) {
  DressupViewModel& model = Open(errand);
  const auto panel = UIViewController::Instance().GetView<DressupView>()->RightPanelContainer;
  const std::function<void()> opens[] = {[&] { model.OnReviewBtnClicked(); },
                                         [&] { model.OnRequirementClicked(std::make_shared<FilterElementList>()); },
                                         [&] { model.UserEquipmentClicked(); }};
  for (const auto& open : opens) {
    model.SetIsExpanded(false);
    Run(1);
    EXPECT_GT(panel->AnchoredPosition.x, 0);
    open();
    if (model.ShowSnapShotBtn()) model.LeaveSnapShot();
    Run(1);
    EXPECT_EQ(panel->AnchoredPosition.x, 0);
  }
}

// A filter stays until a requirement is chosen: she may only have looked.
TEST_F(Dressup, WhatWasPushedAsideDoesNotLieOverWhatTheReviewAsksFor) {
  DressupViewModel& model = Open(errand);
  const auto review = [&] {
    Run(1);
    model.SetIsExpanded(false);
    Run(1);
    model.OnReviewBtnClicked();
    Run(1);
  };
  model.UserEquipmentClicked();
  review();
  EXPECT_FALSE(UIViewController::Instance().GetView<UserEquipmentView>());
  model.OnFilterClicked();
  review();
  EXPECT_TRUE(UIViewController::Instance().GetView<FilterView>());
  model.OnRequirementClicked(std::make_shared<FilterElementList>());
  EXPECT_FALSE(UIViewController::Instance().GetView<FilterView>());
}

TEST_F(Dressup, SheShowsAtOnceWhatHasBecomeThePlayers) {
  DressupViewModel& model = Open(errand);
  manager.WearProduct(dress);
  model.UpdateElement();
  EXPECT_EQ(model.UnownedProductCount(), 1);
  userData->AddToOwnedItem({11});
  EXPECT_EQ(model.UnownedProductCount(), 0);
}

// With a deal that is bought, the other deals of its theme are over.
TEST_F(Dressup, TheListLosesAtOnceWhatNobodyCanHaveAnyMore) {
  DressupViewModel& model = Open(errand);
  Choose(model, Category::DressesId);
  ASSERT_THAT(Shown(model), ElementsAre(11));
  model.ProductVMList()[0]->Product->IsHidden = true;
  userData->AddToOwnedItem({51});
  EXPECT_THAT(Shown(model), ElementsAre());
  EXPECT_NE(model.DealWarning(), "") << "an empty list says why";
}

TEST_F(Dressup, ThePauseSliderRunsThroughThePose) {
  const auto wave = MakeMovement(191, Category::PoseId, "Bip01 L Clavicle");
  Open(errand);
  manager.WearProduct(wave);
  const auto view = UIViewController::Instance().GetView<DressupView>();
  view->PauseAniBtn->Click();
  view->AnimationSlider->SetValue(0.5f);
  Run(0.1f);
  EXPECT_NEAR(Girl().Owner().FindChild("Bip01 L Clavicle")->LocalPosition().y, 1, 1e-3);
}

TEST_F(Dressup, HerPhotoHasItsOwnShape) {
  DressupViewModel& model = Open(errand);
  manager.WearProduct(dress);
  model.UpdateElement();
  Run(0.1f);
  EXPECT_EQ(model.RequirementMet(), 1);
  model.OnReviewBtnClicked();
  EXPECT_TRUE(model.ShowSnapShotBtn());
  model.OnSnapShotBtnClicked();
  ASSERT_TRUE(errand->photo);
  EXPECT_EQ(errand->photo->Width(), 1152);
  EXPECT_EQ(errand->photo->Height(), 2048);
  model.OnBackBtnClicked();
  EXPECT_FALSE(model.ShowSnapShotBtn());
  EXPECT_TRUE(UIViewController::Instance().GetView<DressupView>());
  Run(0.1f);
  EXPECT_EQ(model.RequirementMet(), 0) << "What isn't hers was taken off for the photo.";
}

TEST_F(Dressup, SheIsSentInAsSheWasPhotographed) {
  userData->AddToOwnedItem({11, 21});
  DressupViewModel& model = Open(errand);
  manager.WearProduct(dress);
  Choose(model, Category::TopsId);
  std::vector<CharacterManager::Callback> downloads;
  manager.Download = [&](const std::string&, const CharacterManager::Callback& done, const auto&) { downloads.push_back(done); };
  model.ProductVMList()[0]->OnWearButtonClicked();
  model.OnReviewBtnClicked();
  model.OnSnapShotBtnClicked();
  for (const auto& arrive : std::exchange(downloads, {})) arrive();
  EXPECT_THAT(manager.GetEquippedItemIds(), ElementsAre(11));
}

// Results put the place around the photo, whoever took it.
TEST_F(Dressup, APhotoFromATabletShowsAsMuchOfThePlace) {
  DressupViewModel& model = Open(errand);
  ::Image& sun = UIViewController::Instance().GetView<DressupBackgroundView>()->ZoomObject->Owner().AddChild("Sun").Add<::Image>();
  sun.Box = BoxStyle{.paint = Color{1, 0, 0, 1}};
  sun.Rect().SizeDelta = {200, 200};
  sun.Rect().AnchoredPosition = {-300, 500};
  const auto cornerOfSun = [&](Vec2 screen) {
    Screen::SetSize(screen);
    Run(0.1f);
    model.OnReviewBtnClicked();
    model.OnSnapShotBtnClicked();
    model.OnBackBtnClicked();
    const Picture photo = errand->photo->ToPicture();
    for (int y = 0; y < photo.height; ++y)
      for (int x = 0; x < photo.width; ++x)
        if (photo.At(x, y)[0] > 250 && photo.At(x, y)[1] < 5) return Vec2(x, y);
    return Vec2();
  };
  const Vec2 fromPhone = cornerOfSun({1080, 2340}), fromTablet = cornerOfSun({1536, 2048});
  Screen::SetSize(Screen::Reference);
  EXPECT_GT(fromPhone.x, 0);
  EXPECT_LT((fromPhone - fromTablet).Length(), 3);
}

TEST_F(Dressup, ThePlaceReachesBothEdgesOfAWideScreen) {
  Open(errand);
  Screen::SetSize({1920, 1080});
  Run(0.1f);
  const auto backdrop = UIViewController::Instance().GetView<DressupBackgroundView>();
  const Rect place = backdrop->Background->Rect().WorldRect(), screen = backdrop->Owner().UiRect().WorldRect();
  Screen::SetSize(Screen::Reference);
  EXPECT_GT(screen.width, screen.height);
  EXPECT_LE(place.x, screen.x);
  EXPECT_GE(place.Right(), screen.Right());
}

TEST_F(Dressup, HerProfilePictureIsTakenOrWhatIsMissingIsForSale) {
  player.RentedProducts = {11};
  UIViewController::Instance().LoadView<DressupView>([](auto&, auto& model) { model.InitProfileSnapShot(); });
  Run(1);
  DressupViewModel& model = UIViewController::Instance().GetView<DressupView>()->ViewModel();
  manager.WearProduct(dress);
  model.OnProfileSnapShotReadyBtnClicked();
  EXPECT_TRUE(model.ShowSnapShotBtn());
  model.OnBackBtnClicked();
  manager.WearProduct(heels);
  model.OnProfileSnapShotReadyBtnClicked();
  Run(0.1f);
  EXPECT_FALSE(model.ShowSnapShotBtn());
  EXPECT_TRUE(UIViewController::Instance().GetView<UserEquipmentView>()->BuyItemContainer->ActiveSelf());
}

TEST_F(Dressup, TheSecondStageTeachesOneThingAtATime) {
  const auto career = std::make_shared<Tovani::KIV::DB::Career>();
  career->CareerId = 2;
  struct SecondStage : Errand {
    std::shared_ptr<Tovani::KIV::DB::Career> career;
    std::shared_ptr<Tovani::KIV::DB::Career> Career() const override { return career; }
  };
  const auto stage = std::make_shared<SecondStage>();
  stage->career = career;
  DressupViewModel& model = Open(stage);
  EXPECT_EQ(model.Hint(), DressupHint::ReadRequirements);
  const auto bubble = UIViewController::Instance().GetView<DressupView>()->CheckRequirementBubble;
  for (const bool isCovered : {false, true, false}) {
    EXPECT_NE(bubble->IsActive(), isCovered) << "a hint makes way for the panel that lies on what it speaks of";
    model.UserEquipmentClicked();
    Run(0.2f);
  }
  model.UserEquipmentClicked();
  UIViewController::Instance().LoadView<BeforeHer>();
  Run(0.2f);
  EXPECT_FALSE(bubble->IsActive()) << "nor does it lie over other screens";
  UIViewController::Instance().CloseAllView<BeforeHer>();
  Run(0.2f);
  EXPECT_TRUE(bubble->IsActive());
  for (int i = 0; i < 4; ++i) model.OnZoomFinished();
  EXPECT_EQ(model.Hint(), DressupHint::ReadRequirements) << "the zooms count, but it isn't their turn";
  userData->LogFirstStat("First_Time_Check_Requirement_Bubble");
  model.CheckAndEnableTutorial();
  EXPECT_EQ(model.Hint(), DressupHint::FirstProduct);
  manager.WearProduct(dress);
  model.UpdateElement();
  Run(0.2f);
  EXPECT_EQ(model.Hint(), DressupHint::ReadRequirementsAgain);
  for (const char* learned : {"Second_Time_Check_Requirement_Bubble", "Second_Challenge_2nd_Requirement_Met", "Check_Equipped_Item_Clicked",
                              "Take_Off_Item_Clicked", "Undo_Clicked", "Finish_Equip_And_Undo"})
    userData->LogFirstStat(learned);
  model.CheckAndEnableTutorial();
  EXPECT_EQ(model.Hint(), DressupHint::Rotation);
  model.OnDragX(30);
  model.OnDragX(-25);
  EXPECT_EQ(model.Hint(), DressupHint::OtherRequirements);
  model.OnReviewBtnClicked();
  model.CheckAndEnableTutorial();
  EXPECT_EQ(model.Hint(), DressupHint::None);
}
