#include "events/collections/CollectionsService.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "rewards/RewardedFilmView.h"
#include "rewards/VideoRewardView.h"
#include "shell/GameManager.h"
#include "tests/FetchSettings.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

namespace {

using enum RewardType;
using Pellida::CollectionsEvent::CollectionsService;

class PayingOut : public RunningGame {
 protected:
  PayingOut() { Play(std::make_shared<UserData>()); }
  void Play(std::shared_ptr<UserData> saved) {
    player = std::move(saved);
    auto service = std::make_shared<UserDataService>();
    service->UserData = player;
    Service<UserDataService>() = service;
    Service<CollectionsService>() = std::make_shared<CollectionsService>();
  }
  Ref<VideoRewardView> Popup() {
    Run(0.4f);
    return screens().GetView<VideoRewardView>();
  }
  void Collect() {  // with a nervous finger
    const Ref<VideoRewardView> popup = Popup();
    for (int i = 0; popup && i < 2; ++i) Tap(*popup->CPCollectBtn);
    Run(0.4f);
  }

  NewRegistry registry;
  std::shared_ptr<UserData> player;
};

}  // namespace

TEST_F(PayingOut, ListsEachKindOnceAndGivesItOnce) {
  int closed = 0;
  PayOut(TransactionPlace::DailyBonus, {{Coin, 50}, {Gem, 0}, {Coin, 30}, {CollectionCard, 1, 3}, {CollectionCard, 1, 4},
                                        {Product, 1, 1234}}, false, [&] { ++closed; });
  EXPECT_EQ(player->OwenedProducts, std::vector{1234}) << "Nothing holds up what isn't listed.";
  EXPECT_EQ(player->OwedRewards.size(), 3u);
  const auto& rows = Popup()->ViewModel().RewardElementVMList();
  ASSERT_EQ(rows.size(), 3u);
  EXPECT_EQ(rows[0]->Data, (RewardData{Coin, 80}));
  EXPECT_EQ(player->Coin(), 0);
  Collect();
  EXPECT_EQ(player->Coin(), 80);
  EXPECT_TRUE(player->OwedRewards.empty());
  EXPECT_EQ(closed, 1);
}

TEST_F(PayingOut, TicketsWithoutRoomAreNotAnnounced) {
  FetchSettings(engine);
  const int limit = int(GameManager::MaxTicket());
  player->SetTicket(limit - 1);
  for (const std::size_t rows : {2u, 1u}) {
    PayOut(TransactionPlace::DailyBonus, {{Coin, 5}, {Ticket, 3}});
    const auto& shown = Popup()->ViewModel().RewardElementVMList();
    ASSERT_EQ(shown.size(), rows);
    EXPECT_EQ(shown.back()->Data, rows == 2 ? RewardData(Ticket, 1) : RewardData(Coin, 5));
    Collect();
    EXPECT_EQ(player->Ticket(), limit);
  }
  PayOut(TransactionPlace::DailyBonus, {{Ticket, 3}});
  EXPECT_FALSE(Popup());
}

// As an error of the network does with all popups.
TEST_F(PayingOut, ClosingThePopupInAnyWayGives) {
  PayOut(TransactionPlace::IAP, {{Gem, 100}});
  PayOut(TransactionPlace::DailyBonus, {{Gem, 2}});
  Popup();
  screens().CloseAllView<IPopupView>();
  EXPECT_EQ(player->Gem(), 100);
  Popup();
  screens().CloseAllView<IPopupView>();
  EXPECT_EQ(player->Gem(), 102);
}

TEST_F(PayingOut, WhatTheGameEndedBeforeIsOfferedAgainAndGivenOnce) {
  PayOut(TransactionPlace::Vote, {{Coin, 5}});
  PayOut(TransactionPlace::Vote, {{Coin, 10}});
  PayOut(TransactionPlace::Deal, {{Gem, 7}, {CollectionCard, 2, 0}});
  const Ref<VideoRewardView> open = Popup();
  PayOutWhatIsOwed();
  ASSERT_EQ(player->OwedRewards.size(), 2u);
  for (int i = 0; i < 6; ++i) Collect();
  EXPECT_FALSE(Popup());
  EXPECT_EQ(player->Coin(), 15);
  EXPECT_EQ(player->Gem(), 7 + 60) << "Without a collection its cards are worth gems.";
  EXPECT_TRUE(player->OwedRewards.empty());
}

TEST_F(PayingOut, AFilmDoublesWhatIsNotYetThePlayers) {
  VideoRewardViewModel::DailyDRAdCap = 1;
  Service<AdMobService>()->Init();
  ASSERT_TRUE(RunUntil([] { return Service<AdMobService>()->CanShowRewardAd(); }));
  for (const bool closesEarly : {false, true}) {
    player->SetGem(0);
    PayOut(TransactionPlace::ChallengeResult, {{Gem, 75}}, true);
    const Ref<VideoRewardView> popup = Popup();
    ASSERT_TRUE(popup->CPDoubleCollectGroup->IsActive());
    Tap(*popup->CPDoubleCollectBtn);
    ASSERT_TRUE(RunUntil([] { return bool(screens().GetView<RewardedFilmView>()); }));
    if (closesEarly) screens().CloseAllView<IPopupView>();
    for (Ref<RewardedFilmView> film; (film = screens().GetView<RewardedFilmView>());) film->ViewModel().OnViewUpdate();
    EXPECT_TRUE(RunUntil([&] { return !popup && Service<AdMobService>()->CanShowRewardAd(); }));
    EXPECT_EQ(player->Gem(), closesEarly ? 75 : 150);
  }
  VideoRewardViewModel::DailyDRAdCap = 0;
}

TEST(RewardTypes, AreUnderstoodHoweverTheTablesNameThem) {
  const std::pair<const char*, RewardType> cases[] = {
      {"coin", Coin}, {"Gems", Gem}, {"5", CollectionCard}, {"a product card", Product}, {"BookOfTreasureToken", BookOfTreasureToken},
      {"StickerPoints", StickerPoint}, {"sticker", Sticker}, {"", None}, {"fame", None}};
  for (const auto& [name, type] : cases) EXPECT_EQ(RewardManager::GetRewardType(name), type) << name;
}

TEST(RewardMeter, MultipliesByTheBandThatTheHandleIsIn) {
  VideoRewardViewModel model;
  model.VideoRewardMultiplier = {{*Decimal::Parse("1.5"), 40}, {2, 80}, {3, 100}};
  model.AddReward({Coin, 33});
  for (const auto& [handle, coins] : {std::pair(0.f, 49), {40, 49}, {40.5, 66}, {100, 99}}) {
    model.PointAt(handle);
    EXPECT_EQ(model.ExtraAmount(Coin), coins) << handle;
  }
}
