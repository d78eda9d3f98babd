#include <gtest/gtest.h>

#include <numeric>
#include <random>

#include "base/io/WholeFile.h"
#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "tests/NewRegistry.h"
#include "tests/player/TreeInMemory.h"

namespace {

struct PlayerRecords : testing::Test, NewRegistry {
  Engine engine;
  std::shared_ptr<TreeInMemory> cloud = std::make_shared<TreeInMemory>();
  PlayerRecords() { Service<FirebaseDatabaseService>() = std::make_shared<FirebaseDatabaseService>(cloud); }

  std::shared_ptr<UserDataService> Load() {
    std::shared_ptr<UserData> loaded;
    Service<FirebaseDatabaseService>()->GetUserData("player", [&](NetworkStatus, const auto& player) { loaded = player; });
    return std::make_shared<UserDataService>(loaded);
  }
  static std::string Text(const UserDataService& player) { return player.UserData->ToJson(); }
};

std::vector<int> SomeIds(std::mt19937& random) {
  std::vector<int> ids(random() % 9);
  for (int& id : ids) id = 1 + int(random() % 40);
  return ids;
}

std::shared_ptr<InBoxPoll> SomePoll(std::mt19937& random) {
  return std::make_shared<InBoxPoll>(InBoxPoll{.Choices = std::vector<std::string>(random() % 4, "Hats")});
}

}  // namespace

// Else a game that ends between the two updates would have struck one reward off and not noted the next.
TEST_F(PlayerRecords, AreToldInOneUpdateWhatTakesTheLastPlaceOfAList) {
  const auto player = Load();
  auto& owed = player->UserData->OwedRewards;
  const auto save = [&] { player->UserData->NotifyPropertyFirebaseDirty<&UserData::OwedRewards>(), player->UserData->Save(false); };
  owed = {{.Amount = 1}, {.Amount = 2, .Payment = "first"}}, save();
  engine.Step(0);
  cloud->updates = 0;
  owed.pop_back(), save();
  owed.push_back({.Amount = 3}), save();
  engine.Step(0);
  EXPECT_EQ(cloud->updates, 1);
  EXPECT_EQ(Text(*Load()), Text(*player));
}

// However much it is, and whatever has gone and come back within the frame.
TEST_F(PlayerRecords, AreSavedWholeOrNotAtAll) {
  const auto player = Load();
  engine.Step(0);
  cloud->updates = 0;
  std::vector<int> all(60'000);
  std::iota(all.begin(), all.end(), 1);
  player->AddToOwnedItem(all);
  const auto message = std::make_shared<InBoxObject>(InBoxObject{.Id = "a question"});
  player->UpdateInBoxObject(message);
  message->Poll = std::make_shared<InBoxPoll>(InBoxPoll{.PollId = "pockets"});
  player->UpdateInBoxObject(message);
  engine.Step(0);
  EXPECT_EQ(cloud->updates, 1);
  EXPECT_EQ(Text(*Load()), Text(*player));
}

// Whatever is bought, worn, shortened and removed, a game that ends after any frame finds all of it again.
TEST_F(PlayerRecords, ComeBackAsTheyWereSent) {
  std::mt19937 random(7);
  auto player = Load();
  for (int step = 0; step < 400; ++step) {
    const int id = 1 + int(random() % 6);
    switch (random() % 12) {
      case 0: player->EarnCurrency(CurrencyType::CURRENCY_COIN, id, TransactionPlace::IAP); break;
      case 1: player->SpendCurrency(CurrencyType::CURRENCY_COIN, id, TransactionPlace::ProductPreview); break;
      case 2: player->AddToOwnedItem(SomeIds(random)); break;
      case 3: player->RemoveFromOwnedItem(SomeIds(random)); break;
      case 4: player->ToggleBookmark(id); break;
      case 5: player->UpdateEquippedItems(SomeIds(random)); break;
      case 6: player->UpdateCareerInfo(std::make_shared<CareerInfo>(
          CareerInfo{.CareerId = id, .Score = 2.5f, .WearIdList = SomeIds(random), .Status = CareerStatus::STARTED})); break;
      case 7: player->SetSetting("NOTIFICATION_VOTE_CHALLENGE", id > 3); break;
      case 8: player->UpdateUnlockedCareerHintId(id, step); break;
      case 9: player->UpdateInBoxObject(std::make_shared<InBoxObject>(
          InBoxObject{.Id = ToText(id), .IsRead = step % 2 > 0, .Poll = id > 3 ? SomePoll(random) : nullptr})); break;
      case 10: player->KeepInBoxPolls({}); break;
      case 11:
        player->UserData->UnlockedHintIdDic.erase(Format("Career{0}", id));
        player->UserData->Settings.Remove("NOTIFICATION_VOTE_CHALLENGE");
        player->UserData->SaveList<&UserData::UnlockedHintIdDic>(), player->UserData->SaveList<&UserData::Settings>();
        break;
    }
    if (random() % 4 > 0) continue;
    engine.Step(0);
    const auto again = Load();
    ASSERT_EQ(Text(*again), Text(*player)) << "after " << step;
    if (random() % 3 == 0) player = again;
  }
}

// After a year, all letters with each new one would hold up the game and its server.
TEST_F(PlayerRecords, SendOfAListWhatHasChanged) {
  std::vector<std::shared_ptr<InBoxObject>> letters;
  for (int i = 0; i < 50; ++i) letters.push_back(std::make_shared<InBoxObject>(InBoxObject{.Id = ToText(i)}));
  auto player = Load();
  player->UpdateInBoxObject(letters);
  engine.Step(0);
  player = Load();
  const auto letter = player->UserData->InBoxObjectList.at(7);
  letter->IsRead = true;
  player->UpdateInBoxObject(letter);
  engine.Step(0);
  EXPECT_NE(cloud->last.find("InBoxObjectList/7/IsRead"), std::string::npos);
  EXPECT_EQ(cloud->last.find("InBoxObjectList/8"), std::string::npos);
  EXPECT_EQ(Text(*Load()), Text(*player));
}

// Should the game end within one, the next run can say so. The store's receipts stay out of it.
TEST_F(PlayerRecords, LeaveAWordOfEachSave) {
  const auto player = Load();
  engine.Step(0);
  std::string log;
  const LogHook hook([&](LogType, std::string_view text) { log.append(text); });
  GameManager::DebugMode = true;
  player->UpdateIAPObject(std::make_shared<IAPObject>(
      IAPObject{.Id = 3, .IAPType = IAPType::DEAL, .Receipt = "the receipt", .OlderReceipts = {"the receipt before"}}));
  engine.Step(0);
  GameManager::DebugMode = false;
  EXPECT_NE(log.find("IAPObjectList/0/Id::3"), std::string::npos) << log;
  EXPECT_EQ(log.find("the receipt"), std::string::npos) << log;
  const std::string word = ReadWholeFile(folder / "fb_last_preflight").value_or("");
  EXPECT_TRUE(word.starts_with("FB preflight (end). user=player, in=")) << word;
  EXPECT_NE(word.find(", skipped=0, sampleKeys="), std::string::npos) << word;
  EXPECT_EQ(word.find("the receipt"), std::string::npos);
}

TEST_F(PlayerRecords, ReadWhatFitsAndNothingElse) {
  cloud->Update("player", R"({"": {"Coin": "1500", "Gem": "many", "IsAdsFree": "True", "OwenedProducts": [5, null, "9", "x"], "Nobody": 1,
      "CareerInfoList": [{"CareerId": "3", "Status": "SUBMITED", "WearIdList": ["4"]}, null]}})");
  const auto player = Load();
  EXPECT_EQ(player->UserData->Coin(), 1500);
  EXPECT_EQ(player->UserData->Gem(), 0);
  EXPECT_TRUE(player->UserData->IsAdsFree());
  EXPECT_EQ(player->UserData->OwenedProducts, (std::vector{5, 9}));
  ASSERT_EQ(player->CareerInfoDic.size(), 1u);
  EXPECT_EQ(player->CareerInfoDic[3]->Status, CareerStatus::SUBMITED);
  EXPECT_EQ(player->CareerInfoDic[3]->WearIdList, std::vector{4});
}

// The cloud gives them back as a list.
TEST_F(PlayerRecords, KeepMapsWhoseKeysAreNumbers) {
  cloud->Update("player", R"({"UnlockedHintIdDic/2": ["5"], "UnlockedHintIdDic/4": ["6", "7"]})");
  const auto player = Load();
  EXPECT_EQ(player->UserData->UnlockedHintIdDic, (std::map<std::string, std::vector<int>>{{"2", {5}}, {"4", {6, 7}}}));
}

TEST_F(PlayerRecords, RefuseAnUpdateAsAWhole) {
  cloud->Update("player", R"({"Coin": "5"})");
  for (const char* bad : {R"({"Coin": "6", "a.b": "1"})", R"({"Coin": "6", "Coin/x": "1"})", R"({"Coin": "6", "": {}})",
                          R"({"Coin": "6", "a//b": "1"})", R"([{"Coin": "6"}, {"a.b": "1"}])", R"([{"Coin": "6"}, 7])", "7"})
    EXPECT_FALSE(UpdateCloud(cloud->memory, "player", JsonText(bad).Root())) << bad;
  EXPECT_EQ(ReadCloud(cloud->memory, "player"), R"({"Coin":"5"})");
}

TEST_F(PlayerRecords, GoToTheSupportInPlainLetters) {
  const auto player = Load();
  player->SetDisplayName("Zoë 💄");
  player->CopyToLocal();
  EXPECT_NE(ReadWholeFile(UserDataService::LocalDBPath()).value_or("").find("\"DisplayName\":\"Zo? ??\""), std::string::npos);
  UserDataService::DeleteLocal();
  EXPECT_FALSE(std::filesystem::exists(UserDataService::LocalDBPath()));
}

TEST_F(PlayerRecords, CountFilmsOfOneDay) {
  const auto player = Load();
  Service<UserDataService>() = player;
  EXPECT_TRUE(player->CanShowRentVideo());
  player->SetDailyWatchedRentAdCount(3);
  EXPECT_FALSE(player->CanShowRentVideo());
  UserDataService::SetWatchAdsDate(DateTime::Now().AddDays(-1), "LastWatchRentAdsDate");
  EXPECT_TRUE(player->CanShowRentVideo());
}
