#include <gmock/gmock.h>

#include "data/AppDataService.h"
#include "dressup/DressupView.h"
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
#include "shop/IAPManager.h"
#include "tests/events/PublishedEvents.h"
#include "tests/play/Child.h"
#include "tests/play/Stylist.h"
#include "tests/ui/RunningGame.h"
#include "ui/Sample.h"
#include "ui/widgets/DynamicButton.h"

using namespace Pellida::CollectionsEvent;

namespace {

// Until nothing lies over the tabs. Somebody who reads helps her with a lesson that lets nobody out.
void GoHome(Person& ann, Child& child) {
  const auto isHeld = [&] {
    const auto room = UIViewController::Instance().GetView<DressupView>();
    return room && !room->HasBackButton() && (ann.Sees("ReviewBtn") || ann.Sees("SnapShotBtn"));
  };
  const auto isHome = [&] { return ann.Sees("EnterChallengeToggle") && !UIViewController::Instance().GetView<IStage>(); };
  for (child.Leave([&] { return isHeld() || isHome(); }); isHeld() && !testing::Test::HasFailure();) {
    DressAndSubmit(ann);
    child.Leave([&] { return isHeld() || isHome(); });
  }
  if (testing::Test::HasFailure()) ann.Remember("at the end");
}

// The lobby's round buttons, some of which are out of sight.
std::vector<Ref<DynamicButton>> Events() { return Engine::Instance().Scene().GetAllInChildren<DynamicButton>(false); }

void Enter(Person& ann, const std::string& event) {
  ann.Tap("EnterChallengeToggle");
  for (const auto& button : Events())
    if (button->UID == event) return button->Btn->Click();
}

// Ten minutes on a screen. It opens again whenever she has found the way out, and at the end she finds it without any detour.
template <class View>
void PlayOn(const std::function<void(View& view, typename View::ModelType& model)>& begin) {
  UIViewController& screens = UIViewController::Instance();
  const auto isOut = [&] { return !screens.GetView<BaseView>(); };
  int visits = 0;
  Child child;
  child.Play(10 * Child::TapsInAMinute, [&] {
    if (!isOut()) return false;
    screens.LoadView<View>(begin);
    return ++visits > 0;
  });
  EXPECT_GT(visits, 1) << NameOfType<View>();
  child.Leave(isOut);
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
  Child child;
  for (int walk = 0; walk < 6; ++walk) child.Play(5 * Child::TapsInAMinute), GoHome(ann, child);
}

TEST(RandomTaps, OnALaterEvening) {
  Person ann;
  ann.PlayFirstStage();
  ann.ComeBackMuchLater();
  Child child;
  const auto walk = [&] { child.Play(3 * Child::TapsInAMinute / 2), GoHome(ann, child); };
  walk();
  for (const char* door : {"AddBtn", "DealBtn", "SettingBtn", "ChallengeResultToggle", "ProfileToggle", "ShopToggle",
                           "ClientRequestToggle"})
    ann.Tap(door), walk();
  ann.Tap("EnterChallengeToggle");
  std::vector<std::string> events;
  for (const auto& button : Events()) events.push_back(button->UID);
  for (const std::string& event : events) Enter(ann, event), walk();
  ann.Tap("EnterChallengeToggle");
  ann.Tap("Dress her");
  ann.Tap("StyleLookBtn");
  walk();
  EXPECT_THAT(child.Seen(), testing::IsSupersetOf({"IAPView", "DealInfoPopupView", "SettingView", "HomeView", "ProfileView",
                                                   "ProductStoreView", "RequestView", "DressupView", "CollectionsView", "StickerEventView",
                                                   "DailyWheelView", "EventGrowthFundView", "StylishStashView", "EndlessVideoView"}));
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
