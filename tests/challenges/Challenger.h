#pragma once
#include <thread>

#include "challenges/DetailPanelView.h"
#include "contest/AskForSubmitPopupView.h"
#include "dressup/DressupView.h"
#include "engine/files/Content.h"
#include "engine/ui/Screen.h"
#include "shell/MainScene.h"
#include "tests/avatar/Wardrobe.h"
#include "tools/catalogue/Stylist.h"
#include "ui/UIViewController.h"

// The game's own catalogue, and a player with enough money for all that its stylist chooses.
struct Challenger : Wardrobe {
  static constexpr float Frame = 0.25f;
  const Catalogue catalogue{ContentFile("tables").parent_path(), CopyOfDatabases()};
  const Stylist stylist{catalogue};

  Challenger() {
    UIViewController::Clear();
    Screen::SetSize({135, 292});  // photos are as high, and take most of the time
    BuildMainScene();
    Service<AppDataService>() = catalogue.Game;
    for (const char* learned : {"Popup_Tutorial", "TUTORIAL_DONE"}) userData->LogFirstStat(learned);
    for (const auto* hers : {&manager.DefaultItems(), &manager.PresetItems()}) userData->AddToOwnedItem(Ids(*hers));
    player.SetCoin(1'000'000), player.SetGem(100'000), player.SetTicket(100);
    Run(0.1f);
  }
  ~Challenger() override {
    UIViewController::Clear();
    Screen::SetSize(Screen::Reference);
  }

  std::filesystem::path CopyOfDatabases() const {  // to be changed
    std::filesystem::copy(ContentFile("../downloads/appdb/1"), folder / "databases", std::filesystem::copy_options::recursive);
    return folder / "databases";
  }
  template <class View> static Ref<View> Open() { return UIViewController::Instance().GetView<View>(); }
  void Run(float seconds) {
    for (; seconds > 0; seconds -= Frame) engine.Step(Frame);
  }
  bool RunUntil(const std::function<bool()>& isSo) {
    for (int i = 0; i < 5000 && !isSo(); ++i) engine.Step(Frame);
    return isSo();
  }
  template <class View> bool RunUntilOpen() {
    return RunUntil([] { return bool(Open<View>()); });
  }
  bool RunUntilDressed() {  // in the fitting room, with what she came in
    return RunUntil([] { return Open<DressupView>() && Open<DressupView>()->ViewModel().IsDressed(); });
  }

  // What there is to wear for it, bonuses too.
  template <auto ChallengeId, class Requirement>
  void WearPerfectLook(int challenge) {
    const auto look = stylist.Find(WishesOf<ChallengeId>(challenge, catalogue.All<Requirement>()));
    ASSERT_TRUE(look);
    std::vector<int> ids;
    for (const auto* product : look->Products) ids.push_back(product->ProductId);
    manager.WearProduct(Service<AppDataService>()->GetProductsByProductId(ids));
    Open<DressupView>()->ViewModel().UpdateElement();
    Run(0.6f);
  }
  // Reviewed, paid for, photographed.
  void HandOver() {
    Open<DressupView>()->ReviewBtn->Click();
    Run(0.5f);
    const auto panel = Open<DetailPanelView>();
    (panel->ViewModel().ShowBuyItem() ? panel->BuyBtn : panel->SubmitBtn)->Click();
    Run(1);
    Open<DressupView>()->SnapShotBtn->Click();
    Run(0.4f);
    Open<AskForSubmitPopupView>()->YesBtn->Click();
  }
  int Owed(RewardType type) {  // besides what a new level brings
    int sum = 0;
    for (const OwedReward& one : player.OwedRewards) sum += one.Type == type && one.Place != TransactionPlace::LevelUp ? one.Amount : 0;
    return sum;
  }
};
