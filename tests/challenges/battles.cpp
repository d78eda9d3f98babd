#include "challenges/BattleContestantView.h"
#include "challenges/BattleInfoPanelView.h"
#include "challenges/BattleResultView.h"
#include "challenges/BattleService.h"
#include "data/db/Battle.h"
#include "data/db/BattleRequirement.h"
#include "data/db/MetaCategory.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/NetworkManager.h"
#include "shop/IAPView.h"
#include "tests/challenges/Challenger.h"
#include "ui/UIEffectManager.h"

using namespace Tovani::KIV::DB;

namespace {

// The game's own battles and opponents; each costs a ticket.
struct Battles : Challenger {
  GameServer server{{.Folder = folder / "server", .Cloud = ContentFile("../downloads"), .UserName = "ann", .Password = "secret"}};
  const std::shared_ptr<BattleService> battles = std::make_shared<BattleService>();

  Battles() {
    BuildInfo build;
    build.TokenUserName = "ann", build.TokenPassword = "secret";
    build.Endpoints.ACP_CONTEST_SERVER_PATH = server.Url() + "game/";
    BuildManager::SetInfo(build);
    catalogue.Game->Connection->Execute("update battle set req_ticket = 1");
    Service<BattleService>() = battles;
    player.SetUserId("annabel");
    NetworkManager::Instance()->GetToken([](auto, const auto&) {});
    EXPECT_TRUE(RunUntilAnswered([] { return !NetworkManager::Instance()->Token.empty(); }));
  }
  ~Battles() override {
    UIViewController::Clear();
    BuildManager::SetInfo({});
    Folders::Instance().ProjectData.clear();
  }

  bool RunUntilAnswered(const std::function<bool()>& isSo) {
    return RunUntil([&] { return std::this_thread::sleep_for(std::chrono::milliseconds(1)), isSo(); });
  }

  void Enter(int battle) {
    player.SetCurrentBattleId(battle);
    UIViewController::Instance().LoadView<BattleInfoPanelView>([](auto&, auto& panel) { panel.Init(); });
    Run(0.5f);
    auto& panel = Open<BattleInfoPanelView>()->ViewModel();
    panel.OnStyleLookClicked(), panel.OnStyleLookClicked();
    ASSERT_TRUE(RunUntilDressed());
  }
  void Submit(int battle) {
    WearPerfectLook<&BattleRequirement::BattleId, BattleRequirement>(battle);
    HandOver();
    ASSERT_TRUE(RunUntilOpen<BattleContestantView>());
  }
};

}  // namespace

TEST_F(Battles, AreAllPlayedToTheirEnd) {
  const auto all = battles->GetBattleList();
  player.SetTicket(int(all.size()));
  constexpr int Cheers = 19688;
  Pack(AssetOzuManager::GetAnimationPath(Cheers), {{"wave.kru", Movement("Bip01")}});
  for (const auto& battle : all) {
    SCOPED_TRACE(battle->BattleId);
    Enter(battle->BattleId), Submit(battle->BattleId);
    const auto info = battle->BattleInfo();
    player.RentedProducts = {info->EquipmentMeta.EquippedProducts.back(), Cheers};
    EXPECT_GT(info->Score, 0);
    ASSERT_TRUE(RunUntilAnswered([] { return bool(Open<BattleResultView>()); }));
    const auto screen = Open<BattleResultView>();
    const auto& result = screen->ViewModel();
    const auto& curtain = *UIEffectManager::Instance()->UITransition;
    ASSERT_TRUE(RunUntil([&] { return curtain.Covered() < 1; }));
    EXPECT_TRUE(result.OpponentAvatar()->Owner().IsActive()) << "Nobody sees one of them alone.";
    const Object &she = CharacterManager::Instance()->MainCharacter()->Owner(), &rival = result.OpponentAvatar()->Owner();
    const float left = she.LocalPosition().x, right = rival.LocalPosition().x;
    ASSERT_TRUE(RunUntil([&] { return result.OppoTotalScore > 0; }));
    EXPECT_TRUE(left < she.LocalPosition().x && right > rival.LocalPosition().x) << "They come in from the sides.";
    EXPECT_EQ(rival.LocalScale().x, she.LocalScale().x) << "whatever their poses";
    ASSERT_TRUE(RunUntil([&] { return screen->Second->IsActive(); }));
    EXPECT_EQ(result.MyTotalScore, info->Score);
    EXPECT_GT(result.OppoTotalScore, 0);
    screen->BtnContinueFinalReward->Click();
    Run(1);
    EXPECT_EQ(screen->FinalScore->Value, ToText(info->Score));
    screen->BtnCollect->Click();
    Run(1);
    EXPECT_FALSE(Open<BattleResultView>());
    EXPECT_NE(player.CurrentBattleId(), battle->BattleId);
    EXPECT_FALSE(battle->BattleInfo()->FeePaid);
    EXPECT_EQ(player.RentedProducts, std::vector{Cheers}) << "she has only struck that pose because it was over";
  }
  EXPECT_EQ(player.Ticket(), 0);
}

// On a slow machine she may come while points are being counted, and takes up her pose in the next frame.
TEST_F(Battles, DontMakeRoomForTheArmsOfWhoeverIsJustComing) {
  UIViewController::Instance().LoadView<BattleResultView>([&](auto&, auto& result) {
    result.Init(battles->GetBattleList().front(), {.EquipmentMeta = {{3, 192, 322, 400, 348, 361, 247, 409, 431}}});
  });
  Object& she = Open<BattleResultView>()->ViewModel().OpponentAvatar()->Owner();
  ASSERT_TRUE(RunUntil([&] { return she.IsActive(); }));
  Run(1);
  const float size = she.LocalScale().x;
  she.SetActive(false);
  Object& hand = she.AddChild("hand");
  hand.SetLocalPosition({0.6f, 0, 0});
  Run(1);
  she.SetActive(true);
  engine.Step(0.5f);
  hand.SetLocalPosition({});
  Run(1);
  EXPECT_EQ(she.LocalScale().x, size);
}

TEST_F(Battles, StayPaidWhenThePlayerLeavesBeforeTheOpponentComes) {
  player.SetTicket(1);
  Enter(101), Submit(101);
  Open<BattleContestantView>()->BtnExit->Click();
  Run(1);
  EXPECT_FALSE(RunUntilAnswered([] { return bool(Open<BattleResultView>()); }));
  EXPECT_EQ(player.Ticket(), 0);
  Enter(101);
  EXPECT_TRUE(Open<DressupView>());
}

TEST_F(Battles, BeginWhenThePlayerIsBackFromTheTreasury) {
  Enter(101), Submit(101);
  UIViewController::Instance().LoadView<IAPView>();
  ASSERT_TRUE(RunUntilAnswered([] { return Open<BattleContestantView>()->ViewModel().Opponent().has_value(); }));
  Run(10);
  EXPECT_FALSE(Open<BattleResultView>());
  UIViewController::Instance().CloseAllView<IAPView>();
  EXPECT_TRUE(RunUntilOpen<BattleResultView>());
}

// A gown, free shoes and a coat, of which bonuses speak in turn.
TEST_F(Wardrobe, IsWorthItsMeanPriceAndAShareForEachBonus) {
  const auto thing = [](int id, int meta, int price) {
    auto product = std::make_shared<::Product>();
    product->ProductId = id, product->MetaCategoryId = meta, product->Amount = price;
    return product;
  };
  const auto bonus = [](int product, int orProduct = 0) {
    auto row = std::make_shared<BattleRequirement>();
    row->ProductId = product, row->ProductOrId = orProduct;
    return row;
  };
  const struct { BattleScore::Look look; BattleScore::Bonuses bonuses; int total; } cases[] = {
      {{}, {bonus(1)}, 0},
      {{thing(1, 1, 100), thing(2, 1, 0), thing(3, 1, 300)}, {}, 200},
      {{thing(1, 1, 100), thing(2, 1, 0), thing(3, 1, 300)}, {bonus(2)}, 267},
      {{thing(1, 1, 125), thing(2, 1, 125)}, {bonus(1)}, 187},  // halves go to the even side
      {{thing(1, 1, 175), thing(2, 1, 175)}, {bonus(1)}, 263},
      {{thing(1, 1, 100), thing(2, 6, 60), thing(3, 9, 999)}, {bonus(1, 2), bonus(3)}, 320}};
  for (const auto& test : cases) EXPECT_EQ(BattleScore(test.look).GetCalculatedTotalScore(test.bonuses), test.total);
  const auto couture = thing(4, 1, 55);
  couture->CurrencyTypeString = "Gem";
  EXPECT_EQ(BattleScore({couture}).GetCalculatedTotalScore({}), 1650) << "in coins";
}
