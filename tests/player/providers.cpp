#include <gmock/gmock.h>

#include <set>

#include "base/Format.h"
#include "platform/NoSignIn.h"
#include "platform/Platform.h"
#include "player/UserPreferenceService.h"
#include "player/screens/LoginView.h"
#include "player/screens/NewGameView.h"
#include "player/signin/AppleSigninManager.h"
#include "player/signin/FirebaseAuthService.h"
#include "player/signin/SignInProviderService.h"
#include "shell/ServiceManager.h"
#include "tests/NewRegistry.h"
#include "tests/ui/RunningGame.h"

namespace {

using enum CredentialProvider;
using End = Accounts::End;

// Opens the account "id of" a token, and notes what was asked.
struct ScriptedAccounts : Accounts {
  std::shared_ptr<const PlayerAccount> user;
  std::vector<std::string> providers;
  std::string asked;

  std::shared_ptr<const PlayerAccount> CurrentUser() const override { return user; }
  void Answer(const std::string& what, const OnAnswer& onAnswer) {
    asked += what + "; ";
    onAnswer({End::Done, "", providers});
  }
  void SignInAnonymously(OnAnswer onAnswer) override { Answer("guest", onAnswer); }
  void SignIn(const AccountCredential& credential, OnAnswer onAnswer) override {
    user = std::make_shared<PlayerAccount>(PlayerAccount{credential.Token, "", {{credential.ProviderId, ""}}});
    Answer("sign in " + credential.ProviderId, onAnswer);
  }
  void Link(const AccountCredential& credential, OnAnswer onAnswer) override { Answer("link " + credential.ProviderId, onAnswer); }
  void FetchProviders(const std::string& email, OnAnswer onAnswer) override { Answer("providers of " + email, onAnswer); }
  void SendPasswordReset(const std::string& email, OnAnswer onAnswer) override { Answer("letter to " + email, onAnswer); }
  void ResetPassword(const std::string& email, const std::string&, const std::string&, OnAnswer onAnswer) override {
    Answer("new password of " + email, onAnswer);
  }
  void Reload(OnAnswer onAnswer) override { Answer("reload", onAnswer); }
  void Delete(OnAnswer onAnswer) override { Answer("delete", onAnswer); }
  void SignOut() override { user = nullptr; }
};

// Answers on another thread.
struct ScriptedGoogle : GoogleSignIn {
  Answer next{End::Done, "", "ann@example.com", "google-token"};
  void SignIn(OnAnswer onAnswer) override { std::thread([&] { onAnswer(next); }).join(); }
  void SignInSilently(OnAnswer onAnswer) override { SignIn(onAnswer); }
};

struct ScriptedFacebook : FacebookSignIn {
  bool canStart = true, isStarted = false, isLoggedIn = true;
  Login next{"", "7", "facebook-token"};
  OrderedMap<std::string, std::string> profile;
  std::string did;
  bool IsInitialized() const override { return isStarted; }
  void Init(std::function<void()> onDone, std::function<void(bool)>) override { isStarted = canStart, onDone(); }
  void ActivateApp() override {}
  bool IsLoggedIn() const override { return isLoggedIn; }
  void LogOut() override { did += "out "; }
  void LogInWithReadPermissions(const std::vector<std::string>&, OnLogin onLogin) override { did += "in ", onLogin(next); }
  void RefreshCurrentAccessToken(OnLogin onLogin) override { onLogin(next); }
  void AskProfile(const std::string&, OnProfile onProfile) override { onProfile(profile); }
};

struct ScriptedApple : AppleSignIn {
  std::optional<Error> error;
  AppleCredentialState state = AppleCredentialState::Authorized;
  std::set<std::string> nonces;
  std::vector<std::function<void()>> due;
  bool IsSupported() const override { return true; }
  void LoginWithAppleId(const std::string& nonce, OnCredential onCredential, OnError onError) override {
    nonces.insert(nonce);
    due.push_back([=, this] { error ? onError(*error) : onCredential({true, "apple-user", "", "apple-token", "code"}); });
  }
  void QuickLogin(const std::string& nonce, OnCredential onCredential, OnError onError) override {
    LoginWithAppleId(nonce, onCredential, onError);
  }
  void GetCredentialState(const std::string&, std::function<void(AppleCredentialState)> onState, OnError) override {
    due.push_back([=, this] { onState(state); });
  }
  void Update() override {
    for (const auto& answer : std::exchange(due, {})) answer();
  }
};

class Providers : public RunningGame {
 protected:
  Providers() {
    Platform& platform = Platform::Instance();
    platform.Accounts = accounts, platform.Google = google, platform.Facebook = facebook, platform.Apple = apple;
    platform.Secrets = std::make_shared<Secrets>();
    ServiceManager::Clear();
  }
  ~Providers() override {
    Platform& platform = Platform::Instance();
    platform.Google = kept.Google, platform.Facebook = kept.Facebook, platform.Apple = kept.Apple, platform.Accounts = kept.Accounts;
  }

  // Who is in afterwards, or why nobody is.
  template <class Ask>
  std::string After(Ask ask) {
    const auto answer = std::make_shared<std::string>();  // a busy machine may bring it late
    ask(*Service<FirebaseAuthService>().Get(), [answer](NetworkStatus status, const auto& user, const std::string& message) {
      *answer += user ? user->UserId : Format("{0} {1}", NameOf(status), message);
    });
    Run(0.5f);
    for (int i = 0; i < 100 && answer->empty(); ++i) Run(0.05f);
    return *answer;
  }
  std::string SignIn(CredentialProvider provider) {
    return After([&](auto& service, auto tell) { service.SignInExistingAccountAsync(provider, tell); });
  }
  std::string Return(CredentialProvider provider) {
    return After([&](auto& service, auto tell) { service.QuickSignInAccountAsync(provider, tell); });
  }
  std::string Link(CredentialProvider provider) {
    return After([&](auto& service, auto tell) { service.CreateAccountAsync(provider, tell); });
  }
  static std::string Stored(std::string_view key) { return Service<UserPreferenceService>()->GetString(key); }

  const Platform kept = Platform::Instance();
  const NewRegistry registry;
  const std::shared_ptr<ScriptedAccounts> accounts = std::make_shared<ScriptedAccounts>();
  const std::shared_ptr<ScriptedGoogle> google = std::make_shared<ScriptedGoogle>();
  const std::shared_ptr<ScriptedFacebook> facebook = std::make_shared<ScriptedFacebook>();
  const std::shared_ptr<ScriptedApple> apple = std::make_shared<ScriptedApple>();
};

}  // namespace

TEST_F(Providers, OpenTheAccountAndAreRemembered) {
  for (const auto& [provider, id] : {std::pair{Google, "google-token"}, {Facebook, "facebook-token"}, {Apple, "apple-token"}}) {
    EXPECT_EQ(SignIn(provider), id);
    EXPECT_EQ(Stored("UserId"), id);
    EXPECT_EQ(Stored("PrimaryLogInProvider"), std::to_string(int(provider)));
    EXPECT_EQ(Return(provider), id);
  }
  EXPECT_EQ(facebook->did, "out in ") << "nobody comes in with the account of whoever was there before";
  bool isOut = false;
  Service<FirebaseAuthService>()->SignOut([&](bool done) { isOut = done; });
  EXPECT_TRUE(isOut);
  EXPECT_EQ(Stored("UserId") + Stored("AppleUserId"), "");
}

TEST_F(Providers, HaveAButtonOnlyWhereThisBuildHasThem) {
  for (const bool hasGoogle : {true, false}) {
    if (!hasGoogle) Platform::Instance().Google = std::make_shared<NoGoogleSignIn>();
    const auto& first = Open<NewGameView>();
    EXPECT_EQ(first.BtnSignInGoogle->Owner().ActiveSelf(), hasGoogle);
    EXPECT_TRUE(first.BtnSignInFacebook->Owner().ActiveSelf() && first.Or->ActiveSelf());
    screens().CloseAllView<NewGameView>();
  }
}

TEST_F(Providers, SayWhyTheyFail) {
  google->next = {GoogleSignIn::End::Cancelled, "window closed", "", ""};
  EXPECT_EQ(SignIn(Google), "FAIL GoogleSignIn Login Cancel: window closed");
  google->next.end = GoogleSignIn::End::Failed;
  EXPECT_EQ(Return(Google), "FAIL GoogleSignInSilently Fault: window closed");
  facebook->canStart = false;
  EXPECT_EQ(SignIn(Facebook), "FAIL Failed to Initialize the Facebook SDK");
  facebook->canStart = true, facebook->isLoggedIn = false;
  EXPECT_EQ(SignIn(Facebook), "FAIL User cancelled login");
  EXPECT_EQ(Return(Facebook), "FAIL Session Expired");
  facebook->next.error = "no network";
  EXPECT_EQ(SignIn(Facebook), "FAIL Login Error: no network");
  apple->error = {AppleErrorCode::Canceled, "changed his mind"};
  EXPECT_EQ(SignIn(Apple), "FAIL Sign in with Apple failed Canceled changed his mind");
  EXPECT_EQ(accounts->asked + Stored("UserId"), "");
}

TEST_F(Providers, AppleAsksAgainOnlyWhenItMust) {
  EXPECT_EQ(SignIn(Apple), "apple-token");
  accounts->asked.clear();
  EXPECT_EQ(Return(Apple), "apple-token");
  EXPECT_EQ(accounts->asked, "reload; ");
  apple->state = AppleCredentialState::Revoked;
  EXPECT_EQ(Return(Apple), "apple-token");
  EXPECT_EQ(accounts->asked, "reload; sign in apple.com; ");
  EXPECT_EQ(apple->nonces.size(), 2u) << "each login has its own";
  EXPECT_EQ(apple->nonces.begin()->size(), 64u);
  apple->OnRevoked("");
  EXPECT_EQ(Stored("AppleUserId"), "");
}

TEST_F(Providers, AreLinkedUnlessTheirAddressIsTaken) {
  accounts->user = std::make_shared<PlayerAccount>(PlayerAccount{"guest"});
  accounts->providers = {"password"};
  EXPECT_EQ(Link(Google), "SUCCESS Account ann@example.com exists at: password");
  EXPECT_EQ(Stored("UserId"), "");
  accounts->providers.clear();
  EXPECT_EQ(Link(Google), "guest");
  EXPECT_EQ(accounts->asked, "providers of ann@example.com; providers of ann@example.com; link google.com; ");
  EXPECT_EQ(Stored("PrimaryLogInProvider"), "2");
}

TEST(AppleNonce, HasNoLetterThatAppleDoesNotExpect) {
  const std::string nonce = AppleSigninManager::GenerateRandomString(2000);
  EXPECT_EQ(nonce.find_first_not_of("0123456789ABCDEFGHIJKLMNOPQRSTUVXYZabcdefghijklmnopqrstuvwxyz-._"), nonce.npos);
  EXPECT_ANY_THROW(AppleSigninManager::GenerateRandomString(0));
  EXPECT_EQ(AppleSigninManager::GenerateSHA256NonceFromRawNonce("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST_F(Providers, AppleAnswersWhileTheScreenLetsIt) {
  auto& view = Open<LoginView>();
  Run(0.5f);
  EXPECT_TRUE(view.AppleRow->IsActive());
  Tap(*view.BtnInitApple);
  EXPECT_TRUE(AppleSigninManager::Instance().CheckAppleAuthManagerExist());
  Tap(*view.BtnToggleUpdateApple);
  EXPECT_EQ(SignIn(Apple), "");
  Tap(*view.BtnToggleUpdateApple);
  Run(0.5f);
  EXPECT_EQ(accounts->asked, "sign in apple.com; ");
}
