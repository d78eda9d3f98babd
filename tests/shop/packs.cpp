#include <gmock/gmock.h>

#include "data/db/IAPPack.h"
#include "data/db/IAPPackContent.h"
#include "data/db/Product.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/TimeManager.h"
#include "shop/IAPPackView.h"
#include "tests/NewRegistry.h"
#include "tests/shop/HouseStoreFixture.h"
#include "tests/ui/RunningGame.h"

using testing::ElementsAre;

namespace {

struct DayOfPacks : RemoteConfig {
  std::string areOn = "true";
  void Fetch(std::function<void(Fetched)> onFetched) override { onFetched({{{"enable_iappack", areOn}}, ""}); }
};

// One pack of two layers, for a day.
class Packs : public NewRegistry, public RunningGame {
 protected:
  Packs() {
    Service<UserDataService>() = player;
    Platform::Instance().RemoteConfig = day;
    Service<FirebaseRemoteConfigService>() = std::make_shared<FirebaseRemoteConfigService>();
    Service<FirebaseRemoteConfigService>()->Init([](auto) {});
    Service<IAPPackService>() = packs;
    stall.catalogue->Connection->CreateTable<Tovani::KIV::DB::IAPPack>();
    stall.catalogue->Connection->CreateTable<Tovani::KIV::DB::IAPPackContent>();
    Add(1);
    stall.Open({{"gems_100_0.99", 0.99}, {"all_3.99", 3.99}, {"b_2.99", 2.99}});
    player->UserData->SetUserLevel(2);
  }
  ~Packs() override { Platform::Instance().RemoteConfig = settings; }
  void Add(int id) {
    Tovani::KIV::DB::IAPPack pack;
    pack.IAPPackId = id, pack.Duration = 24, pack.Sku = "all_3.99";
    stall.catalogue->Connection->Insert(pack);
    AddLayer(id, 1, {RewardType::Gem, 10}, "a_0.99");
    AddLayer(id, 2, {RewardType::Gem, 20}, "b_2.99");
  }
  void AddLayer(int pack, int layer, const RewardData& reward, const char* sku) {
    Tovani::KIV::DB::IAPPackContent content;
    content.IAPPackContentId = pack * 10 + layer, content.IAPPackId = pack, content.Layer = layer, content.Sku = sku;
    content.RewardTypeId = int(reward.RewardType), content.RewardAmount = reward.Amount, content.RewardContentId = reward.ContentId;
    stall.catalogue->Connection->Insert(content);
  }
  void Start(int hoursLater = 0) {
    TimeManager::Instance()->AddCurrentTimeTemp(hoursLater);
    packs->Refresh();
    RunUntil([this] { return packs->UserIAPPackObject() != nullptr; });
  }

  const std::shared_ptr<RemoteConfig> settings = Platform::Instance().RemoteConfig;
  const std::shared_ptr<DayOfPacks> day = std::make_shared<DayOfPacks>();
  const std::shared_ptr<UserDataService> player = std::make_shared<UserDataService>();
  const std::shared_ptr<IAPPackService> packs = std::make_shared<IAPPackService>();
  OpenStore stall{folder};
};

}  // namespace

TEST_F(Packs, StayForTheirHours) {
  player->UserData->SetUserLevel(1);
  Start();
  EXPECT_FALSE(packs->CanShow());
  player->UserData->SetUserLevel(2);
  Start(1);
  EXPECT_TRUE(packs->CanShow());
  const DateTime end = packs->UserIAPPackObject()->EndDate;
  Start(23);
  EXPECT_EQ(packs->UserIAPPackObject()->EndDate, end);
  Start(2);
  EXPECT_GT(packs->UserIAPPackObject()->EndDate, end);

  day->areOn = "false";
  Service<FirebaseRemoteConfigService>()->Init([](auto) {});
  Start(23);
  EXPECT_TRUE(packs->CanShow()) << "It came yesterday.";
  TimeManager::Instance()->AddCurrentTimeTemp(2);
  EXPECT_FALSE(packs->CanShow());
  packs->Refresh();
  Run(0.5f);
  EXPECT_FALSE(packs->CanShow());
}

// Whatever the screen shows by then, and though the offer may be another one.
TEST_F(Packs, BringTheLayerThatWasOrdered) {
  Start();
  auto& screen = Open<IAPPackView>([this](auto&, auto& model) { model.Init(packs->UserIAPPackObject()); });
  EXPECT_EQ(screen.BuyAllBtn->Label->Value, "$3.99");
  EXPECT_FALSE(screen.IAPPackTier3->BuyBtn->Owner().ActiveSelf());
  screen.ViewModel().OnBuyBtnClicked(2);
  Run(0.2f);
  OpenStore::Window()->OnBuyBtnClicked();
  Run(2);
  ASSERT_EQ(player->UserData->OwedRewards.size(), 1u);
  EXPECT_EQ(player->UserData->OwedRewards.front().Amount, 20);
  EXPECT_FALSE(packs->CanShow());
  EXPECT_FALSE(screens().GetView<IAPPackView>());
}

// And say so before it is bought.
TEST_F(Packs, BringThePriceOfAPieceThatSheHas) {
  Tovani::KIV::DB::Product coat;
  coat.ProductId = 5, coat.Amount = 45, coat.CurrencyTypeString = "Gem";
  stall.catalogue->Connection->CreateTable<Tovani::KIV::DB::Product>();
  stall.catalogue->Connection->Insert(coat);
  AddLayer(1, 3, {RewardType::Product, 1, 5}, "c_5.99");
  Start();
  for (const RewardData& reward : {RewardData{RewardType::Product, 1, 5}, {RewardType::Gem, 45}}) {
    IAPPackViewModel offer;
    offer.Init(packs->UserIAPPackObject());
    EXPECT_THAT(offer.RewardsOf(3), ElementsAre(reward));
    packs->BuyPack(1, 3);
    EXPECT_EQ(player->UserData->OwenedProducts, std::vector{5});
  }
  EXPECT_EQ(player->UserData->OwedRewards.at(0).Amount, 45);
}
