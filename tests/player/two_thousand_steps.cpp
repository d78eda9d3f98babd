#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <set>

#include "base/Format.h"
#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "inbox/InBoxService.h"
#include "inbox/NewsletterPopupView.h"
#include "inbox/PollPopupView.h"
#include "messages/Cloud.h"
#include "platform/Platform.h"
#include "platform/ServerAccounts.h"
#include "player/FirebaseDatabaseService.h"
#include "player/ServerCloudDatabase.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "player/screens/NewGameView.h"
#include "rewards/Charge.h"
#include "rewards/PayOut.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/MainScene.h"
#include "startup/StartViewModel.h"
#include "tests/NewRegistry.h"
#include "tests/RunUntil.h"
#include "ui/UIViewController.h"

namespace {

constexpr int Letters = 40, Polls = 40, FirstPiece = 900'000, Pieces = 60, LetterCoins = 7, PollGems = 3;

struct SameSettings : RemoteConfig {
  const Values values{{"required_appdb_version", "1"}, {"minimum_app_version_code", "1"}, {"is_maintenance", "0"}};
  void Fetch(std::function<void(Fetched)> onFetched) override {
    MainThread::Post([onFetched, values = values] { onFetched({values}); });
  }
};

// Everything that was ever sent comes with each start.
struct AllLetters : PushMessages {
  void Subscribe(const std::string&, Received received) override {
    const std::map<std::string, std::string> data{{"TYPE", "NEWSLETTER"}, {"TITLE", "News"}, {"COIN", ToText(LetterCoins)}};
    for (int i = 0; i < Letters; ++i) received({Format("letter {0}", i), data});
  }
};

// What the player must find, wherever she looks for it.
struct Dictionary {
  int coins = 0, gems = 0;
  std::set<int> pieces;
  std::set<std::string> closed;  // letters that were thrown away and questions that were answered
  std::set<std::string> opened;  // letters that have paid
  std::string tag;               // what a feature remembers of her
  friend bool operator==(const Dictionary&, const Dictionary&) = default;
  friend void PrintTo(const Dictionary& all, std::ostream* out) {
    *out << all.coins << " coins, " << all.gems << " gems, " << all.pieces.size() << " pieces, " << all.closed.size() << " closed, "
         << all.opened.size() << " opened, " << all.tag;
  }
};

// A player who earns, buys, reads, answers, moves to other machines and loses whatever a device can lose.
class TwoThousandSteps : public testing::Test {
 protected:
  TwoThousandSteps() {
    WriteWholeFile(root / "cloud/polls.json", QuestionsAsked());
    BuildInfo build;
    build.TokenUserName = "ann", build.TokenPassword = "secret";
    build.Endpoints.ACP_STORAGE_PATH = server.Url() + "kiv/source/";
    build.Endpoints.ACP_CONTEST_SERVER_PATH = server.Url() + "game/";
    build.Endpoints.TIME_URL = server.Url() + "game/time";
    build.Endpoints.PJ_API_PATH = server.Url() + "polls/";
    BuildManager::SetInfo(build);
    Platform::Instance().RemoteConfig = std::make_shared<SameSettings>();
    Platform::Instance().PushMessages = std::make_shared<AllLetters>();
    Platform::Instance().Secrets = std::make_shared<Secrets>();
    StartViewModel::OpenGame = [this] { hasBegun = true; };
    GameManager::OpenFirstScreen = [] { UIViewController::Instance().LoadView<NewGameView>(); };
  }
  ~TwoThousandSteps() override {
    End();
    StartViewModel::OpenGame = nullptr, GameManager::OpenFirstScreen = nullptr;
    BuildManager::SetInfo({});
    Platform::Instance().RemoteConfig = before.RemoteConfig, Platform::Instance().PushMessages = before.PushMessages;
  }

  static std::string QuestionsAsked() {
    std::vector<InBoxPoll> polls;
    for (int i = 0; i < Polls; ++i)
      polls.push_back({.Choices = {"Yes", "No"}, .VirtualAmount = PollGems, .VirtualCurrency = "gem", .PollId = ToText(i),
                       .PollToken = ToText(i)});
    return ToJson(polls);
  }

  bool WaitUntil(const std::function<bool()>& isSo) { return RunUntil(*engine, isSo, 0.1f); }
  static UserDataService& Player() { return *Service<UserDataService>().Get(); }
  static const UserData& Record() { return *Player().UserData; }
  std::filesystem::path Folder() const { return root / ("machine" + std::to_string(machine)); }

  // The game as it opens on this machine, up to the home screen. Whoever isn't known there any more signs in.
  void Start() {
    Folders::Instance().PersistentData = Folder();
    store = std::make_unique<KeyValueStore>(Folder() / "store.json");
    Platform::Instance().Accounts = std::make_shared<ServerAccounts>(GameServerLogin{server.Url() + "game/", "ann", "secret"}, *store);
    ServiceManager::Clear();
    hasBegun = false;
    engine = std::make_unique<Engine>();
    BuildMainScene();
    GoOn();
  }
  void GoOn() {
    const auto first = [] { return UIViewController::Instance().GetView<NewGameView>(); };
    ASSERT_TRUE(WaitUntil([&] { return hasBegun || (first() && first()->ViewModel().ShowMainPage()); }));
    if (!hasBegun && isLinked) first()->ViewModel().SignInProvider(CredentialProvider::EmailPassword, "ann@example.com", "her password");
    else if (!hasBegun) first()->ViewModel().SignInAnonymous();
    ASSERT_TRUE(WaitUntil([&] { return hasBegun; }));
    Service<InBoxService>()->Init();
    Service<InBoxService>()->GetInBoxList();
    PayOutWhatIsOwed();
    CloseAll();
    ASSERT_TRUE(WaitUntil([&] { return CountOpen(true) + CountOpen(false) + int(expected.closed.size()) == Letters + Polls; }));
  }
  void End() {  // as when it is killed
    UIViewController::Clear();
    engine.reset();
    ServiceManager::Clear();
  }
  void CloseAll() {
    for (int i = 0; i < 3; ++i) UIViewController::Instance().CloseAllView<IPopupView>(), engine->Step(0.5f);
  }

  static bool IsOpen(const std::shared_ptr<InBoxObject>& message) { return !message->IsDeleted; }
  static int CountOpen(bool polls) {
    const auto counts = [&](const auto& message) { return IsOpen(message) && bool(message->Poll) == polls; };
    return int(std::ranges::count_if(Record().InBoxObjectList, counts));
  }
  static std::shared_ptr<InBoxObject> Pick(const std::function<bool(const InBoxObject&)>& fits) {
    const auto& inbox = Record().InBoxObjectList;
    const auto found = std::ranges::find_if(inbox, [&](const auto& message) { return IsOpen(message) && fits(*message); });
    return found == inbox.end() ? nullptr : *found;
  }

  Dictionary Found() const {
    Dictionary found{.coins = Record().Coin(), .gems = Record().Gem()};
    for (const OwedReward& owed : Record().OwedRewards) (owed.Type == RewardType::Coin ? found.coins : found.gems) += owed.Amount;
    for (const int piece : Record().OwenedProducts)
      if (piece >= FirstPiece && !found.pieces.insert(piece).second) ADD_FAILURE() << "twice: " << piece;
    found.closed.insert(Record().ClosedInBoxIds.begin(), Record().ClosedInBoxIds.end());
    for (const auto& message : Record().InBoxObjectList)
      if (IsOpen(message) && message->IsRewarded) found.opened.insert(message->Id);
    found.tag = Service<UserPreferenceService>()->GetString("career_1_temp_wearing");
    return found;
  }

  // Each changes the game and the dictionary alike.
  void Earn(int coins) {
    PayOut(TransactionPlace::DailyBonus, {{RewardType::Coin, coins}});
    expected.coins += coins;
  }
  void Buy(int piece) {
    const int price = piece % 50;
    if (Record().Coin() < price || expected.pieces.contains(piece)) return;
    ASSERT_TRUE(Charge(TransactionPlace::ChallengeFee, {{RewardType::Coin, price}}));
    PayOut(TransactionPlace::ProductPreview, {{RewardType::Product, 1, piece}});
    expected.coins -= price, expected.pieces.insert(piece);
  }
  void Answer() {
    const auto message = Pick([](const InBoxObject& one) { return bool(one.Poll); });
    if (!message) return;
    PollPopupViewModel poll;
    poll.Init(message);
    poll.OnSelect(0, "Yes");
    poll.OnBtnClicked();
    expected.gems += PollGems, expected.closed.insert(message->Id);
  }
  void Read() {
    const auto message = Pick([](const InBoxObject& one) { return !one.Poll && !one.IsRewarded; });
    if (!message) return;
    NewsletterPopupViewModel letter;
    letter.Init(message);
    letter.OnBtnClicked();
    expected.coins += LetterCoins, expected.opened.insert(message->Id);
  }
  void ThrowAway() {
    const auto message = Pick([](const InBoxObject& one) { return one.IsRewarded; });
    if (!message) return;
    Player().RemoveInBoxObject(*message);
    expected.opened.erase(message->Id), expected.closed.insert(message->Id);
  }
  void Remember(int step) {
    Service<UserPreferenceService>()->SetList("career_1_temp_wearing", {step});
    expected.tag = Format("[{0}]", step);
  }

  void Link() {
    bool isDone = false;
    const auto linked = [&](auto, const auto& user, const auto&) { isDone = bool(user); };
    Service<FirebaseAuthService>()->CreateAccountAsync(CredentialProvider::EmailPassword, linked, "ann@example.com", "her password");
    ASSERT_TRUE(WaitUntil([&] { return isDone; }));
    isLinked = true;
  }
  void WaitForServer() {
    server.Faults().Clear();
    ASSERT_TRUE(WaitUntil([&] { return ReadWholeFile(Folder() / "cloud.waiting").value_or("").empty(); }));
  }

  // What ends a run of the game, and begins the next one.
  void Restart() { hasBegun = false, GameManager::Instance()->Restart(), GoOn(); }
  void Kill() { End(), Start(); }
  void KillAmidAFrame() {
    const Dictionary soFar = expected;
    Earn(1000), Buy(FirstPiece + Pieces), Answer();
    expected = soFar;
    Kill();
  }
  void SignOut() {
    bool isOut = false;
    Service<FirebaseAuthService>()->SignOut([&](bool done) { isOut = done; });
    ASSERT_TRUE(isOut);
    Restart();
  }
  void ForgetDevice() {
    WaitForServer();
    End();
    std::filesystem::remove_all(Folder());
    Start();
  }
  // The game on the machine before stays open, and wants to save once more.
  void MoveOn() {
    WaitForServer();
    const auto left = Service<FirebaseDatabaseService>().Get();
    const std::string id = Record().UserId();
    End();
    machine = (machine + 1) % 3;
    Start();
    WaitForServer();
    int overtaken = 0;
    const auto restart = std::exchange(ServerCloudDatabase::OnOvertaken, [&] { ++overtaken; });
    left->SaveUserDataPath(id, {{{"Coin", "5"}}});
    EXPECT_TRUE(WaitUntil([&] { return overtaken > 0; }));
    ServerCloudDatabase::OnOvertaken = restart;
  }

  void Step(int step) {
    const int number = int(random() % 1000);
    switch (random() % 8) {
      case 0: return Earn(1 + number % 40);
      case 1: case 2: return Buy(FirstPiece + number % Pieces);
      case 3: return number < 300 ? Answer() : void();
      case 4: return number < 300 ? Read() : void();
      case 5: return number < 200 ? ThrowAway() : void();
      case 6: return Remember(step);
      case 7: return server.Faults().Set(Fault(1 + number % 5), 1 + number % 3,
                                         number < 700 ? std::string(CloudUpdateRequest::Action) : "poll");
    }
  }
  void BeginAnew() {
    using Test = TwoThousandSteps;
    static constexpr void (Test::*Ways[])() = {&Test::Restart, &Test::Kill,         &Test::KillAmidAFrame,
                                               &Test::SignOut, &Test::ForgetDevice, &Test::MoveOn};
    server.Faults().Clear();
    (this->*Ways[random() % std::size(Ways)])();
  }

  const TemporaryFolder root;
  GameServer server{{.Folder = root / "server", .Content = ContentFile("../downloads"), .Cloud = root / "cloud", .UserName = "ann",
                     .Password = "secret"}};
  const Platform before = Platform::Instance();
  std::unique_ptr<KeyValueStore> store;
  std::unique_ptr<Engine> engine;
  std::minstd_rand random{7};
  Dictionary expected;
  int machine = 0;
  bool hasBegun = false, isLinked = false;
};

}  // namespace

TEST_F(TwoThousandSteps, LeaveHerWithAllThatIsHers) {
  ASSERT_NO_FATAL_FAILURE(Start());
  Link();
  expected = Found();
  for (int step = 0, starts = 0; step < 2000 && !HasFatalFailure(); ++step) {
    Step(step);
    if (random() % 3 == 0) CloseAll();
    else engine->Step(0.02f);
    if (random() % 40 > 0) continue;
    ASSERT_NO_FATAL_FAILURE(BeginAnew());
    ASSERT_EQ(Found(), expected) << "after step " << step << ", at start " << ++starts;
  }
}
