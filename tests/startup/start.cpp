#include <gtest/gtest.h>

#include "avatar/AssetOzuManager.h"
#include "base/io/WholeFile.h"
#include "base/io/ZipWriter.h"
#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "dressup/KeptOutfit.h"
#include "engine/files/Content.h"
#include "engine/loop/Engine.h"
#include "engine/loop/MainThread.h"
#include "events/wheel/SpinWheelService.h"
#include "platform/Platform.h"
#include "player/FirebaseDatabaseService.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "server/GameServer.h"
#include "server/KeptTables.h"
#include "shell/BuildManager.h"
#include "shell/MainScene.h"
#include "shell/NetworkManager.h"
#include "startup/StartView.h"
#include "tests/FullDisk.h"
#include "tests/NewRegistry.h"
#include "tests/RunUntil.h"
#include "ui/UIViewController.h"

namespace {

// What the makers say from afar.
struct Settings : RemoteConfig {
  Values values{{"required_appdb_version", "1"}, {"minimum_app_version_code", "1.9"}, {"is_maintenance", "0"}};
  void Fetch(std::function<void(Fetched)> onFetched) override {
    MainThread::Post([onFetched, values = values] { onFetched({values}); });
  }
};

// With both ways to run its tasks.
class Start : public testing::TestWithParam<bool> {
 protected:
  Start() {
    std::filesystem::create_directories(content);
    std::filesystem::copy(ContentFile("../downloads/appdb"), content / "appdb", std::filesystem::copy_options::recursive);
    PlayOn(server);
    Platform::Instance().RemoteConfig = settings;
    UIViewController::Clear();
    BuildMainScene();
    StartViewModel::OpenGame = [this] { ++games; };
    choice = engine.InputPhase.Connect([] {  // for each screen before it begins
      if (const auto view = UIViewController::Instance().GetView<StartView>()) view->UseModernAsyncLoader = GetParam();
    });
    Open();
  }
  ~Start() override {
    StartViewModel::OpenGame = nullptr;
    BuildManager::SetInfo({});
    Platform::Instance().RemoteConfig = before;
  }

  static void PlayOn(const GameServer& server) {
    BuildInfo build;
    build.TokenUserName = "ann";
    build.TokenPassword = "secret";
    build.Endpoints.ACP_STORAGE_PATH = server.Url() + "kiv/source/";
    build.Endpoints.ACP_CONTEST_SERVER_PATH = server.Url() + "game/";
    build.Endpoints.TIME_URL = server.Url() + "game/time";
    build.Endpoints.AWS_UPLOAD_CS_FILE_PATH = server.Url() + "game/";
    BuildManager::SetInfo(build);
  }
  void Open() {
    UIViewController::Instance().LoadView<StartView>([](auto&, auto& start) { start.Init("QZ_12345678"); });
  }
  bool RunUntil(const std::function<bool()>& isSo) { return ::RunUntil(engine, isSo, 0.02f); }
  // The title of the popup that says what is wrong; none when the game began.
  std::string Problem() {
    EXPECT_TRUE(RunUntil([&] { return games > 0 || Popup(); }));
    return Popup() ? Popup()->Title->Value : "";
  }
  void Answer() { Popup()->YesBtn->Button->Clicked.Emit(); }
  static Ref<PopupView> Popup() { return UIViewController::Instance().GetView<PopupView>(); }

  const NewRegistry registry;
  const std::filesystem::path content = registry.folder / "content";
  const ServerSettings serverSettings{.Folder = registry.folder / "server", .Content = content, .UserName = "ann", .Password = "secret"};
  GameServer server{serverSettings};
  const std::shared_ptr<RemoteConfig> before = Platform::Instance().RemoteConfig;
  const std::shared_ptr<Settings> settings = std::make_shared<Settings>();
  Engine engine;
  Connection choice;
  int games = 0;
};

INSTANTIATE_TEST_SUITE_P(BothWays, Start, testing::Bool(), [](const auto& info) { return info.param ? "AtOnce" : "AfterTheBar"; });

}  // namespace

// Whatever is missing, the player reads it, tries again, and still is who she was.
TEST_P(Start, GoesOnOnceTheServerIsBack) {
  for (const auto& [missing, title] : {std::pair{"app.db", "Server Down"}, {"time", "Network"}, {"signin", "Network"}}) {
    SCOPED_TRACE(missing);
    games = 0;
    server.Faults().Set(Fault::Refuse, Faults::Always, missing);
    Open();
    ASSERT_EQ(Problem(), title);
    server.Faults().Clear();
    Answer();
    EXPECT_EQ(Problem(), "");
    EXPECT_EQ(Service<UserDataService>()->UserData->UserId(), "QZ_12345678");
  }
}

TEST_P(Start, StopsWhereTheMakersSaySo) {
  settings->values.Set("is_maintenance", "1");
  settings->values.Set("minimum_app_version_code", "2");
  EXPECT_EQ(Problem(), "Server Down");
  settings->values.Set("is_maintenance", "0");
  Answer();
  EXPECT_EQ(Problem(), "Warning");
  Answer();
  EXPECT_TRUE(engine.IsQuitting());
}

// Nothing is left to download, so that her record would be asked for before the server knows the game.
TEST_P(Start, OfAReturningPlayerWaitsForTheToken) {
  ASSERT_EQ(Problem(), "");
  games = 0;
  NetworkManager::Instance()->Token.clear();
  server.Faults().Set(Fault::Fail, 1, "signin");
  Open();
  EXPECT_EQ(Problem(), "");
}

// The machine went off, and its disk has kept only the beginning of the server's database. The newest changes stand in the file beside it.
TEST_P(Start, GoesOnWithHerWhereverTheServersDatabaseIsCutOff) {
  ASSERT_EQ(Problem(), "");
  const auto store = [&](int coins, int notes = 0) {
    for (int i = 0; i < notes; ++i) Player().SetPreference(Format("note {0}", i), std::to_string(coins));
    Player().SetCoin(coins), Player().SendChanges();
    bool isStored = false;
    Service<FirebaseDatabaseService>()->WhenStored(Player().UserId(), [&] { isStored = true; });
    ASSERT_TRUE(RunUntil([&] { return isStored; }));
  };
  const auto database = serverSettings.Database();
  store(500, 500);
  KeepSound(database);  // as each start of a server does
  store(700, 500);
  SQLite::SQLiteConnection(database.string()).Query("pragma wal_checkpoint(truncate)");
  store(900);
  for (int eighth = 1; eighth < 8; ++eighth) {
    SCOPED_TRACE(eighth);
    ServerSettings after = serverSettings;
    after.Folder = registry.folder / Format("server{0}", eighth);
    std::filesystem::copy(serverSettings.Folder, after.Folder, std::filesystem::copy_options::recursive);
    resize_file(after.Database(), file_size(database) * std::uintmax_t(eighth) / 8 + 1000);
    const GameServer repaired(after);
    PlayOn(repaired);
    NetworkManager::Instance()->Token.clear();
    games = 0;
    Open();
    ASSERT_EQ(Problem(), "");
    EXPECT_GE(Player().Coin(), 500);
    store(900);
  }
}

// She may have signed out and in again: then this device has forgotten them.
TEST_P(Start, KnowsWhatIsNewToday) {
  for (int start = 0; start < 2; ++start) {
    games = 0;
    Service<UserPreferenceService>()->DeleteAll();
    Open();
    ASSERT_EQ(Problem(), "");
    EXPECT_FALSE(Service<UserPreferenceService>()->GetList(UserPreferenceTag::NewProducts).empty());
  }
}

// What a machine whose clock was wrong has noted for days that are still ahead.
TEST_P(Start, KeepsNothingFromHerUntilADayThatIsStillAhead) {
  ASSERT_EQ(Problem(), "");
  const DateTime ahead = DateTime::Now().AddDays(400);
  UserData& player = Player();
  player.SetFirstLogInDate(ahead), player.SetLastLogInDate(ahead), player.SetLastCollectDailyLoginDate(ahead);
  player.SetLastCollectDailyBonusDate(ahead), player.SetLastCollectDailySpinWheelDate(ahead), player.SetLastCollectAdsGemDate(ahead);
  Service<UserDataService>()->UpdateCareerInfo(std::make_shared<CareerInfo>(
      CareerInfo{.CareerId = 1, .Status = CareerStatus::SUBMITED, .ResultDate = ahead, .CompleteDate = ahead}));
  for (const auto& [theme, start] : {std::pair{4, ahead}, {5, DateTime::Now()}})
    Service<UserDataService>()->UpdateDealThemeObject(std::make_shared<DealThemeObject>(theme, start, ahead.AddDays(2)));
  Service<UserDataService>()->SetDailyWatchedRentAdCount(3);
  UserDataService::SetWatchAdsDate(ahead, "LastWatchRentAdsDate");
  games = 0;
  Open();
  ASSERT_EQ(Problem(), "");
  const UserData& again = Player();
  const DateTime now = DateTime::Now();
  for (const DateTime date : {again.FirstLogInDate(), again.LastLogInDate(), again.LastCollectDailyLoginDate(), again.LastCollectDailyBonusDate(),
                              again.LastCollectDailySpinWheelDate(), again.LastCollectAdsGemDate(), again.CareerInfoList.at(0)->ResultDate})
    EXPECT_LE(date, now);
  EXPECT_TRUE(Service<UserDataService>()->IsNewDay);
  EXPECT_TRUE(Service<UserDataService>()->CanShowRentVideo());
  for (const auto& deal : again.DealThemeObjectList) EXPECT_EQ(deal->EndDate, DateTime::Min()) << deal->DealThemeId;
}

// Years of contests would make her record longer and longer.
TEST_P(Start, ForgetsWhatSheTriedOnForContestsThatAreOver) {
  ASSERT_EQ(Problem(), "");
  const auto keyOf = [](int contest) { return Format("contest_{0}", contest); };
  for (const int days : {-1, 1}) {
    const int contest = 200 + days;
    Service<UserDataService>()->UpdateContestEntityInfo(std::make_shared<ContestEntityInfo>(ContestEntityInfo{
        .contest_id = contest, .equipment_meta = {{5}}, .PreEnter_equipment_meta = {{5, 6}}, .vote_ends_date = DateTime::Now().AddDays(days)}));
    KeptOutfit::Keep(keyOf(contest), {5, 6});
  }
  for (int start = 0; start < 2; ++start) {
    games = 0;
    Open();
    ASSERT_EQ(Problem(), "");
  }
  for (const int days : {-1, 1}) {
    const auto entry = Service<UserDataService>()->GetContestEntityInfo(200 + days);
    EXPECT_EQ(entry->equipment_meta.EquippedProducts, std::vector{5});
    EXPECT_EQ(entry->PreEnter_equipment_meta.EquippedProducts.empty(), days < 0);
    EXPECT_EQ(KeptOutfit::Of(keyOf(200 + days)).empty(), days < 0);
  }
}

// Nothing tells a player why it takes so long; the support can find out.
TEST_P(Start, ThatHangsCanBeReported) {
  server.Faults().Set(Fault::Stall, 1, "app.db");
  const auto start = UIViewController::Instance().GetView<StartView>();
  ASSERT_TRUE(RunUntil([] { return Service<LocalizationService>().Get() != nullptr; }));
  EXPECT_FALSE(start->UploadBtn->Owner().ActiveSelf());
  for (int second = 0; second < 21; ++second) engine.Step(1);
  ASSERT_TRUE(start->UploadBtn->Owner().ActiveSelf());
  start->UploadBtn->Click();
  const std::string asked = start->TaskIdText->Value;
  EXPECT_TRUE(RunUntil([&] { return start->TaskIdText->Value != asked; }));
  const std::filesystem::directory_iterator archives(registry.folder / "server/support");
  ASSERT_NE(archives, std::filesystem::directory_iterator());
  EXPECT_TRUE(archives->path().filename().string().starts_with("kiv_loading_"));
  server.Faults().Clear();
}

// Its tasks may end long after another start has begun.
TEST_P(Start, OfAClosedScreenLeadsNowhere) {
  server.Faults().Set(Fault::Stall, 1, "app.db");
  ASSERT_TRUE(RunUntil([] { return Service<LocalizationService>().Get() != nullptr; }));  // fetched at the same time
  UIViewController::Instance().CloseAllView<StartView>();
  Open();
  ASSERT_EQ(Problem(), "");
  server.Faults().Clear();
  for (int i = 0; i < 200; ++i) engine.Step(0.02f);
  EXPECT_EQ(games, 1);
}

// The server would say for ever that there is nothing newer than the damaged ones.
TEST_P(Start, DownloadsDamagedFilesAnew) {
  std::filesystem::create_directories(content / "Avatar");
  for (const auto& [size, skin] : {std::pair(20'000, "Avatar/Female_body_new.ozu"), {0, "Avatar/UniversalHead_new.ozu"}}) {
    SCOPED_TRACE(skin);
    WriteZip(content / skin, std::vector<DataToPack>{{"skin.txt", {1, 2, 3}}});
    for (const char* name : {"appdb/1/app.db", "appdb/1/en/language.db", skin})
      WriteWholeFile(registry.folder / name, std::string(std::size_t(size), 'x'));
    games = 0;
    Open();
    EXPECT_EQ(Problem(), "");
    EXPECT_TRUE(Service<AppDataService>());
    EXPECT_EQ(ReadWholeFile(registry.folder / skin), ReadWholeFile(content / skin));
  }
}

TEST_P(Start, AsksOnceForWhatIsDamagedOnTheServerToo) {
  ASSERT_EQ(Problem(), "");
  const std::string name = "Avatar/hat.ozu", damaged(100, 'x');
  std::filesystem::create_directories(content / "Avatar");
  for (const auto& folder : {std::filesystem::path(registry.folder), content}) WriteWholeFile(folder / name, damaged);
  const auto wear = [&] {
    bool isRead = false;
    AssetOzuManager::Instance()->PreloadOzu({name}, [&](bool) { isRead = true; });
    EXPECT_TRUE(RunUntil([&] { return isRead; }));
  };
  wear();
  WriteWholeFile(content / name, "something else");
  wear();
  EXPECT_EQ(ReadWholeFile(registry.folder / name), damaged);
}

TEST_P(Start, TakesNoEmptyFileForTexts) {
  const std::string name = "appdb/1/en/language.db";
  std::filesystem::resize_file(content / name, 0);
  EXPECT_NE(Problem(), "");
  EXPECT_FALSE(exists(std::filesystem::path(registry.folder / name)));
}

// Nothing can be written, by the game or by its server.
TEST_P(Start, OnAFullDiskSaysSo) {
  for (const char* time : {"first", "second"}) {
    SCOPED_TRACE(time);
    games = 0;
    {
      const FullDisk disk;
      Open();
      ASSERT_EQ(Problem(), "No room left");
    }
    for (int problem = 0; problem < 4 && !Problem().empty(); ++problem) Answer();  // others may have waited behind the first
    EXPECT_EQ(Problem(), "");
  }
}

// Each of its files is missing, damaged, or comes when the game runs already.
TEST_P(Start, GoesOnWithoutItsEvents) {
  struct Published : CloudFiles {
    std::string text;
    bool isLate = false;
    std::vector<std::function<void()>> waiting;
    void Download(const std::string&, const std::filesystem::path& file, OnProgress, OnDone done) override {
      const auto answer = [=, text = text] {
        if (!text.empty()) WriteWholeFile(file, text);
        done(text.empty() ? "missing" : "");
      };
      isLate ? waiting.push_back(answer) : MainThread::Post(answer);
    }
  };
  const auto files = std::make_shared<Published>();
  const auto before = std::exchange(Platform::Instance().CloudFiles, files);
  for (const char* setting : {"enable_spin_wheel", "SPIN_WHEEL_VERSION", "gem_stash_version", "growth_fund_version"})
    settings->values.Set(setting, "1");
  for (const char* text : {"", "[{\"Id\":", "[{\"TierLevel\":1}]"}) {
    SCOPED_TRACE(text);
    files->text = text, files->isLate = std::string_view(text).ends_with(']');
    games = 0;
    Open();
    EXPECT_EQ(Problem(), "");
    EXPECT_TRUE(Service<SpinWheelService>()->ContentsOf(1).empty());
  }
  for (const auto& arrive : files->waiting) arrive();
  EXPECT_TRUE(RunUntil([] { return !Service<SpinWheelService>()->ContentsOf(1).empty(); }));
  Platform::Instance().CloudFiles = before;
}

// Else she would wear them on other hips than they were cut for, and the rail would show what she no longer gets.
TEST_P(Start, KeepsNoClothesOfAnotherFigure) {
  const std::filesystem::path coat = registry.folder / "3DPackages/Material/coat.ozu";
  const std::filesystem::path pictureOfCoat = registry.folder / "Images/2x/3DPackages/Asset/1.etc2.pvr";
  const std::filesystem::path photoOfHer = registry.folder / "users/QZ_/career/1.jpg";
  WriteWholeFile(photoOfHer, "hers");
  for (const auto& [figure, keepsClothes] : {std::pair{"", true}, {"first", false}, {"first", true}, {"second", false}}) {
    SCOPED_TRACE(figure);
    for (const auto& file : {coat, pictureOfCoat}) WriteWholeFile(file, "stored");
    if (*figure) WriteWholeFile(content / "Avatar/Figure.txt", figure);
    games = 0;
    Open();
    EXPECT_EQ(Problem(), "");
    for (const auto& file : {coat, pictureOfCoat}) EXPECT_EQ(exists(file), keepsClothes) << file;
    EXPECT_TRUE(exists(photoOfHer));
  }
}

// The game may be closed while the new ones come.
TEST_P(Start, RemembersWhichClothesAreOldUntilTheyAreGone) {
  ASSERT_EQ(Problem(), "");
  const std::string figure = "Avatar/Figure.txt", body = "Avatar/Female_body_new.ozu";
  WriteWholeFile(registry.folder / figure, "first");
  WriteWholeFile(registry.folder / body, "old");
  WriteWholeFile(content / figure, "second");
  server.Faults().Set(Fault::Stall, Faults::Always, body);
  Open();
  ASSERT_TRUE(RunUntil([&] { return ReadWholeFile(registry.folder / figure) == "second"; }));
  EXPECT_EQ(Service<UserPreferenceService>()->GetString(UserPreferenceTag::Figure), "first");
  server.Faults().Clear();
}

// The server may give up in between: better she wears the old clothes for one more evening than that nobody sees her.
TEST_P(Start, KeepsWhatSheHasUntilNewPackagesAreHere) {
  ASSERT_EQ(Problem(), "");
  const std::filesystem::path coat = registry.folder / "3DPackages/Material/coat.ozu";
  const std::string body = "Avatar/Female_body_new.ozu";
  WriteWholeFile(content / "Avatar/Figure.txt", "another");
  WriteZip(content / body, std::vector<DataToPack>{{"new.txt", {1, 2, 3}}});
  WriteZip(registry.folder / body, std::vector<DataToPack>{{"old.txt", {1, 2}}});
  WriteWholeFile(coat, "old");
  for (const bool isAway : {true, false}) {
    SCOPED_TRACE(isAway);
    if (isAway) server.Faults().Set(Fault::Refuse, Faults::Always, body);
    else server.Faults().Clear();
    games = 0;
    Open();
    EXPECT_EQ(Problem(), "");
    EXPECT_EQ(exists(coat), isAway);
    EXPECT_EQ(ReadWholeFile(registry.folder / body) == ReadWholeFile(content / body), !isAway);
  }
}
