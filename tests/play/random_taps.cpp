#include <gtest/gtest.h>

#include "data/AppDataService.h"
#include "events/collections/CollectionsBuyVouchersView.h"
#include "events/collections/CollectionsCardsReceivedView.h"
#include "events/collections/CollectionsConvertGemView.h"
#include "events/collections/CollectionsGachaView.h"
#include "events/collections/CollectionsInfoView.h"
#include "events/collections/CollectionsPlayView.h"
#include "events/collections/CollectionsView.h"
#include "events/collections/SampleCollections.h"
#include "events/films/EndlessVideoView.h"
#include "events/fund/EventGrowthFundView.h"
#include "events/stash/StylishStashView.h"
#include "events/stickers/SampleStickers.h"
#include "events/stickers/StickerAlbumView.h"
#include "events/stickers/StickerCollectionCompleteView.h"
#include "events/stickers/StickerEventView.h"
#include "events/stickers/StickerExchangeView.h"
#include "events/stickers/StickerGachaView.h"
#include "events/stickers/StickerIndividualView.h"
#include "events/treasure/EndlessTreasureView.h"
#include "events/wheel/DailyWheelView.h"
#include "platform/HouseFilms.h"
#include "platform/HouseStore.h"
#include "platform/Platform.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shop/IAPManager.h"
#include "tests/events/PublishedEvents.h"
#include "tests/play/Child.h"
#include "tests/play/Person.h"
#include "tests/ui/RunningGame.h"
#include "ui/Sample.h"

using namespace Pellida::CollectionsEvent;

namespace {

void Play(Person& ann) {
  Child().Play(30 * Child::TapsInAMinute);
  if (testing::Test::HasFailure()) ann.Remember("at the end");
}

// Ten minutes on a screen. It opens again whenever she has found the way out.
template <class View>
void PlayOn(const std::function<void(View& view, typename View::ModelType& model)>& begin) {
  UIViewController& screens = UIViewController::Instance();
  int visits = 0;
  Child(false).Play(10 * Child::TapsInAMinute, [&] {
    if (screens.GetView<BaseView>()) return false;
    screens.LoadView<View>(begin);
    return ++visits > 0;
  });
  EXPECT_GT(visits, 1) << NameOfType<View>();
  screens.CloseAllView<BaseViewModel>();
}

struct TapsOfACollector : RunningGame {
  NewRegistry registry;

  TapsOfACollector() {
    Service<::UserDataService>() = std::make_shared<::UserDataService>();
    SampleStickers::Fill(), SampleCollections::Fill();
  }

  template <class... Views>
  void PlayOnEach() { (PlayOn<Views>([](Views& view, auto&) { ShowSample(NameOfType<Views>(), view.Owner()); }), ...); }
};

// There are films, and a store where she has $10 a week.
struct TapsAtEvents : PublishedEvents {
  TapsAtEvents() {
    GoTo(DateTime::Of(2027, 1, 10));
    Service<AppDataService>() = std::make_shared<AppDataService>(ContentFile("../databases/app.db"));
    Platform::Instance().AppStore = std::make_shared<HouseStore>(ContentFile("prices.json"), registry.folder / "purchases.json", 10);
    IAPManager::Instance()->Init();
    Platform::Instance().RewardedFilms = std::make_shared<HouseFilms>();
    Service<AdMobService>()->Init();
    player().SetUserLevel(9);
    StartGame();
    player().SetStashGem(200);
  }
  ~TapsAtEvents() override { Platform::Instance().AppStore = store; }

  const std::shared_ptr<AppStore> store = Platform::Instance().AppStore;
};

}  // namespace

TEST(RandomTaps, FromTheFirstLessonsOn) {
  Person ann;
  ann.Tap("Play as a guest");
  Play(ann);
}

// All lessons are learned, and there is money to spend.
TEST(RandomTaps, OnALaterEvening) {
  Person ann;
  ann.PlayFirstStage();
  if (HasFatalFailure()) return;
  UserDataService& player = *Service<UserDataService>().operator->();
  for (const auto& [stat, name] : EnumValues<StatisticsService::FirstStat>::Entries) player.LogFirstStat(std::string(name));
  player.UserData->SetCoin(50000), player.UserData->SetGem(800), player.UserData->SetTicket(30);
  player.UserData->SetCompletedCareer(5), player.UserData->SetSubmittedCareerCount(5), player.UserData->SetLatestCareerId(5);
  player.UserData->SetJoinedFashionChallengeCount(8);
  player.Save(false);
  ann.ComeBack();
  Play(ann);
}

TEST_F(TapsOfACollector, FindTheWayOutOfTheSampleBook) {
  PlayOnEach<StickerEventView, StickerAlbumView, StickerIndividualView, StickerExchangeView, StickerGachaView,
             StickerCollectionCompleteView>();
}

TEST_F(TapsOfACollector, FindTheWayOutOfTheCollections) {
  PlayOnEach<CollectionsView, CollectionsPlayView, CollectionsInfoView, CollectionsBuyVouchersView, CollectionsGachaView,
             CollectionsConvertGemView, CollectionsCardsReceivedView>();
}

TEST_F(TapsAtEvents, FindTheWayOut) {
  PlayOn<EndlessTreasureView>([](auto&, auto& cabinet) { cabinet.Init(openCabinets().front()); });
  PlayOn<EndlessVideoView>({});
  PlayOn<StylishStashView>({});
  PlayOn<EventGrowthFundView>({});
  PlayOn<DailyWheelView>([](auto&, auto& wheel) { wheel.Init(DailyWheelViewModel::Type::Free); });
}
