#include <gmock/gmock.h>

#include "contest/ContestImagePpopupView.h"
#include "contest/ContestScore.h"
#include "player/UserDataService.h"
#include "player/screens/AskForSubmitProfileIconView.h"
#include "player/screens/ProfileView.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/NetworkManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"
#include "ui/PopupView.h"

namespace {

using testing::ElementsAre;

// A player with a server that answers.
class Profile : public RunningGame {
 protected:
  Profile() {
    BuildInfo build;
    build.TokenUserName = "ann", build.TokenPassword = "secret";
    build.Endpoints.ACP_CONTEST_SERVER_PATH = server.Url() + "game/";
    build.Endpoints.USER_CONTENT_PATH = server.Url();
    BuildManager::SetInfo(build);
    Service<UserDataService>() = std::make_shared<UserDataService>(player);
    bool isSignedIn = false;
    NetworkManager::Instance()->GetToken([&](auto, const auto&) { isSignedIn = true; });
    EXPECT_TRUE(RunUntil([&] { return isSignedIn; }));
  }
  ~Profile() override { BuildManager::SetInfo({}); }

  const NewRegistry registry;
  GameServer server{{.Folder = registry.folder / "server", .UserName = "ann", .Password = "secret"}};
  const std::shared_ptr<UserData> player = std::make_shared<UserData>("abcdef");
};

std::shared_ptr<ContestEntityInfo> Entry(std::string type, std::string rank, int day) {
  return std::make_shared<ContestEntityInfo>(
      ContestEntityInfo{.contest_name = type + rank, .record_id = 1, .image_path = "a/b.jpg", .rank = rank, .total_user_count = 150,
                        .CompleteDate = DateTime::Of(2026, 3, day), .ContestType = type});
}

}  // namespace

TEST_F(Profile, ANameIsSentWithoutBlanksAndKeptOnceTheServerHasIt) {
  ProfileViewModel profile;
  profile.Rename("  ");
  EXPECT_FALSE(profile.IsLoading());
  profile.Rename(" Ann O' Hara ");
  EXPECT_TRUE(RunUntil([&] { return !profile.IsLoading(); }));
  EXPECT_EQ(player->DisplayName(), "AnnO'Hara");
  std::make_unique<ProfileViewModel>()->Rename("Closed");
  EXPECT_TRUE(RunUntil([&] { return player->DisplayName() == "Closed"; }));
  auto& view = Open<ProfileView>();
  view.EditNameInputField->SetValue("refused");
  view.ProfileToggle->SetOn(!view.ProfileToggle->IsOn());
  EXPECT_EQ(view.EditNameInputField->Value(), "Closed");
}

TEST_F(Profile, APictureIsOnTheDeviceBeforeTheRecordNamesIt) {
  std::optional<bool> success;
  player->Bind<&UserData::Icon>(Service<UserDataService>().Get().get(),
                                [](const std::string& icon) { EXPECT_TRUE(ResourcesManager::Exists(icon)); });
  Service<UserDataService>()->ActionSubmitProfilePicture(*Texture::Create(8, 8), [&](bool done) { success = done; });
  ASSERT_TRUE(RunUntil([&] { return success.has_value(); }));
  EXPECT_TRUE(*success);
  EXPECT_EQ(player->Icon(), server.Url() + "kiv/abc/abcdef/profile_picture/user_icon.jpg");
  EXPECT_EQ("http://" + UserDataService::UserProfileImagePath("abcdef"), player->Icon()) << "the local copy";
  EXPECT_EQ(UserDataService::UserProfileImagePath("xyz"), server.Url() + "kiv/xyz/xyz/profile_picture/user_icon.jpg");
}

TEST_F(Profile, ShowsTheLooksOfAFilterFromTheNewestOn) {
  player->CareerInfoList = {nullptr};
  for (const auto status : {CareerStatus::STARTED, CareerStatus::COMPLETED})
    player->CareerInfoList.push_back(std::make_shared<CareerInfo>(CareerInfo{
        .CareerId = int(status), .Score = 72.5f, .Status = status, .CompleteDate = DateTime::Of(2026, 3, 5), .ImagePath = "a/b.jpg"}));
  player->ContestEntityInfoList = {Entry("Fashion", "3", 5), Entry("Makeup", "11", 9), Entry("Daily", "0", 7)};
  player->ContestEntityInfoList.push_back(std::make_shared<ContestEntityInfo>());

  ProfileViewModel profile;
  const auto shown = [&](ProfileResultTag tag) {
    profile.ShowResults(tag);
    std::vector<std::string> looks;
    for (const auto& look : profile.ProfileResultVMList()) looks.push_back(look->CareerInfo ? look->Rank() : look->Name());
    return looks;
  };
  EXPECT_THAT(shown(ProfileResultTag::ALL), ElementsAre("Makeup11", "Daily0", "Score 72%", "Fashion3"));
  EXPECT_THAT(shown(ProfileResultTag::Fashion), ElementsAre("Daily0", "Score 72%", "Fashion3"));
  EXPECT_THAT(shown(ProfileResultTag::Makeup), ElementsAre("Makeup11"));
  EXPECT_THAT(shown(ProfileResultTag::Top10), ElementsAre("Fashion3"));
  EXPECT_EQ(profile.NoEntriesText(), "");
}

TEST_F(Profile, EachStatisticNamesItsIcon) {
  for (const auto& line : ProfileInfoElementViewModel::StatisticsOf(*player))
    EXPECT_TRUE(Templates::FindSprite(line->IconName)) << line->Title;
}

TEST_F(Profile, OpensALookByItsPhoto) {
  auto& cell = *Templates::Find("ProfileResultElementView")->CopyTo(screens().GetLayer(UILayer::Top)).Get<ProfileResultElementView>();
  ProfileResultElementViewModel look(Entry("Fashion", "3", 5));
  cell.SetItemData(&look, 0);
  Run(0.1f);
  Tap(*cell.Picture);
  Run(0.1f);
  EXPECT_TRUE(screens().GetView<ContestImagePpopupView>());
  screens().CloseAllView<ContestImagePpopupView>();
  cell.Owner().Destroy();
}

TEST_F(Profile, WithoutAnAnswerThePictureIsSentSixTimes) {
  server.Faults().Set(Fault::Stall, Faults::Always, "actionSubmitProfilePicture");
  auto& ask = Open<AskForSubmitProfileIconView>([](auto&, auto& model) { model.Init(Texture::Create(8, 8)); }).ViewModel();
  ask.OnYesBtnClicked();
  int sends = 1;
  for (int seconds = 0; seconds < 1000 && ask.IsLoading(); ++seconds) {
    const int waited = ask.LoadingTimeTick();
    ask.OnViewUpdate();
    if (ask.IsLoading() && ask.LoadingTimeTick() < waited) ++sends;
  }
  EXPECT_EQ(sends, 6);
  server.Faults().Clear();
}

TEST(ContestScore, FallsWithTheRank) {
  struct Case { int rank, users, base, score; };
  for (const auto& [rank, users, base, score] : {Case{1, 0, 50, 100}, {3, 0, 50, 50}, {5, 5, 50, 97}, {3, 2000, 60, 99}, {10, 101, 50, 99},
                                                 {100, 101, 50, 96}, {90, 1000, 50, 98}, {100, 100, 50, 97},
                                                 {2'000'000'000, 2'000'000'001, 0, 50}})
    EXPECT_EQ(GetContestScore(rank, users, base), score) << rank << " of " << users;
}
