#include <gmock/gmock.h>

#include "contest/ContestResultView.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/Level.h"
#include "shell/TimeManager.h"
#include "shop/DealService.h"
#include "shop/DealThemeObject.h"
#include "startup/HUDView.h"
#include "startup/LevelService.h"
#include "tests/data/CatalogueFixture.h"
#include "tests/ui/RunningGame.h"

using Tovani::KIV::DB::DealTheme;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Two themes of two days each, a screen that would sell them, and a player who has entered a contest.
class Deals : public NewRegistry, public RunningGame {
 protected:
  Deals() {
    Service<AppDataService>() = catalogue;
    Service<UserDataService>() = player;
    Service<LevelService>() = std::make_shared<LevelService>(player);
    catalogue->Connection->CreateTable<DealTheme>();
    catalogue->Connection->CreateTable<Tovani::KIV::DB::Deal>();
    catalogue->Connection->CreateTable<Tovani::KIV::DB::Level>();
    catalogue->Connection->Insert(Tovani::KIV::DB::Level());
    for (const int id : {1, 2}) {
      DealTheme theme;
      theme.DealThemeId = id, theme.Duration = 48;
      catalogue->Connection->Insert(theme);
    }
    player->UserData->SetJoinedFashionChallengeCount(1);
    player->UserData->SetSession(2);
    DealService::Popup = [this](const auto& themes, auto) { shown.push_back(themes.front()->DealThemeId); };
  }
  ~Deals() override { DealService::Popup = nullptr; }

  void Offer(int id) {
    const DateTime now = TimeManager::Instance()->CurrentTime();
    player->UpdateDealThemeObject(std::make_shared<DealThemeObject>(id, now, now.AddHours(1)));
  }
  static std::vector<int> OnOffer() {
    std::vector<int> ids;
    for (const auto& theme : DealService::ActiveDealThemeList()) ids.push_back(theme->DealThemeId);
    return ids;
  }

  const std::shared_ptr<AppDataService> catalogue = std::make_shared<AppDataService>(":memory:");
  const std::shared_ptr<UserDataService> player = std::make_shared<UserDataService>();
  std::vector<int> shown;
};

}  // namespace

TEST_F(Deals, BeginWhenTheyAreShownAndEndWhenTheyAreBought) {
  const auto look = [] { DealService::Show(DealService::GetDealTheme(1)); };
  EXPECT_THAT(OnOffer(), IsEmpty());
  look();
  EXPECT_THAT(OnOffer(), ElementsAre(1));
  TimeManager::Instance()->AddCurrentTimeTemp(48);
  EXPECT_THAT(OnOffer(), IsEmpty());
  look();
  EXPECT_THAT(OnOffer(), ElementsAre(1));
  player->DealThemeObjectDic[1]->IsPurchased = true;
  look();
  EXPECT_THAT(OnOffer(), IsEmpty());
  EXPECT_THAT(shown, ElementsAre(1, 1));
}

// The top bar leads there, with a dot for what is new; the first one also comes by itself after a result.
TEST_F(Deals, AreFoundByThePlayer) {
  const HUDView& hud = Open<HUDView>();
  EXPECT_FALSE(hud.DealBtn->Owner().ActiveSelf());
  Offer(1);
  Offer(2);
  EXPECT_EQ(hud.DealIndicator->Count(), 2);
  engine.Step(0);
  Tap(*hud.DealBtn);
  EXPECT_THAT(shown, ElementsAre(1));
  EXPECT_EQ(hud.DealIndicator->Count(), 1);
  player->UserData->SetCompletedCareer(1);
  for (int result = 0; result < 2; ++result) {
    screens().CloseView(&Open<ContestResultView>().ViewModel());
    Offer(1);
    Run(1);
  }
  EXPECT_THAT(shown, ElementsAre(1, 2));
}
