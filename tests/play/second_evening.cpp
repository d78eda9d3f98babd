#include <gtest/gtest.h>

#include "player/UserDataService.h"
#include "player/screens/ProfileView.h"
#include "shell/ServiceManager.h"
#include "tests/play/Stylist.h"
#include "ui/UIViewController.h"

static void Vote(Person& ann) {
  ann.Tap("Vote");
  ReadAll(ann);
  ann.Tap("VoteBtn");
  for (int vote = 0; vote < 5; ++vote) {
    ann.Tap("VoteLookView");
    ann.WaitFor("ResultContainer");
    ann.Rest(3.5f);
  }
  ann.WaitFor("You have received");
}

// The first five stages of the career lead to the contests. One of them is entered and won, and another is voted on.
TEST(Evening, Second) {
  Person ann;
  ann.PlayFirstStage();
  for (int stage = 2; stage <= 5; ++stage) {
    ann.Tap("Dress her");
    ann.Tap("StyleLookBtn");
    DressAndSubmit(ann);
    ReadAll(ann);
  }
  ann.Tap("Dress her");
  ann.Tap("StyleLookBtn");
  DressAndSubmit(ann);
  ann.WaitFor("Collect");  // once the server has the look
  ReadAll(ann);
  const auto& entries = Service<UserDataService>()->UserData->ContestEntityInfoList;
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries[0]->submitted_count, 1);

  Vote(ann);
  ReadAll(ann);
  ann.Tap("Profile");
  for (const std::string& result : {std::string("First Fitting"), entries[0]->contest_name}) {
    ann.Tap(result);
    ann.WaitFor("You have received");
    ann.Tap("Collect");
    ann.Rest(2);
    ann.TapIfThere("Continue");  // with a new piece for her wardrobe
    ann.Tap("BackBtn");
    ReadAll(ann);
  }
  EXPECT_EQ(entries[0]->rank, "3");
  EXPECT_TRUE(entries[0]->rewarded);
  ASSERT_TRUE(ann.WaitUntil([] { return UIViewController::Instance().GetView<ProfileView>() != nullptr; }));
  EXPECT_TRUE(UIViewController::Instance().GetView<ProfileView>()->PlayerIcon->Texture) << "of her first photo";
  UIViewController::Instance().GetView<ProfileView>()->ProfileToggle->SetOn(true);
  ann.WaitFor("Average score");  // of the results that were opened just now
  ann.Rest(1);

  ann.Tap("Challenges");
  for (int i = 0; i < 4 && !ann.Sees("Career"); ++i)  // drawers and parcels show themselves once a day
    ann.TapIfThere("BackBtn"), ann.Rest(1);
  ann.Tap("Career");
  ann.WaitFor("Gallery Opening");  // the last stage that is open
}
