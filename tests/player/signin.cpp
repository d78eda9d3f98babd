#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <unistd.h>

#include "base/io/WholeFile.h"
#include "engine/files/Content.h"
#include "platform/Platform.h"
#include "platform/ServerAccounts.h"
#include "player/EnterGame.h"
#include "player/screens/ButtonPasswordShowEvent.h"
#include "player/screens/LoginView.h"
#include "player/screens/NewGameView.h"
#include "player/screens/PrivacyPopupView.h"
#include "player/signin/AppleSigninManager.h"
#include "server/GameServer.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/ServiceManager.h"
#include "startup/StartView.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"
#include "ui/PopupView.h"

namespace {

using enum CredentialProvider;

// The game of one player with a server of its own. What is started anew finds what the runs before have left.
class SignIn : public RunningGame {
 protected:
  SignIn() {
    EnterGame::OpenStart = [this](const std::string& id) { entered.push_back(id); };
    Platform::Instance().Secrets = std::make_shared<Secrets>();  // not the keyring of whoever runs the tests
    StartProgram();
  }
  ~SignIn() override { EnterGame::OpenStart = startView; }

  void StartProgram() { StartProgram(server); }
  void StartProgram(const GameServer& at) {
    Platform::Instance().Accounts = std::make_shared<ServerAccounts>(GameServerLogin{at.Url() + "game/", "ann", "secret"}, store);
    ServiceManager::Clear();
  }
  static bool HasPopup() { return bool(screens().GetView<PopupView>()); }
  static std::string PopupText() { return screens().GetView<PopupView>()->ViewModel().Body; }

  // Whom the first screen leads to, or what a popup says.
  std::string Enter(const std::function<void(NewGameViewModel&)>& choose = nullptr) {
    entered.clear();
    screens().CloseAllView<PopupView>();
    screens().CloseAllView<NewGameView>();
    auto& view = Open<NewGameView>();
    if (choose) choose(view.ViewModel());
    EXPECT_TRUE(RunUntil([&] { return !entered.empty() || HasPopup(); }));
    return entered.empty() ? PopupText() : entered.back();
  }
  std::string EnterAsGuest() { return Enter([](auto& model) { model.SignInAnonymous(); }); }
  std::string EnterWith(const std::string& password) {
    return Enter([&](auto& model) { model.SignInProvider(EmailPassword, "ann@example.com", password); });
  }
  std::string Link(const std::string& email, const std::string& password) {
    std::optional<std::string> answer;
    Service<FirebaseAuthService>()->CreateAccountAsync(EmailPassword, [&](NetworkStatus, const auto& user, const std::string& message) {
      answer = user ? "linked " + user->UserId : message;
    }, email, password);
    EXPECT_TRUE(RunUntil([&] { return answer || HasPopup(); }));
    return answer ? *answer : PopupText();
  }

  NetworkStatus Abandon() {
    std::optional<NetworkStatus> answer;
    Service<FirebaseAuthService>()->AbandonGuest([&](NetworkStatus status) { answer = status; });
    EXPECT_TRUE(RunUntil([&] { return answer.has_value(); }));
    return answer.value_or(NetworkStatus::UNKNOWN);
  }

  const std::function<void(const std::string&)> startView = EnterGame::OpenStart;
  const NewRegistry registry;
  GameServer server{{.Folder = registry.folder / "server", .UserName = "ann", .Password = "secret"}};
  KeyValueStore store{registry.folder / "store.json"};
  std::vector<std::string> entered;
};

bool IsId(const std::string& text) { return text.size() == 28 && text.find_first_not_of("0123456789abcdef") == text.npos; }

}  // namespace

TEST_F(SignIn, AGuestComesBackAsHimself) {
  const std::string first = EnterAsGuest();
  ASSERT_TRUE(IsId(first));
  StartProgram();
  EXPECT_EQ(Enter(), first);
  Service<UserPreferenceService>()->DeleteAll();
  EXPECT_EQ(EnterAsGuest(), first) << "The server still knows who plays here.";
}

// It would blink between the two first screens.
TEST_F(SignIn, ThePictureStaysUntilTheGameHasStartedAndNoLonger) {
  EnterGame::OpenStart = startView;
  const std::filesystem::path name = LoadingPicture::Name;
  std::filesystem::create_directories(registry.folder / name.parent_path());
  std::filesystem::copy_file(ContentFile("../assets/InitialBundle") / name, registry.folder / name);
  auto& first = Open<NewGameView>();
  ASSERT_TRUE(RunUntil([&] { return first.LoadingImage->Texture != nullptr; }));
  const std::weak_ptr<Texture> picture = first.LoadingImage->Texture;
  first.ViewModel().SignInAnonymous();
  ASSERT_TRUE(RunUntil([] { return bool(screens().GetView<StartView>()); }));
  EXPECT_TRUE(screens().GetView<StartView>()->LoadingImage->Texture);
  EXPECT_EQ(screens().GetView<StartView>()->LoadingImage->Texture, picture.lock());
  screens().CloseAllView<StartView>();
  Run(1);
  EXPECT_TRUE(picture.expired());
}

// The same wardrobe, wherever he comes in, and no secret in any file.
TEST_F(SignIn, AnAccountOpensWhatItsGuestHad) {
  const std::string id = EnterAsGuest();
  EXPECT_EQ(Link("ann@example.com", "12345"), "Your password should have at least 6 characters!");
  EXPECT_EQ(Link("Ann@Example.com ", "pass word 1"), "linked " + id);
  EXPECT_TRUE(Link("second@example.com", "pass word 2").ends_with("The account has an email address already."));
  StartProgram();
  EXPECT_EQ(Enter(), id);

  bool isOut = false;
  Service<FirebaseAuthService>()->SignOut([&](bool done) { isOut = done; });
  ASSERT_TRUE(isOut);
  StartProgram();
  const std::string other = EnterAsGuest();
  EXPECT_TRUE(IsId(other));
  EXPECT_NE(other, id);
  Service<FirebaseAuthService>()->SignOut([&](bool done) { isOut = done; });
  EXPECT_FALSE(isOut) << "a guest could never come back";
  EXPECT_NE(Link("ann@example.com", "something else").find("already linked to password"), std::string::npos);
  Service<UserPreferenceService>()->DeleteAll();
  EXPECT_NE(EnterWith("pass word 2").find("This is not the password."), std::string::npos);
  EXPECT_EQ(EnterWith("pass word 1"), id);

  for (const auto& file : std::filesystem::recursive_directory_iterator(registry.folder))
    EXPECT_EQ(ReadWholeFile(file).value_or("").find("pass word"), std::string::npos) << file.path();
}

// Also where the password can't be kept, and while the server is away: what follows says so.
TEST_F(SignIn, WhoeverIsStillSignedInPlaysOn) {
  const std::string id = EnterAsGuest();
  Link("ann@example.com", "password");
  for (const Fault fault : {Fault::None, Fault::Refuse}) {
    server.Faults().Set(fault);
    for (const auto& kept : {std::optional<std::string>("password"), std::optional<std::string>()}) {
      Platform::Instance().Secrets->Set(kept);
      StartProgram();
      EXPECT_EQ(Enter(), id);
    }
  }
}

TEST_F(SignIn, WhoeverHasForgottenHerPasswordGetsALetter) {
  const std::string id = EnterAsGuest();
  Link("ann@example.com", "forgotten");
  Service<FirebaseAuthService>()->Forget();
  auto& view = Open<NewGameView>();
  view.Email->SetValue("ann@example.com");
  view.Password->SetValue("mistyped");
  view.BtnForgotPassword->Click();
  ASSERT_TRUE(RunUntil(HasPopup));
  EXPECT_EQ(view.Password->Value(), "") << "It would become the new one.";
  const auto letters = registry.folder / "server/letters";
  EXPECT_NE(PopupText().find(letters.string()), std::string::npos) << PopupText();
  const std::string letter = ReadWholeFile(std::filesystem::directory_iterator(letters)->path()).value_or("");
  view.Code->SetValue(letter.substr(letter.find("password: ") + 9, 12));  // with its blanks
  EXPECT_EQ(view.Password->Placeholder->Value, "New password");
  view.Password->SetValue("remembered");
  server.Faults().Set(Fault::Cut, 1, std::string(AccountActions::ChangePassword));  // it has taken the password all the same
  view.BtnSignInEmail->Click();
  EXPECT_TRUE(RunUntil([&] { return entered.size() == 2; }));
  StartProgram();
  EXPECT_EQ(Enter(), id);
}

// The account may be gone. Nobody gets into it, not even where the server never heard that she has signed out.
TEST_F(SignIn, WhoeverIsSignedOutCanBeginAnew) {
  int games = 0;
  GameManager::OpenFirstScreen = [&] { ++games; };
  const std::string id = EnterAsGuest();
  Link("ann@example.com", "password");
  Platform::Instance().Secrets->Set({});
  Platform::Instance().Accounts->SignOut();
  EXPECT_TRUE(Enter().starts_with("Your login has expired. Please login again to continue: "));
  EXPECT_TRUE(EnterAsGuest().starts_with("Somebody has played here with an account"));
  Run(1);
  screens().GetView<PopupView>()->YesBtn->Button->Clicked.Emit();
  EXPECT_TRUE(RunUntil([&] { return games == 1; }));
  EXPECT_EQ(Service<UserPreferenceService>()->GetString("UserId"), "");

  EXPECT_EQ(EnterWith("password"), id);
  server.Faults().Set(Fault::Refuse);
  Service<FirebaseAuthService>()->SignOut([](bool isOut) { EXPECT_TRUE(isOut); });
  Run(1);
  server.Faults().Clear();
  StartProgram();
  const std::string other = EnterAsGuest();
  EXPECT_TRUE(IsId(other) && other != id) << other;
  GameManager::OpenFirstScreen = nullptr;
}

TEST_F(SignIn, ASecondGameOnTheSameFolderGivesWay) {
  const int first = ::open((registry.folder / "open").c_str(), O_RDWR | O_CREAT, 0600);
  ASSERT_EQ(::flock(first, LOCK_EX), 0);
  EXPECT_EQ(Enter(), "The game is open already. Please go on there.");
  ::close(first);
  EXPECT_TRUE(IsId(EnterAsGuest()));
}

TEST_F(SignIn, TheGameBeginsAnewOnlyForSomebodyElse) {
  int games = 0;
  GameManager::OpenFirstScreen = [&] { ++games; };
  EnterAsGuest();
  const auto has = [&](const char* message) {
    return [&, message] { return screens().GetView<LoginView>()->ViewModel().LogMsg() == message; };
  };
  auto& account = Open<LoginView>().ViewModel();
  account.LogOut();
  EXPECT_TRUE(has("Logged Out cancelled")());
  account.CreateEmail("ann@example.com", "password");
  ASSERT_TRUE(RunUntil(has("CreateEmail success")));
  EXPECT_TRUE(account.Info().starts_with("Logged in As: ann@example.com // Provider: password // UserId: "));
  account.SignInEmail("ann@example.com", "password");
  ASSERT_TRUE(RunUntil(has("SignInEmail success")));
  Run(1);
  EXPECT_EQ(games, 0);
  account.LogOut();
  EXPECT_TRUE(RunUntil([&] { return games == 1; }));
  EXPECT_EQ(Service<UserPreferenceService>()->GetString("UserId"), "");
  GameManager::OpenFirstScreen = nullptr;
}

TEST_F(SignIn, TheTermsSpeakHerLanguage) {
  NewGameViewModel& first = Open<NewGameView>().ViewModel();
  for (const auto& [language, wardrobe] : {std::pair("en", "wardrobe"), {"zh-TW", "衣櫥"}, {"CN", "衣橱"}}) {
    Service<UserPreferenceService>()->SetString(UserPreferenceTag::Language, language);
    first.OpenTerms();
    ASSERT_TRUE(RunUntil([] { return bool(screens().GetView<PrivacyPopupView>()); }));
    const std::string text = screens().GetView<PrivacyPopupView>()->ViewModel().Text;
    EXPECT_NE(text.find(wardrobe), text.npos) << text;
    screens().CloseAllView<PrivacyPopupView>();
  }
}

TEST_F(SignIn, TheEnterKeyOpensHerAccount) {
  const std::string id = EnterAsGuest();
  Link("ann@example.com", "password");
  Service<FirebaseAuthService>()->Forget();
  EXPECT_EQ(Enter([this](NewGameViewModel& model) {
    auto& view = *screens().GetView<NewGameView>();
    model.OpenLoginMenu();
    view.Email->SetValue("ann@example.com"), view.Password->SetValue("password");
    view.Password->Focus();
    engine.Input().KeyDown(Key::Enter);
  }), id);
}

TEST_F(SignIn, APasswordCanBeReadWhileTheEyeIsHeld) {
  auto& view = Open<NewGameView>();
  view.ViewModel().OpenLoginMenu();
  view.Password->SetValue("pass");
  Run(1);
  const Vec2 eye = view.Owner().GetInChildren<ButtonPasswordShowEvent>()->Owner().UiRect().WorldRect().Center();
  EXPECT_EQ(view.Password->Text->Value, "••••");
  engine.Input().Press(eye);
  EXPECT_EQ(view.Password->Text->Value, "pass");
  engine.Input().Release(eye);
  EXPECT_EQ(view.Password->Text->Value, "••••");
}

TEST_F(SignIn, WithoutAServerThePlayerMayTryAgain) {
  server.Faults().Set(Fault::Refuse);
  EXPECT_EQ(EnterAsGuest(), "Sign in as guest failed.");
  EXPECT_EQ(Service<UserPreferenceService>()->GetString("UserId"), "");
  server.Faults().Clear();
  const std::string first = EnterAsGuest();
  EXPECT_TRUE(IsId(first));
  server.Faults().Set(Fault::Refuse);
  StartProgram();
  EXPECT_EQ(Enter(), first) << "what follows says that the network is missing";
}

// The server took her address, and only she doesn't know it.
TEST_F(SignIn, ALostAnswerLosesNoWardrobe) {
  const std::string linking(AccountActions::Link), reloadingToo = "l";
  const struct { std::string lost; bool triesAgain; } cases[] = {{linking, false}, {reloadingToo, true}, {reloadingToo, false}};
  for (const auto& test : cases) {
    const std::string id = EnterAsGuest(), address = Format("{0}@example.com", id);
    server.Faults().Set(Fault::Cut, test.lost == linking ? 1 : Faults::Always, test.lost);
    EXPECT_EQ(Link(address, "pass word 1") == "linked " + id, test.lost == linking);
    if (test.lost == reloadingToo) { EXPECT_EQ(Abandon(), NetworkStatus::FAIL) << "Who knows what would be deleted?"; }
    server.Faults().Clear();
    if (test.triesAgain) { EXPECT_EQ(Link(address, "pass word 1"), "linked " + id); }
    StartProgram();
    EXPECT_EQ(Enter(), id);
    EXPECT_EQ(Abandon(), NetworkStatus::SUCCESS);
    EXPECT_EQ(Enter([&](auto& model) { model.SignInProvider(EmailPassword, address, "pass word 1"); }), id);
    Service<FirebaseAuthService>()->SignOut([](bool isOut) { EXPECT_TRUE(isOut); });
  }
}

// Its folder is new, and then it has deleted her without her hearing of it.
TEST_F(SignIn, WhomTheServerHasForgottenStaysHerself) {
  const std::string id = EnterAsGuest();
  GameServer other{{.Folder = registry.folder / "other", .UserName = "ann", .Password = "secret"}};
  StartProgram(other);
  EXPECT_EQ(Enter(), id);
  EXPECT_EQ(Service<FirebaseAuthService>()->User->UserId, id);
  other.Faults().Set(Fault::Cut, 1, std::string(AccountActions::Delete));
  bool isAnswered = false;
  Service<FirebaseAuthService>()->DeleteAccount([&](NetworkStatus) { isAnswered = true; });
  EXPECT_TRUE(RunUntil([&] { return isAnswered; }));
  EXPECT_EQ(Link("ann@example.com", "password"), "linked " + id);
}
