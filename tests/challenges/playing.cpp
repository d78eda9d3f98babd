#include "challenges/CareerDressup.h"
#include "challenges/CareerResult.h"
#include "challenges/CareerService.h"
#include "challenges/DetailPanelView.h"
#include "contest/AskForSubmitPopupView.h"
#include "data/db/AllRows.h"
#include "dressup/DressupView.h"
#include "shell/MainScene.h"
#include "shop/DealInfoPopupView.h"
#include "tests/avatar/Wardrobe.h"
#include "ui/UIViewController.h"

using namespace Tovani::KIV::DB;

namespace {

// A stage that asks for a dress, which costs money.
struct Stage : Wardrobe {
  using Panel = DetailPanelViewModel;
  std::shared_ptr<::Product> dress;
  std::shared_ptr<Career> career;

  Stage() {
    UIViewController::Clear();
    BuildMainScene();
    auto& tables = *service->Connection;
    tables.CreateTable<Career>(), tables.CreateTable<CareerCondition>(), tables.CreateTable<CareerRequirement>();
    tables.CreateTable<Tovani::KIV::DB::Category>(), tables.CreateTable<Brand>(), tables.CreateTable<Popup>();
    tables.CreateTable<CareerHint>(), tables.CreateTable<ContestGoal>();
    Add<Tovani::KIV::DB::Category>([](auto& row) { row.CategoryId = 1, row.UITabGroup = 1; });
    Add<Career>([](Career& row) { row.CareerId = 3, row.RewardProductId = 77; });
    Add<CareerRequirement>([](auto& row) {
      row.CareerRequirementId = row.requireIndex = row.Quantity = row.CatSubId = 1, row.CareerId = 3;
    });
    AddProduct(77);
    MakeCloth(11, 1, 1);
    tables.Execute("update product set amount = 100 where product_id = 11");
    dress = service->GetProdcutByProdcutId(11);
    Service<CareerService>() = std::make_shared<CareerService>();
    career = Service<CareerService>()->GetCareer(3);
    userData->LogFirstStat("Popup_Tutorial");
    screens().LoadView<DressupView>([this](auto&, auto& model) { model.Init(std::make_shared<CareerDressup>(career)); });
    Run(1);
  }
  ~Stage() override { UIViewController::Clear(); }

  static UIViewController& screens() { return UIViewController::Instance(); }
  void Run(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) engine.Step(0.05f);
  }
  DressupViewModel& Dressup() { return screens().GetView<DressupView>()->ViewModel(); }
  Ref<DetailPanelView> OpenPanel() { return screens().GetView<DetailPanelView>(); }
  Panel& Review() {
    Dressup().OnReviewBtnClicked();
    Run(1);
    return OpenPanel()->ViewModel();
  }
  void Wear() {
    manager.WearProduct(dress);
    Dressup().UpdateElement();
    Run(1);
  }
};

struct WithDeal : CareerDressup {
  using CareerDressup::CareerDressup;
  int TargetDealThemeId() const override { return 20; }
};

}  // namespace

TEST_F(Stage, AsksForWhatIsMissingAndSellsWhatIsNotTheirs) {
  EXPECT_EQ(Review().Shown().Requirements[0]->FulfillStr, "0/1");
  EXPECT_FALSE(OpenPanel()->ViewModel().ShowSubmitBtn() || OpenPanel()->ViewModel().ShowBuyItem());
  EXPECT_TRUE(OpenPanel()->IncompleteDescription->IsActive());
  Wear();
  EXPECT_FALSE(OpenPanel()) << "It speaks of another look.";
  EXPECT_TRUE(Review().ShowSubmitBtn()) << "Beginners may borrow.";
  player.SetJoinedFashionChallengeCount(2);
  EXPECT_TRUE(OpenPanel()->ViewModel().ShowSubmitBtn()) << "as it was opened";
  screens().CloseAllView<DetailPanelView>();

  player.SetCoin(99);
  EXPECT_TRUE(Review().ShowBuyItem());
  EXPECT_FALSE(OpenPanel()->IncompleteDescription->IsActive()) << "All is ticked off.";
  OpenPanel()->ViewModel().OnBuyBtnClicked();
  Run(1);
  EXPECT_EQ(player.Coin(), 99);
  EXPECT_FALSE(Dressup().ShowSnapShotBtn());

  player.SetCoin(150);
  Panel& panel = Review();
  panel.OnBuyBtnClicked(), panel.OnBuyBtnClicked();
  EXPECT_EQ(player.Coin(), 50);
  EXPECT_TRUE(dress->IsOwned());
  EXPECT_TRUE(Dressup().ShowSnapShotBtn());
}

TEST_F(Stage, ShowsTheDealOfAContestUntilItIsBought) {
  auto& tables = *service->Connection;
  tables.CreateTable<DealTheme>(), tables.CreateTable<Deal>(), tables.CreateTable<DealContent>();
  Add<DealTheme>([](auto& row) { row.DealThemeId = 20, row.Duration = 48; });
  Add<Deal>([](auto& row) { row.DealId = row.DealThemeId = 20; });
  Add<DealContent>([](auto& row) { row.DealContentId = 1, row.DealId = 20, row.ProductId = 11; });
  screens().CloseAllView<DressupView>();
  Run(1);
  screens().LoadView<DressupView>([this](auto&, auto& model) { model.Init(std::make_shared<WithDeal>(career)); });
  Run(1);
  const auto review = [this]() -> DetailPanelView& {
    screens().LoadView<DetailPanelView>([this](auto&, auto& panel) { panel.Init({}, Dressup()); });
    Run(1);
    return *OpenPanel();
  };
  Wear();
  EXPECT_TRUE(review().ViewModel().ShowBuyItem());
  const auto button = OpenPanel()->DealButton;
  button->Click();
  Run(1);
  EXPECT_TRUE(screens().GetView<DealInfoPopupView>());
  ASSERT_TRUE(OpenPanel()) << "It waits behind the deal.";
  EXPECT_TRUE(button->Owner().IsActive());

  DealService::Give(*service->GetDeal(20));
  engine.Step(0.05f);
  EXPECT_FALSE(button && button->Owner().IsActive());
  Run(1);
  EXPECT_FALSE(OpenPanel()) << "It speaks of what wasn't hers.";
  EXPECT_TRUE(review().ViewModel().ShowSubmitBtn());
  EXPECT_FALSE(OpenPanel()->DealButton->Owner().IsActive());
}

TEST_F(Stage, OpensNoReviewOverAnotherPanel) {
  const auto& review = screens().GetView<DressupView>()->ReviewBtn;
  Dressup().UserEquipmentClicked();
  review->Click();
  EXPECT_FALSE(OpenPanel());
  Dressup().UserEquipmentClicked();
  review->Click();
  EXPECT_TRUE(OpenPanel());
}

TEST_F(Stage, StaysCompletedWhenItIsOnlyLookedInto) {
  career->CareerInfo()->Status = CareerStatus::COMPLETED;
  Service<CareerService>()->RedoCareer(*career);
  Dressup().OnBackBtnClicked();
  Run(5);
  EXPECT_EQ(career->CareerInfo()->Status, CareerStatus::COMPLETED);
}

TEST_F(Stage, PaysItsResultOnce) {
  Wear();
  Dressup().GotoContestSnapShot();
  Dressup().OnSnapShotBtnClicked();
  screens().GetView<AskForSubmitPopupView>()->ViewModel().OnYesBtnClicked();
  Run(10);
  EXPECT_FALSE(screens().GetView<DressupView>());
  const auto info = career->CareerInfo();
  EXPECT_EQ(info->Status, CareerStatus::SUBMITED);
  EXPECT_EQ(player.SubmittedCareerCount(), 1);
  EXPECT_TRUE(userData->HasUsed(11));

  const auto message = std::make_shared<InBoxObject>(InBoxObject{.Id = "Career_3", .CareerId = 3});
  for (int opened = 0; opened < 2; ++opened) {
    const ChallengeResult result = CareerResult(message);
    EXPECT_EQ(result.IsRewarded, opened > 0);
    result.Collect(), result.Collect();
  }
  EXPECT_TRUE(message->IsRewarded);
  EXPECT_EQ(player.OwenedProducts, std::vector{77});
  int coins = 0;
  for (const OwedReward& owed : player.OwedRewards) coins += owed.Type == RewardType::Coin ? owed.Amount : 0;
  EXPECT_EQ(coins, 300);
}
