#include <gmock/gmock.h>

#include "challenges/BattleInfoPanelView.h"
#include "challenges/CareerInfo.h"
#include "challenges/CareerService.h"
#include "contest/ContestInfoPanelView.h"
#include "contest/ContestLists.h"
#include "contest/ContestView.h"
#include "data/AppDataService.h"
#include "data/db/Career.h"
#include "data/db/Product.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "events/collections/CollectionsView.h"
#include "events/fund/EventGrowthFundView.h"
#include "events/fund/GrowthFundController.h"
#include "events/stickers/StickerEventView.h"
#include "events/stickers/StickerExchangeView.h"
#include "player/UserDataService.h"
#include "shell/TimeManager.h"
#include "shop/IAPView.h"
#include "shop/ProductPreviewView.h"
#include "startup/HUDView.h"
#include "support/GalleryView.h"
#include "tests/play/Child.h"
#include "tests/play/Person.h"

namespace {

auto& Screens() { return UIViewController::Instance(); }
HUDView& Tabs() { return *Screens().GetView<HUDView>(); }

using Pieces = std::vector<std::shared_ptr<Tovani::KIV::DB::Product>>;
Pieces Look() {
  Pieces pieces = Service<AppDataService>()->GetProdcutByCategoryId(1);
  pieces.resize(3);
  return pieces;
}
void Preview(const Pieces& pieces) {
  Screens().LoadView<ProductPreviewView>([&](auto&, auto& preview) { preview.Init(pieces, false, nullptr); });
}

struct Opening {
  const char* Name;
  void (*Open)();
};
const Opening openings[] = {
    {"stages", [] { Tabs().EnterChallengeToggle->SetOn(true); }},
    {"votes", [] { Tabs().EnterChallengeToggle->SetOn(true), Screens().GetView<ContestView>()->VoteToggle->SetOn(true); }},
    {"profile", [] { Tabs().ProfileToggle->SetOn(true); }},
    {"shop", [] { Tabs().ShopToggle->SetOn(true); }},
    {"clients", [] { Tabs().ClientRequestToggle->SetOn(true); }},
    {"treasury", [] { Screens().LoadView<IAPView>(); }},
    {"fund", [] { Screens().LoadView<EventGrowthFundView>(); }},
    {"collections", [] { Screens().LoadView<Pellida::CollectionsEvent::CollectionsView>(); }},
    {"sample book", [] { Screens().LoadView<StickerEventView>(); }},
    {"exchange of samples", [] { Screens().LoadView<StickerExchangeView>(); }},
    {"duel", [] { Screens().LoadView<BattleInfoPanelView>([](auto&, auto& duel) { duel.Init(); }); }},
    {"contest", [] {
       const auto contest = Service<ContestLists>()->Active->front();
       Screens().LoadView<ContestInfoPanelView>([&](auto&, auto& panel) { panel.Init(contest); });
     }},
    {"look", [] { Preview(Look()); }},
    {"piece", [] { Preview({Look().front()}); }}};

void CloseAll() {
  Tabs().ChallengeResultToggle->SetOn(true);
  CloseScreens([](const BaseView& view) { return !dynamic_cast<const IHUDView*>(&view); });
}

// "2d 5h" becomes "d h".
std::string WithoutTime(std::string text) {
  for (std::size_t unit = 0; (unit = text.find_first_of("dhms", unit)) != std::string::npos; ++unit)
    for (; unit > 0 && text[unit - 1] >= '0' && text[unit - 1] <= '9'; --unit) text.erase(unit - 1, 1);
  return text;
}

// All that is written there, and what can be tapped. Minutes go by, and the strip of offers turns by itself.
std::multiset<std::string> Everything() {
  std::multiset<std::string> all;
  const auto note = [&](const Component& widget, const std::string& says) {
    std::string place;
    for (const Object* object = &widget.Owner(); object; object = object->Parent()) place = object->Name() + "/" + place;
    if (place.find("DealBanner") == std::string::npos) all.insert(place + ": " + says);
  };
  const Object& scene = Engine::Instance().Scene();
  for (const auto& text : scene.GetAllInChildren<Text>(false)) note(*text, WithoutTime(text->Value));
  for (const auto& button : scene.GetAllInChildren<Button>(false)) note(*button, button->Interactable ? "can be tapped" : "is off");
  return all;
}

void BecomePoor() {
  UserData& player = Player();
  player.SetCoin(100), player.SetGem(0), player.SetTicket(0), player.SetIsAdsFree(false);
  player.SetEventGrowthFundTier(1), player.SetUserStickerData({});
  for (const auto& piece : Look()) Service<UserDataService>()->RemoveFromOwnedItem({piece->ProductId});
}
void BecomeRich() {
  UserData& player = Player();
  player.SetCoin(90'000), player.SetGem(9'000), player.SetTicket(20), player.SetIsAdsFree(true);
  player.SetUserStickerData({{1, 2, 3, 4, 5}, "[3, 4]", {}, false, 50});
  Service<GrowthFundController>()->UnlockTier(2);
  for (const auto& piece : Look()) Service<UserDataService>()->AddToOwnedItem({piece->ProductId});
  TimeManager::Instance()->AddCurrentTimeTemp(1);
}

}  // namespace

// Whatever becomes hers while she looks at a screen, it says the same as when she opens it again.
TEST(Evening, OfScreensThatStayOpen) {
  Person ann;
  ann.Tap("Play as a guest");
  ASSERT_TRUE(ann.WaitUntil([] { return bool(Screens().GetView<HUDView>()); }));
  for (int id = 1; id <= CareerService::Beginnings; ++id) {
    const auto stage = Service<CareerService>()->GetCareer(id)->CareerInfo();
    stage->Status = CareerStatus::COMPLETED;
    Service<UserDataService>()->UpdateCareerInfo(stage);
  }
  ann.ComeBackMuchLater();
  Child().Leave([&] { return ann.Sees("EnterChallengeToggle"); });  // the gifts of the day
  for (const auto& [name, open] : openings) {
    CloseAll(), BecomePoor(), open();
    ann.Rest(2);
    BecomeRich();
    ann.Rest(2);
    const auto stayed = Everything();
    CloseAll(), open();
    ann.Rest(2);
    EXPECT_THAT(Everything(), testing::ContainerEq(stayed)) << name;
  }
}
