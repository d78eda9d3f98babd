#include "base/io/WholeFile.h"
#include "data/AppDataService.h"
#include "data/LocalizationService.h"
#include "data/db/GeneralConfig.h"
#include "data/localization/Career.h"
#include "data/sqlite/ISQLiteConnection.h"
#include "engine/files/Content.h"
#include "inbox/InBoxService.h"
#include "inbox/InBoxText.h"
#include "platform/Platform.h"
#include "platform/ServerAccounts.h"
#include "player/UserDataService.h"
#include "player/signin/FirebaseAuthService.h"
#include "server/GameServer.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/MobileNotificationService.h"
#include "shell/ProjectPath.h"
#include "shell/SoundManager.h"
#include "support/CustomerService.h"
#include "support/SettingView.h"
#include "support/SupportLetterView.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"
#include "ui/PopupView.h"

namespace {

struct Planned : Notifications {
  void Schedule(std::string title, std::string, DateTime) override { titles.push_back(std::move(title)); }
  void CancelPending() override { titles.clear(); }
  void DismissShown() override {}
  std::vector<std::string> titles;
};

// A guest in her settings, and the game's own server.
class Settings : public RunningGame {
 protected:
  Settings() {
    Platform::Instance().Secrets = std::make_shared<Secrets>();  // not the keyring of whoever runs the tests
    Platform::Instance().Accounts = std::make_shared<ServerAccounts>(GameServerLogin{server.Url() + "game/", "ann", "secret"}, store);
    BuildInfo build;
    build.DisplayName = "Demo", build.ApplicationName = "demo", build.EmailInfo.FallbackAddress = "help@demo.example";
    build.Endpoints.AWS_UPLOAD_CS_FILE_PATH = server.Url() + "game/";
    BuildManager::SetInfo(build);
    ServiceManager::Clear();
    Service<UserDataService>() = std::make_shared<UserDataService>();
    const auto catalogue = std::make_shared<AppDataService>(":memory:");
    catalogue->Connection->CreateTable<Tovani::KIV::DB::GeneralConfig>();
    Service<AppDataService>() = catalogue;
    GameManager::OpenFirstScreen = [this] { ++starts; };
    bool isIn = false;
    Service<FirebaseAuthService>()->SignInAnonymouslyAsync([&](auto, const auto&) { isIn = true; });
    EXPECT_TRUE(RunUntil([&] { return isIn; }));
  }
  ~Settings() override { GameManager::OpenFirstScreen = nullptr; }

  static std::string Titles(const SettingRows::Items& rows) {
    std::string titles;
    for (const auto& row : rows) titles += row->Title + " ";
    return titles;
  }
  static void TapRow(const SettingRows::Items& rows, std::string_view title) {
    for (const auto& row : SettingRows::Items(rows))
      if (row->Title == title) return row->OnBtnClicked();
    FAIL() << title;
  }
  // What the popup says that comes now. One of its buttons closes it.
  std::string Answer(bool yes = true) {
    EXPECT_TRUE(RunUntil([] { return bool(screens().GetView<PopupView>()); }));
    const auto popup = screens().GetView<PopupView>();
    const std::string title = popup->ViewModel().Title;
    engine.Step(0);
    (yes ? popup->YesBtn : popup->NoBtn)->Button->Clicked.Emit();
    Run(1);
    return title;
  }

  const NewRegistry registry;
  GameServer server{{.Folder = registry.folder / "server", .UserName = "ann", .Password = "secret"}};
  KeyValueStore store{registry.folder / "store.json"};
  int starts = 0;
};

struct Treasury : UIView<BaseViewModel>, IStage {};
const Registered<Treasury> registered;

}  // namespace

// The words are the tags here, since no language is open.
TEST_F(Settings, SwitchesWorkAtOnce) {
  auto& model = Open<SettingView>().ViewModel();
  EXPECT_EQ(Titles(model.SettingElementVMList()), "Sound Language Notification EmailUs FAQ MoreSetting CreateAccount ");
  SoundManager::Instance()->CanPlaySound = true;
  for (const bool isOn : {false, true}) {
    TapRow(model.SettingElementVMList(), "Sound");
    EXPECT_EQ(SoundManager::Instance()->CanPlaySound, isOn);
    EXPECT_EQ(Service<UserDataService>()->GetSetting("SOUND_EFFECT"), isOn);
    EXPECT_EQ(Service<UserPreferenceService>()->GetBool("SoundEnabled"), isOn);
  }
  const auto planned = std::make_shared<Planned>();
  Platform::Instance().Notifications = planned;
  Service<MobileNotificationService>()->Reminders = [] {
    return std::vector{ContestReminder{ContestReminder::Kind::Voting, "Sunday", TimeManager::Instance()->CurrentTime().AddDays(1)}};
  };
  TapRow(model.SettingElementVMList(), "Notification");
  for (const std::size_t reminders : {1, 0}) {
    TapRow(model.SettingElementVMList(), "NotificationVotingSetting");
    EXPECT_EQ(planned->titles.size(), reminders) << "What was planned before doesn't come any more.";
  }
  model.OnBackBtnClicked();
  EXPECT_EQ(model.Title(), "Settings");
  model.OnBackBtnClicked();
  Run(1);
  EXPECT_FALSE(screens().GetView<SettingView>());
}

// Each has the other's button above it.
TEST_F(Settings, GiveWayToTheTreasuryBelowThem) {
  for (const bool isSecondTime : {false, true}) {
    IStage::Show<Treasury>();
    Run(1);
    EXPECT_TRUE(screens().GetView<Treasury>() && !screens().GetView<SettingView>()) << isSecondTime;
    Entrance<MainButton::Setting>::Open();
    Run(1);
    EXPECT_TRUE(screens().GetView<Treasury>() && screens().GetView<SettingView>());
  }
}

TEST_F(Settings, AGuestGetsAnAccountInTwoStepsAndLeavesIt) {
  auto& view = Open<SettingView>();
  auto& model = view.ViewModel();
  view.Email->SetValue("ann@example.com");
  TapRow(model.SettingElementVMList(), "CreateAccount");
  view.BtnGoEmail->Clicked.Emit();
  EXPECT_TRUE(view.Email->Owner().IsActive() && !view.PasswordRow->IsActive());
  view.Email->Focus();
  engine.Input().KeyDown(Key::Enter);
  engine.Input().KeyUp(Key::Enter);
  ASSERT_TRUE(RunUntil([&] { return model.HasEmailChecked(); }));
  for (const auto& [password, answer] : {std::pair("short", "SignInFailed"), {"long enough", "SignInSuccess"}}) {
    EXPECT_TRUE(!view.Email->Owner().IsActive() && view.PasswordRow->IsActive());
    view.Password->SetValue(password);
    view.BtnCreateEmail->Clicked.Emit();
    EXPECT_EQ(Answer(), answer);
  }
  EXPECT_FALSE(model.OnShowLoginMenu());
  EXPECT_EQ(Titles(model.SettingElementVMList()), "SignOut Sound Language Notification EmailUs FAQ MoreSetting ");
  EXPECT_EQ(Titles(model.SettingElementVM2List()), "DeleteAccount ");
  model.CreateEmail("ann@example.com", "");
  EXPECT_EQ(Answer(false), "OOPS") << "the address is taken now";
  EXPECT_EQ(Answer(false), "AbandonAsk") << "the way into its account";

  model.LogOut();
  EXPECT_EQ(Answer(false), "SignOut");
  EXPECT_EQ(starts, 0);
  model.LogOut();
  Answer();
  EXPECT_TRUE(RunUntil([&] { return starts == 1; }));
  EXPECT_FALSE(Service<FirebaseAuthService>()->User);
}

// Whatever is in the way of an account says what to do, and she is still a guest.
TEST_F(Settings, EachTroubleHasItsWords) {
  auto& model = Open<SettingView>().ViewModel();
  const struct { const char *email, *password; Fault fault; const char* words; } cases[] = {
      {"ann", "", Fault::None, "This is no e-mail address."},
      {"", "", Fault::None, "AddressInvalid"},
      {"ann@example.com", "", Fault::Refuse, "The server can't be reached."},
      {"ann@example.com", "", Fault::Fail, "The server can't be reached."},
      {"ann@example.com", "short", Fault::None, "at least 6 characters"},
      {"ann@example.com", "long enough", Fault::Refuse, "The server can't be reached."}};
  for (const auto& test : cases) {
    server.Faults().Set(test.fault);
    if (*test.password) model.CreateAccount(CredentialProvider::EmailPassword, test.email, test.password);
    else model.CreateEmail(test.email, "");
    ASSERT_TRUE(RunUntil([] { return bool(screens().GetView<PopupView>()); })) << test.words;
    EXPECT_NE(screens().GetView<PopupView>()->ViewModel().Body.find(test.words), std::string::npos) << test.words;
    EXPECT_EQ(Answer(), "SignInFailed");
    EXPECT_EQ(SettingViewModel::Provider(), CredentialProvider::Anonymous);
  }
}

TEST_F(Settings, AGuestIsAbandonedOnlyWhenSheSaysSo) {
  auto& model = Open<SettingView>().ViewModel();
  TapRow(model.SettingElementVMList(), "MoreSetting");
  for (const bool isSure : {false, true}) {
    TapRow(model.SettingElementVM2List(), "SignInExisting");
    EXPECT_EQ(Answer(isSure), "AbandonAsk");
    EXPECT_TRUE(isSure || Service<FirebaseAuthService>()->User);
  }
  EXPECT_TRUE(RunUntil([&] { return starts == 1; }));
  EXPECT_FALSE(Service<FirebaseAuthService>()->User);
}

// As long as the server is away.
TEST_F(Settings, ALanguageThatCannotBeHadIsExplainedOnceAndChangesNothing) {
  auto& model = Open<SettingView>().ViewModel();
  model.CreateLanguagePage();
  TapRow(model.SettingElementVMList(), "中文(繁體)");
  EXPECT_EQ(Answer(), "Network Error");
  Run(2);
  EXPECT_FALSE(screens().GetView<PopupView>());
  EXPECT_EQ(LocalizationService::SelectedLanguage().Tag, "en");
  EXPECT_EQ(starts, 0);
}

TEST_F(Settings, TheInboxSpeaksTheNewLanguage) {
  const auto result = std::make_shared<InBoxObject>(InBoxObject{.ShortDescription = "First Fitting", .IsRead = true, .CareerId = 1});
  const auto letter = std::make_shared<InBoxObject>(InBoxObject{.Id = "a", .Title = "Hello"});
  Service<UserDataService>()->UpdateInBoxObject({result, letter});
  Service<LocalizationService>() = std::make_shared<LocalizationService>(ContentFile("../downloads/appdb/1/zh-TW/language.db"));
  InBoxService::RenewTexts();
  EXPECT_EQ(result->ShortDescription, Service<LocalizationService>()->GetCareerById(1)->Title);
  EXPECT_NE(result->ShortDescription, "First Fitting");
  EXPECT_TRUE(result->IsRead);
  EXPECT_EQ(letter->Title, "Hello");
  EXPECT_EQ(InBoxText("tag:OpeningNight"), "開幕之夜");
  EXPECT_EQ(InBoxText("Hello"), "Hello");
}

TEST_F(Settings, ALetterTakesTheLogsAlongButNoReceipt) {
  const auto player = Service<UserDataService>().Get();
  player->UserData->IAPObjectList.push_back(std::make_shared<IAPObject>(IAPObject{.Sku = "gems", .Receipt = "of the store"}));
  player->CopyToLocal();
  const std::string record = ReadWholeFile(UserDataService::LocalDBPath()).value_or("");
  EXPECT_TRUE(record.find("gems") != record.npos && record.find("of the store") == record.npos);

  std::vector<SupportMail> mails;
  Service<CustomerService>()->ShowEmailComposer = [&](const SupportMail& mail) { mails.push_back(mail); };
  SettingViewModel::EmailUs();
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0].Address, "help@demo.example");
  EXPECT_TRUE(mails[0].Subject.starts_with("Support Request (VKK") && mails[0].Subject.ends_with(") - Demo"));
  EXPECT_TRUE(mails[0].Body().starts_with("Hi Pellida,\nI need help with this:\n\n\n\n\n\n--------DO NOT DELETE!--------\nUTC Time:"));
  EXPECT_NE(mails[0].Body().find("\nF_Player:demo-1.0.0\n"), std::string::npos);
  EXPECT_NE(mails[0].Body().find("\nRef:" + mails[0].Code + "\n"), std::string::npos);
  const auto archive = registry.folder / "server/support" / (mails[0].Code + ".zip");
  EXPECT_TRUE(RunUntil([&] { return std::filesystem::exists(archive); }));

  std::filesystem::create_directory(UserDataService::LocalDBPath() + "/");  // no room for the copy
  server.Faults().Set(Fault::Refuse);
  CustomerService::SetHasUserPay();
  SettingViewModel::EmailUs();
  ASSERT_EQ(mails.size(), 2u);
  EXPECT_NE(mails[1].Body().find("\nP_Player:"), std::string::npos);
  for (const auto& file : std::filesystem::directory_iterator(ProjectPath::SAVE_PATH()))
    EXPECT_TRUE(file.path().filename() != "userdb" && file.path().extension() != ".zip") << file.path();
}

TEST_F(Settings, WithoutAMailProgramTheLetterGoesTheWayOfTheLogs) {
  auto& view = Open<SupportLetterView>([](auto&, auto& letter) { letter.Init({.Subject = "Hats", .Text = "Hi,\n", .Code = "AB12"}); });
  view.Written->SetValue(" \n");
  EXPECT_FALSE(view.SendBtn->Interactable) << "there is nothing to send";
  view.Written->SetValue("The box came empty.");
  EXPECT_TRUE(view.SendBtn->Interactable);
  view.SendBtn->Clicked.Emit();
  EXPECT_TRUE(RunUntil([] { return !screens().GetView<SupportLetterView>(); }));
  EXPECT_TRUE(std::filesystem::exists(registry.folder / "server/support/AB12-letter.zip"));
}

// Nothing that she wrote is lost, and once the server is back it goes there.
TEST_F(Settings, ALetterWaitsForTheServer) {
  GameManager::Instance()->NetworkTimeOut = 1;
  server.Faults().Set(Fault::Refuse);
  const Ref<SupportLetterView> letter =
      &Open<SupportLetterView>([](auto&, auto& model) { model.Init({.Subject = "Hats", .Code = "AB12"}); });
  letter->Written->SetValue("The box came empty.");
  letter->SendBtn->Clicked.Emit();
  ASSERT_TRUE(RunUntil([] { return bool(screens().GetView<PopupView>()); }) && letter);
  server.Faults().Clear();
  EXPECT_EQ(Answer(), "Network Error");
  EXPECT_TRUE(RunUntil([&] { return !letter; }));
  EXPECT_TRUE(std::filesystem::exists(registry.folder / "server/support/AB12-letter.zip"));
}
