#include "events/treasure/EndlessTreasureView.h"

#include "base/Needed.h"
#include "contest/ContestView.h"
#include "events/BuyFromEvent.h"
#include "events/ladder/LadderMessages.h"
#include "events/ladder/SampleLadder.h"
#include "events/treasure/EndlessTreasureService.h"
#include "shell/SoundManager.h"
#include "shell/SoundTag.h"
#include "shop/IAPManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

using Pellida::EndlessTreasureEvent::EndlessTreasureService;

static const Registered<EndlessTreasureElementView> registeredElement;
static const Registered<EndlessTreasureView> registered;
static const Sample<EndlessTreasureView> sample([](auto& view) {
  const auto cabinet = SampleLadder<TreasureLadder>(
      "The Seamstress's Drawers", "One drawer at a time. She knows exactly what is in each of them.", {.Sku = "treasure_drawerc_0.99"});
  cabinet->BGPath = "Images/2x/EndlessTreasure/1.etc2.pvr";
  view.ViewModel().Init(cabinet);
});

namespace {

// Once on each new day it opens by itself.
void Advertise(ContestView& lobby, const std::shared_ptr<TreasureLadder>& treasure) {
  if (!treasure->IsOffered()) return;
  const auto open = [treasure] {
    UIViewController::Instance().LoadView<EndlessTreasureView>([treasure](auto&, auto& cabinet) { cabinet.Init(treasure); });
  };
  const std::string uid = Format("ET_{0}", treasure->Id);
  lobby.AddDynamicButton(uid, treasure->IconPath, open, treasure->TimeLeft()).ShowBadgeWhile([treasure] { return treasure->HasNews(); });
  LobbyButtons::ShowOnceADay(lobby, uid, open);
}

}  // namespace

static const LobbyButtons buttons([](ContestView& lobby) {
  const auto service = Service<EndlessTreasureService>().Get();
  if (!service) return;
  lobby.Follow<&EndlessTreasureService::EndlessTreasureTobeNotified>(*service, [&lobby](const auto& treasures) {
    for (const auto& treasure : treasures) Advertise(lobby, treasure);
  });
});

LadderElementView::Face EndlessTreasureElementView::ClosedFace() const { return {"money", IAPManager::PriceOf(First().Sku)}; }

// The store's prices arrive while the cabinet is already open.
void EndlessTreasureView::FinishInit() {
  LadderView::FinishInit();
  std::vector<std::string> skus;
  for (const LadderContent& content : Needed(ViewModel().Ladder).ContentList)
    if (!content.IsFree()) skus.push_back(content.Sku);
  if (!skus.empty()) IAPManager::Instance()->FetchAdditionProduct(skus, Weakly(this, [this](const auto&) { UpdateElements(); }));
}

void EndlessTreasureView::Open(const LadderContent& level, std::function<void()> onOpened) {
  BuyFromEvent(ViewModel(), EndlessTreasureService::OrderOf(*ViewModel().Ladder, level), [onOpened = std::move(onOpened)] {
    SoundManager::Instance()->Play(SoundTag::LevelUp, true);
    onOpened();
    UIViewController::Instance().LoadView<EndlessTreasurePurchaseDoneView>();
  });
}
