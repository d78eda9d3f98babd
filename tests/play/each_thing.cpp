#include <gmock/gmock.h>

#include "challenges/CareerInfo.h"
#include "challenges/CareerService.h"
#include "data/db/Career.h"
#include "engine/ui/Template.h"
#include "inbox/InBoxObject.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "startup/HUDView.h"
#include "support/GalleryView.h"
#include "tests/play/Child.h"
#include "tests/play/Person.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

namespace {

CareerInfo& FirstStage() { return *Service<CareerService>()->GetCareer(1)->CareerInfo(); }

// With a prize in each. The lobby has a card for the result, too, beside the only stage that is left.
void SendLetters() {
  using enum CareerStatus;
  using enum InBoxObjectType;
  int career = 0;
  for (const CareerStatus status : {SUBMITED, COMPLETED, COMPLETED, COMPLETED, READY})
    Service<CareerService>()->GetCareer(++career)->CareerInfo()->Status = status;
  FirstStage().ResultDate = TimeManager::Instance()->CurrentTime().AddHours(1);
  Player().InBoxObjectList.clear();
  for (const InBoxObject& letter : {InBoxObject{.Id = "Career_1", .InBoxObjectType = CHALLENGE_RESULT, .CareerId = 1},
                                    {.Id = "Letter", .InBoxObjectType = NEWSLETTER, .RewardCoin = 100},
                                    {.Id = "Present", .InBoxObjectType = GIVE_AWAY, .RewardProduct = 9}})
    for (const bool isRead : {false, true}) {  // then it can be thrown away
      const auto& sent = Player().InBoxObjectList.emplace_back(std::make_shared<InBoxObject>(letter));
      sent->Id += isRead ? "_read" : "", sent->IsRead = isRead;
    }
  Player().SaveList<&UserData::InBoxObjectList>();
}

template <MainToggleTag Tab>
void OpenTab() {
  SendLetters();
  Entrance<Tab>::Open();
  FirstStage().ResultDate = TimeManager::Instance()->CurrentTime();  // it comes while she looks at the card
}

void OpenHome() {
  CloseScreens([](auto&) { return true; });
  UIViewController::Instance().LoadView<HUDView>();
}

}  // namespace

// A tap may close the screen that it is on, list something else in place of what was tapped, or begin the game anew.
TEST(EachThing, CanBeTappedOnEachScreen) {
  Person ann;
  const auto isPlaying = [] { return bool(UIViewController::Instance().GetView<HUDView>()); };
  ann.Tap("Play as a guest");
  ASSERT_TRUE(ann.WaitUntil(isPlaying));
  ann.ComeBackMuchLater();
  ASSERT_TRUE(ann.WaitUntil(isPlaying));
  Child child;
  using enum MainToggleTag;
  for (const auto open : {OpenHome, OpenTab<EnterChallengeToggle>, OpenTab<ChallengeResultToggle>, OpenTab<ProfileToggle>,
                          OpenTab<ShopToggle>, OpenTab<ClientRequestToggle>})
    child.TapEach(open);
  EXPECT_THAT(child.Seen(), testing::IsSupersetOf({"ContestResultView", "NewsletterPopupView"}));
  for (const std::string& type : Templates::All())
    if (type != "DebugView")  // at_the_workbench.cpp goes through its commands, with the numbers that they ask for
      for (const std::string& name : SamplesOf(type)) child.TapEach([&] { OpenSample(name); });
}
