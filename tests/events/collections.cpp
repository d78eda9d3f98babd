#include <random>

#include "engine/data/Texture.h"
#include "events/collections/CollectionsBuyVouchersView.h"
#include "events/collections/CollectionsCardsReceivedView.h"
#include "events/collections/CollectionsConvertGemView.h"
#include "events/collections/CollectionsGachaView.h"
#include "events/collections/CollectionsPlayView.h"
#include "events/collections/CollectionsTool.h"
#include "events/collections/SampleCollections.h"
#include "rewards/VideoRewardView.h"
#include "shell/GameManager.h"
#include "tests/rewards/StoredGame.h"

using namespace Pellida::CollectionsEvent;
using enum RewardType;

namespace {

constexpr int Seventh = 7;  // the piece that is still missing from a row and a column

struct CardCollections : StoredGame {
  CardCollections() { Start(); }
  // Of the first collection she has five pieces and a card. The others are complete.
  void Fill() override {
    SampleCollections::Fill();
    Player().SetGem(1000);
    Player().UserCollectionCard = {{1, 1}};
    Player().UserCollectionContentsList = {{1, 3}, {1, 5}, {1, 6}, {1, 8}, {1, 11}};
    for (int content = 13; content <= 48; ++content) Player().UserCollectionContentsList.push_back({(content + 11) / 12, content});
  }
  static CollectionsService& Collections() { return *Service<CollectionsService>().Get(); }

  // What she has of it, and what she is owed.
  static int Sum(RewardType type) {
    int sum = type == Gem ? Player().Gem() : type == Coin ? Player().Coin() : Collections().GetCollectionCardCount(1);
    for (const OwedReward& owed : Player().OwedRewards) sum += owed.Type == type ? owed.Amount : 0;
    return sum;
  }
  static bool Pick(int content) {
    CollectionsPlayViewModel game;
    game.SetupCollection(Collections().CollectionsDict.at(1));
    return game.OnPickCard(Collections().ContentsOf(1).at(std::size_t(content) - 1));
  }
  CollectionsPlayView& OpenGame() {
    return Open<CollectionsPlayView>([](auto&, auto& game) { game.SetupCollection(Collections().CollectionsDict.at(1)); });
  }
  CollectionsBuyVouchersView& OpenShop() {
    return Open<CollectionsBuyVouchersView>([](auto&, auto& shop) { shop.CollectionData = Collections().CollectionsDict.at(1); });
  }
  void CollectAll() {
    for (int i = 0; i < 3; ++i) Run(0.5f), screens().CloseAllView<VideoRewardView>();
  }
};

}  // namespace

TEST_F(CardCollections, NeedWhatIsNeitherWonNorHeld) {
  EXPECT_EQ(Collections().GetRemainingToCompleteCollection(1), 12 - 5 - 1);
  Player().UserCollectionCard = {{1, 11}};
  for (const int id : {1, 2, 99}) EXPECT_EQ(Collections().GetRemainingToCompleteCollection(id), 0) << id;
  for (const auto& [rate, gems] : {std::pair("45", 180), {"a lot", 0}}) {
    Collections().CollectionConfigsDict["CollectionCardToGem"] = rate;
    EXPECT_EQ(Collections().GetCollectionToGemConversion(4), gems);
  }
  Collections().CollectionConfigsDict.clear();
  EXPECT_EQ(Collections().GetCollectionToGemConversion(4), 120);
}

TEST_F(CardCollections, PayARowAndAColumnOnceWhateverBecomesOfTheScreen) {
  CollectionsPlayView& game = OpenGame();
  Tap(*game.playButton);
  Run(5);
  ASSERT_EQ(game.CurrentState(), CollectionsPlayView::PlayViewState::Picking);
  Tap(*game.playCardContent->Rows()[Seventh - 1]->Body);
  engine.Step(0);
  EXPECT_EQ(game.ViewModel().Bingo(), BingoType::Both);
  EXPECT_EQ(Player().OwenedProducts, std::vector{Collections().ContentsOf(1)[Seventh - 1].Value});
  EXPECT_EQ(Sum(Gem), 1030);
  EXPECT_EQ(Sum(Coin), 300);
  EXPECT_EQ(Sum(CollectionCard), 0);
  screens().CloseView(&game.ViewModel());
  CollectAll();
  EXPECT_EQ(Player().Gem(), 1030);
  EXPECT_EQ(Player().Coin(), 300);
  EXPECT_FALSE(Pick(1)) << "without a card";
  EXPECT_EQ(Player().UserCollectionBingoList.size(), 2u);
}

// Before the shuffle it shows what is hers, after it what she may turn.
TEST_F(CardCollections, TellWhatACardIsFor) {
  CollectionsPlayView& game = OpenGame();
  const auto marks = [&](int content) {
    const auto card = game.playCardContent->Rows()[std::size_t(content) - 1];
    return std::pair(card->checkIcon->ActiveSelf(), card->pickBanner->ActiveSelf());
  };
  EXPECT_EQ(marks(3), std::pair(true, false));
  EXPECT_EQ(marks(Seventh), std::pair(false, false));
  Tap(*game.playButton);
  Run(5);
  EXPECT_EQ(marks(Seventh), std::pair(false, true));
  game.ViewModel().SetupCollection(Collections().CollectionsDict.at(2));
  EXPECT_EQ(marks(Seventh), std::pair(true, false));
}

TEST_F(CardCollections, HaveADrawingOfTheirOwnUpToTheFifth) {
  const std::pair<int, const char*> drawings[] = {
      {0, "collection_random_card"}, {1, "collection_card_design1"}, {5, "collection_card_design5"}, {6, "collection_random_card"}};
  for (const auto& [design, name] : drawings) EXPECT_EQ(CollectionsTool::LoadCardSpriteByDesign(design)->Name, name);
}

TEST_F(CardCollections, ShowThePiecesThatWereWon) {
  CollectionsPlayView& game = OpenGame();
  Tap(*game.playButton);
  Run(5);
  Tap(*game.playCardContent->Rows()[0]->Body);
  Run(1);
  Tap(*game.collectButton);
  Run(0.5f);
  const auto received = screens().GetView<CollectionsCardsReceivedView>();
  ASSERT_TRUE(received);
  EXPECT_EQ(received->cardsReceived->Rows().size(), 1u);
  EXPECT_EQ(game.CurrentState(), CollectionsPlayView::PlayViewState::Play);
}

// As a goal may give them. The first collection needs six more.
TEST_F(CardCollections, TakeNoMoreCardsThanTheyNeed) {
  GameManager::Instance()->Give(CollectionCard, 1, 9, TransactionPlace::ChallengeGoal);
  EXPECT_EQ(Player().UserCollectionCard.front().CardCount, 1 + 6);
  EXPECT_EQ(Sum(Gem), 1000 + 3 * 10);
}

// Two packs of five. The first collection needs six more cards.
TEST_F(CardCollections, OpenPacksOneAfterTheOtherAndChangeWhatNobodyNeeds) {
  for (int i = 0; i < 2; ++i) GameManager::Instance()->Give(CollectionCard, 0, 5, TransactionPlace::IAP);
  for (int i = 0; i < 2; ++i) {
    Run(0.5f);
    const auto pack = screens().GetView<CollectionsGachaView>();
    ASSERT_TRUE(pack);
    EXPECT_EQ(pack->ViewModel().RewardCards().size(), 5u);
    pack->ViewModel().OnPressCardToClaim(4), pack->ViewModel().OnPressCardToClaim(4);
    if (i == 1) pack->ViewModel().OnPressClaimAll();
    screens().CloseView(&pack->ViewModel());
  }
  EXPECT_EQ(Player().UserCollectionCard.front().CardCount, 1 + 6);
  Run(0.5f);
  ASSERT_TRUE(screens().GetView<CollectionsConvertGemView>());
  Tap(*screens().GetView<CollectionsConvertGemView>()->backButton);
  CollectAll();
  EXPECT_EQ(Player().Gem(), 1000 + 4 * 10);
  EXPECT_TRUE(Player().OwedRewards.empty());
}

TEST_F(CardCollections, AreNeverSoldForNothing) {
  auto& settings = Collections().CollectionConfigsDict;
  settings["SpecificCollectionGemCostPerCard"] = "10", settings["AdditionalDiscountFor3Cards"] = "0.75";
  settings["SpecificCollectionSalesAmount"] = "2,3,x,5,8,9";
  const auto prices = [this] {
    CollectionsBuyVouchersView& shop = OpenShop();
    std::vector<int> all;
    for (const auto& offer : shop.ViewModel().Offers()) all.push_back(offer->IsEnabled ? offer->Price : -offer->Price);
    screens().CloseView(&shop.ViewModel());
    Run(0.5f);
    return all;
  };
  EXPECT_EQ(prices(), (std::vector{20, 22, 38, -60, -72}));
  for (const char* broken : {"0", "free", ""}) {
    settings["AdditionalDiscountFor3Cards"] = broken;
    EXPECT_TRUE(prices().empty()) << broken;
  }
}

TEST_F(CardCollections, KeepAPickWholeOrNotAtAllWhenTheGameIsKilled) {
  KillAtAnyMoment([this] { Pick(Seventh), engine.Step(0), CollectionsService::PayOutLines(), CollectAll(); }, [&] {
    const int isPicked = Collections().IsCollectionContentOwned(1, Seventh);
    EXPECT_EQ(Sum(CollectionCard), 1 - isPicked);
    EXPECT_EQ(int(Player().OwenedProducts.size()), isPicked);
    EXPECT_EQ(int(Player().UserCollectionBingoList.size()), 2 * isPicked);
    EXPECT_EQ(Sum(Gem), 1000 + 30 * isPicked);
    EXPECT_EQ(Sum(Coin), 300 * isPicked);
  });
}

// A voucher for three cards, then a pack of nine: four of them are too many.
TEST_F(CardCollections, KeepWhatWasBoughtWhenTheGameIsKilled) {
  const auto evening = [this] {
    CollectionsBuyVouchersView& shop = OpenShop();
    shop.ViewModel().OnPressItem(1);
    CollectAll();
    GameManager::Instance()->Give(CollectionCard, 0, 9, TransactionPlace::IAP);
    Run(0.5f);
    const auto pack = screens().GetView<CollectionsGachaView>();
    for (int card = 0; card < 9; ++card) pack->ViewModel().OnPressCardToClaim(card), engine.Step(0);
    screens().CloseAllView<CollectionsConvertGemView>();
    screens().CloseView(&pack->ViewModel());
    screens().CloseView(&shop.ViewModel());
    CollectAll();
  };
  KillAtAnyMoment(evening, [&] {
    const int price = 122, paid = 1000 - Sum(Gem);
    const int changed = paid == 0 ? 0 : (price - paid) / 10, cards = Sum(CollectionCard) + changed;
    EXPECT_EQ(paid, paid == 0 ? 0 : price - 10 * changed);
    EXPECT_TRUE(paid == 0 ? cards == 1 : cards == 4 || cards == 13) << cards;
  });
}

// Ten minutes of a finger that knows nothing.
TEST_F(CardCollections, LoseNothingToRandomTaps) {
  Player().UserCollectionCard = {{1, 4}};
  std::minstd_rand random(7);
  for (int tap = 0; tap < 1200; ++tap) {
    if (!screens().GetView<CollectionsPlayView>()) OpenGame();
    const Vec2 at{float(random() % 1080), float(random() % 2340)};
    engine.Input().Press(at);
    engine.Input().Release(at);
    Run(0.5f);
  }
  screens().CloseAllView<CollectionsPlayView>();
  CollectAll();
  const int won = Collections().GetCollectionContentsOwnedInCollection(1);
  EXPECT_EQ(int(Player().OwenedProducts.size()), won - 5);
  EXPECT_GT(won, 5);
  EXPECT_TRUE(Player().OwedRewards.empty());
}
