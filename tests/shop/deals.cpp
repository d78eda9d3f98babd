#include <gmock/gmock.h>

#include <set>

#include "contest/ContestResultView.h"
#include "data/db/Brand.h"
#include "data/db/Category.h"
#include "data/db/Deal.h"
#include "data/db/DealContent.h"
#include "data/db/DealTheme.h"
#include "data/db/Level.h"
#include "data/db/Product.h"
#include "dressup/ProductPages.h"
#include "shell/TimeManager.h"
#include "shop/DealBannerView.h"
#include "shop/DealDetailPopupView.h"
#include "shop/DealInfoPopupView.h"
#include "shop/DealService.h"
#include "shop/DealThemeObject.h"
#include "shop/ProductStoreView.h"
#include "startup/HUDView.h"
#include "startup/LevelService.h"
#include "tests/FetchSettings.h"
#include "tests/data/CatalogueFixture.h"
#include "tests/shop/HouseStoreFixture.h"
#include "tests/ui/RunningGame.h"
#include "ui/PopupView.h"

using Tovani::KIV::DB::Deal;
using Tovani::KIV::DB::DealTheme;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Two themes of two days each, a screen that would sell them, and a player who has entered a contest.
class Deals : public NewRegistry, public RunningGame {
 protected:
  Deals() {
    Service<AppDataService>() = catalogue;
    Service<UserDataService>() = player;
    Service<LevelService>() = std::make_shared<LevelService>(player);
    catalogue->Connection->CreateTable<DealTheme>();
    catalogue->Connection->CreateTable<Deal>();
    catalogue->Connection->CreateTable<Tovani::KIV::DB::DealContent>();
    catalogue->Connection->CreateTable<Tovani::KIV::DB::Product>();
    catalogue->Connection->CreateTable<Tovani::KIV::DB::Level>();
    catalogue->Connection->Insert(Tovani::KIV::DB::Level());
    for (const int id : {1, 2}) {
      DealTheme theme;
      theme.DealThemeId = id, theme.Duration = 48;
      catalogue->Connection->Insert(theme);
    }
    player->UserData->SetJoinedFashionChallengeCount(1);
    player->UserData->SetSession(2);
  }

  // With one deal, which holds the product of the same number, if any.
  void AddTheme(int id, int hours, bool hasClothes) {
    DealTheme theme;
    theme.DealThemeId = id, theme.Duration = 24, theme.HoursSinceInstall = hours, theme.Gem = id;
    catalogue->Connection->Insert(theme);
    Deal deal;
    deal.DealId = deal.DealThemeId = id, deal.Sku = "deal_" + std::to_string(id), deal.Price = "$0.99";
    catalogue->Connection->Insert(deal);
    if (!hasClothes) return;
    Tovani::KIV::DB::DealContent content;
    content.DealContentId = content.DealId = content.ProductId = id;
    catalogue->Connection->Insert(content);
    Tovani::KIV::DB::Product product;
    product.ProductId = id, product.Amount = 45, product.CurrencyTypeString = "Gem";
    catalogue->Connection->Insert(product);
  }
  void Offer(int id) {
    const DateTime now = TimeManager::Instance()->CurrentTime();
    player->UpdateDealThemeObject(std::make_shared<DealThemeObject>(id, now, now.AddHours(1)));
  }
  static std::vector<int> OnOffer() {
    std::vector<int> ids;
    for (const auto& theme : DealService::ActiveDealThemeList()) ids.push_back(theme->DealThemeId);
    return ids;
  }

  const std::shared_ptr<AppDataService> catalogue = std::make_shared<AppDataService>(":memory:");
  // What the player sees, until it is closed.
  int Shown() {
    Run(1);
    const auto popup = screens().GetView<DealInfoPopupView>();
    const int id = popup ? popup->ViewModel().CurrentDealTheme()->DealThemeId : 0;
    if (popup) popup->ViewModel().OnCloseBtnClicked();
    Run(1);
    return id;
  }

  const std::shared_ptr<UserDataService> player = std::make_shared<UserDataService>();
};

struct BeforeTheShop : UIView<BaseViewModel>, IStage {};
const Registered<BeforeTheShop> registered;

}  // namespace

// From the shop's other tabs, too, and from a screen that would hide it.
TEST_F(Deals, LeadToAllOfThem) {
  catalogue->Connection->CreateTable<Tovani::KIV::DB::Brand>();
  catalogue->Connection->CreateTable<Tovani::KIV::DB::Category>();
  const ProductStoreView& store = Open<ProductStoreView>([](auto&, auto& model) { model.Init(); });
  ASSERT_EQ(store.ViewModel().CurrentMainTab(), ProductStoreTab::NEW);
  Open<BeforeTheShop>();
  DealService::Show(DealService::GetDealTheme(1));
  Run(1);
  Tap(*screens().GetView<DealInfoPopupView>()->ViewAllDealBtn);
  Run(1);
  EXPECT_FALSE(screens().GetView<DealInfoPopupView>());
  EXPECT_FALSE(screens().GetView<BeforeTheShop>());
  EXPECT_EQ(screens().GetView<ProductStoreView>()->ViewModel().CurrentMainTab(), ProductStoreTab::DEAL);
}

TEST_F(Deals, OpenAtTheOneThatSheComesFrom) {
  catalogue->Connection->CreateTable<Tovani::KIV::DB::Brand>();
  catalogue->Connection->CreateTable<Tovani::KIV::DB::Category>();
  for (int id = 3; id < 30; ++id) AddTheme(id, 0, true), Offer(id);
  const ProductStoreView& store = Open<ProductStoreView>([](auto&, auto& model) { model.TargetDealThemeId = 20, model.Init(); });
  Run(1);
  const auto& strips = *store.DealBannerElementListAdapter;
  ASSERT_FALSE(strips.VisibleItems().empty());
  EXPECT_EQ(strips.Data[strips.VisibleItems().front()->ItemIndex]->DealTheme->DealThemeId, 20);
}

TEST_F(Deals, BeginWhenTheyAreShownAndEndWhenTheyAreBought) {
  const auto look = [this] { return DealService::Show(DealService::GetDealTheme(1)), Shown(); };
  EXPECT_THAT(OnOffer(), IsEmpty());
  EXPECT_EQ(look(), 1);
  EXPECT_THAT(OnOffer(), ElementsAre(1));
  TimeManager::Instance()->AddCurrentTimeTemp(48);
  EXPECT_THAT(OnOffer(), IsEmpty());
  EXPECT_EQ(look(), 1);
  EXPECT_THAT(OnOffer(), ElementsAre(1));
  player->DealThemeObjectDic[1]->IsPurchased = true;
  EXPECT_EQ(look(), 0);
  EXPECT_THAT(OnOffer(), IsEmpty());
}

TEST_F(Deals, PassByFromAnyOfThemOn) {
  for (int id = 3; id < 30; ++id) AddTheme(id, 0, true), Offer(id);
  std::set<int> first;
  for (int visit = 0; visit < 9; ++visit) {
    const DealBannerView& strip = Open<DealBannerView>();
    Run(1);
    first.insert(strip.CurrentIndex());
    screens().CloseAllView<DealBannerView>();
  }
  EXPECT_GT(first.size(), 1u);
}

// The top bar leads there as long as there are any, with a dot for what is new; the first one also comes by itself after a result.
TEST_F(Deals, AreFoundByThePlayer) {
  const HUDView& hud = Open<HUDView>();
  EXPECT_FALSE(hud.DealBtn->Owner().ActiveSelf());
  Offer(1);
  Offer(2);
  EXPECT_EQ(hud.DealIndicator->Count(), 2);
  engine.Step(0);
  Tap(*hud.DealBtn);
  EXPECT_EQ(Shown(), 1);
  EXPECT_EQ(hud.DealIndicator->Count(), 1);
  player->UserData->SetCompletedCareer(1);
  for (int result = 0; result < 2; ++result) {
    screens().CloseView(&Open<ContestResultView>().ViewModel());
    Offer(1);
    EXPECT_EQ(Shown(), result == 0 ? 2 : 0);
  }
  EXPECT_TRUE(hud.DealBtn->Owner().ActiveSelf());
  TimeManager::Instance()->AddCurrentTimeTemp(48);
  Run(2);
  EXPECT_FALSE(hud.DealBtn->Owner().ActiveSelf());
}

TEST_F(Deals, GoOnFromTheOneThatTheFingerTurnedTo) {
  AddTheme(3, 0, true);
  for (const int id : {1, 2, 3}) Offer(id);
  const auto& themes = *Open<DealBannerView>().DealBannerElementListAdapter;
  Run(0.5f);
  const Vec2 from = themes.Owner().UiRect().WorldRect().Center();
  while (themes.NearestItem() < 2) {
    engine.Input().Press(from);
    for (const float by : {100.f, 500.f}) engine.Input().Move(from - Vec2(by, 0)), engine.Step(0.02f);
    engine.Input().Release(from - Vec2(500, 0));
    Run(1);
  }
  Run(4);
  EXPECT_EQ(themes.NearestItem(), 2);
  Run(4);
  EXPECT_EQ(themes.NearestItem(), 0);
}

// Two of money alone are always there, whatever the schedule says.
TEST_F(Deals, ComeByTheirScheduleFromLevelTwoOn) {
  catalogue->Connection->Execute("delete from deal_theme");
  player->UserData->SetFirstLogInDate(TimeManager::Instance()->CurrentTime());
  AddTheme(3, 0, true), AddTheme(4, 48, true), AddTheme(5, 300, false), AddTheme(6, 400, false), AddTheme(7, 500, false);
  const auto start = [this](int hours) {
    TimeManager::Instance()->AddCurrentTimeTemp(hours);
    for (int asks = 0; asks < 2; ++asks) DealService::Init();  // the start, and then the lobby
    Run(2);
    auto ids = OnOffer();
    const auto money = std::erase_if(ids, [](int id) { return id > 4; });
    return std::pair(ids, int(money));
  };
  using Found = std::pair<std::vector<int>, int>;
  EXPECT_EQ(start(1), Found({}, 0));
  player->UserData->SetUserLevel(2);
  EXPECT_EQ(start(1), Found({3}, 2));
  EXPECT_EQ(start(23), Found({3}, 2)) << "its day began when the game found it";
  EXPECT_EQ(start(1), Found({}, 2));
  EXPECT_EQ(start(24), Found({4}, 2));
}

// Also to whoever begins years later, or hasn't played for a while.
TEST_F(Deals, OfMoneyAloneComeOneByOneEachYear) {
  const auto clock = TimeManager::Instance();
  const auto onThe = [&](int year, int month, int day) {
    clock->AddCurrentTimeTemp(int((DateTime::Of(year, month, day, 20) - clock->CurrentTime()).TotalHours()));
    DealService::Init();
    Run(1);
    return OnOffer();
  };
  catalogue->Connection->Execute("delete from deal_theme");
  for (const int month : {1, 2, 3}) {
    DealTheme theme;
    theme.DealThemeId = month, theme.Duration = 20, theme.StartDay = DateTime::Of(2027, month, 13);
    theme.EndDay = theme.StartDay.AddDays(3);
    catalogue->Connection->Insert(theme);
  }
  onThe(2029, 1, 20);
  player->UserData->SetFirstLogInDate(clock->CurrentTime());
  player->UserData->SetUserLevel(2);
  EXPECT_THAT(onThe(2029, 1, 21), IsEmpty());
  EXPECT_THAT(onThe(2029, 2, 14), ElementsAre(2));
  EXPECT_THAT(onThe(2029, 8, 1), IsEmpty());
  EXPECT_THAT(onThe(2030, 1, 13), ElementsAre(1));
  EXPECT_THAT(onThe(2030, 2, 17), IsEmpty()) << "The next offer is near.";
  EXPECT_THAT(onThe(2030, 3, 14), ElementsAre(3));
  Offer(3);
  player->DealThemeObjectDic[3]->IsPurchased = true;
  EXPECT_THAT(onThe(2030, 3, 16), IsEmpty());
  EXPECT_THAT(onThe(2031, 3, 14), ElementsAre(3));
}

// A poll may bring the first one to a beginner.
TEST_F(Deals, AreThereForWhoeverHasOneAlready) {
  AddTheme(3, 0, true), AddTheme(4, 0, true);
  DealService::Init();
  EXPECT_THAT(OnOffer(), IsEmpty());
  DealService::Give(*catalogue->GetDeal(3));
  EXPECT_THAT(OnOffer(), testing::UnorderedElementsAre(1, 2, 4));
}

// Maybe the House gives her one that she has bought.
TEST_F(Deals, BringThePriceOfTheirClothesTheSecondTime) {
  AddTheme(3, 0, true);
  for (const int gems : {3, 3 + 45}) {
    player->UserData->OwedRewards.clear();
    DealService::Give(*catalogue->GetDeal(3));
    ASSERT_EQ(player->UserData->OwedRewards.size(), 1u);
    EXPECT_EQ(player->UserData->OwedRewards[0].Amount, gems);
  }
}

TEST_F(Deals, ThatSheHasSeenAreNoNewsWhenTheyComeBack) {
  player->UserData->SetUserLevel(2);
  Offer(1), Offer(2);
  player->DealThemeObjectDic[1]->HasRead = true;
  TimeManager::Instance()->AddCurrentTimeTemp(2);
  EXPECT_THAT(OnOffer(), IsEmpty());
  DealService::Init();
  EXPECT_THAT(OnOffer(), testing::UnorderedElementsAre(1, 2));
  EXPECT_TRUE(player->DealThemeObjectDic[1]->HasRead);
  EXPECT_FALSE(player->DealThemeObjectDic[2]->HasRead);
}

// Else the pieces of its other deals would lie in all lists, and nobody could ever have them.
TEST_F(Deals, LeaveTheListsWithTheThemeThatWasBought) {
  FetchSettings(engine);
  AddTheme(3, 0, true);
  catalogue->Connection->Execute("update product set usage = '<deal_product>'");
  Offer(3);
  EXPECT_FALSE(ProductPages::IsForAll(*catalogue->GetProdcutByProdcutId(3))) << "a beginner would be asked for money instead of dressing her";
  player->UserData->SetUserLevel(2);
  for (const bool isBought : {false, true}) {
    player->DealThemeObjectDic[3]->IsPurchased = isBought;
    EXPECT_EQ(ProductPages::IsForAll(*catalogue->GetProdcutByProdcutId(3)), !isBought);
  }
}

// With another deal of the theme she would pay, and could never have what she tapped.
TEST_F(Deals, OpenAtTheOneThatHasTheTappedPiece) {
  for (const int id : {3, 4, 5}) AddTheme(id, 0, true);
  catalogue->Connection->Execute("update product set usage = '<deal_product>'");
  catalogue->Connection->Execute("update deal set deal_theme_id = 3");
  for (const int id : {3, 4, 5}) {
    DealService::Show(*catalogue->GetProdcutByProdcutId(id));
    Run(1);
    screens().GetView<DealInfoPopupView>()->ViewModel().OnInfoBtnClicked();
    Run(1);
    auto& detail = screens().GetView<DealDetailPopupView>()->ViewModel();
    detail.OnMainToggled(DealDetailTab::B);
    detail.OnBtnClicked();
    Run(1);
    auto& popup = screens().GetView<DealInfoPopupView>()->ViewModel();
    EXPECT_EQ(popup.SelectedDeal()->DealId, id);
    popup.OnCloseBtnClicked();
    Run(1);
  }
}

// The player turns to the next theme while the store works.
TEST_F(Deals, BringWhatWasOrderedAndAnotherThemeInItsPlace) {
  OpenStore stall(folder, catalogue);
  stall.Open({{"gems_100_0.99", 0.99}, {"deal_3", 0.99}, {"deal_4", 4.99}});
  AddTheme(3, 0, true), AddTheme(4, 0, true), AddTheme(5, 0, true);
  player->UserData->SetUserLevel(2);
  for (const int id : {3, 4}) Offer(id);
  player->UpdateDealThemeObject(std::make_shared<DealThemeObject>(5, DateTime::Min(), DateTime::Min()));
  Run(0.2f);
  bool isBack = false;
  DealService::Show({catalogue->GetDealTheme(3), catalogue->GetDealTheme(4)}, [&] { isBack = true; });
  Run(1);
  auto& popup = screens().GetView<DealInfoPopupView>()->ViewModel();
  popup.OnInfoBtnClicked();
  Run(1);
  screens().GetView<DealDetailPopupView>()->ViewModel().OnBtnClicked();
  Run(1);
  EXPECT_FALSE(isBack) << "The way back from the clothes leads to the theme.";
  auto& again = screens().GetView<DealInfoPopupView>()->ViewModel();
  again.OnBuyBtnClicked();
  again.MoveToNextDealTheme();
  Run(0.2f);
  OpenStore::Window()->OnBuyBtnClicked();
  Run(2);
  EXPECT_TRUE(isBack);
  EXPECT_THAT(player->UserData->OwenedProducts, ElementsAre(3));
  ASSERT_EQ(player->UserData->OwedRewards.size(), 1u);
  EXPECT_EQ(player->UserData->OwedRewards.front().Amount, 3);
  EXPECT_THAT(OnOffer(), testing::UnorderedElementsAre(4, 5));
}

// A fast display shows many frames while the popup closes in which it was bought, and a slow machine hardly one.
class DealsInFrames : public Deals, public testing::WithParamInterface<float> {};
INSTANTIATE_TEST_SUITE_P(OfSeconds, DealsInFrames, testing::Values(1 / 144.f, 0.25f, 0.6f));

TEST_P(DealsInFrames, AreHersBeforeTheNextOneIsShown) {
  OpenStore stall(folder, catalogue);
  stall.Open({{"gems_100_0.99", 0.99}, {"deal_3", 0.99}, {"deal_4", 4.99}});
  AddTheme(3, 0, true), AddTheme(4, 0, true);
  player->UserData->SetUserLevel(2);
  Offer(3);
  player->UpdateDealThemeObject(std::make_shared<DealThemeObject>(4, DateTime::Min(), DateTime::Min()));
  Run(0.2f);
  DealService::Show(catalogue->GetDealTheme(3));
  Run(1);
  screens().GetView<DealInfoPopupView>()->ViewModel().OnBuyBtnClicked();
  Run(0.2f);
  OpenStore::Window()->OnBuyBtnClicked();
  for (float passed = 0; passed < 2; passed += GetParam()) engine.Step(GetParam());
  EXPECT_TRUE(screens().GetView<PopupView>());
  EXPECT_FALSE(screens().GetView<DealInfoPopupView>());
  EXPECT_THAT(OnOffer(), ElementsAre(4));
}
