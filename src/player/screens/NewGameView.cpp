#include "player/screens/NewGameView.h"

#include "core/extensions/ImageExtensions.h"
#include "data/GlobalNamingText.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/LayoutType.h"
#include "player/EnterGame.h"
#include "player/SaveFolder.h"
#include "player/StartMusic.h"
#include "player/UserPreferenceService.h"
#include "player/screens/PrivacyPopupView.h"
#include "player/signin/SignInTrouble.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/ProjectPath.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

static const Registered<NewGameView> registered;

using enum CredentialProvider;

namespace {

UserPreferenceService& Preferences() { return *Service<UserPreferenceService>().Get(); }
std::string StoredId() { return Preferences().GetString(UserPreferenceTag::UserId); }
CredentialProvider StoredProvider() { return CredentialProvider(Preferences().GetInt(UserPreferenceTag::PrimaryLogInProvider)); }

// Without the server, too: what follows asks her to try again.
bool IsStillSignedIn() {
  const auto known = Service<FirebaseAuthService>()->User;
  return known && known->UserId == StoredId();
}

std::string Words(std::string_view tag, std::string_view english) { return GlobalNamingText::InUse()->Read(tag, english); }

void Apologize(const std::string& why, PopupButtonInfo button) {
  UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) { popup.Init(Words("Oops", "OOPS"), why, button); });
}

}  // namespace

// Beginning

void NewGameViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  if (!ResourcesManager::Exists(LoadingPicture::Name)) LoadingPicture::Unpack();
  LoadingImagePath = LoadingPicture::Name;
}

void NewGameViewModel::OnViewShowed() {
  const auto quit = [](auto&) { Engine::Instance().Quit(); };
  const std::string openAlready = Words("OpenAlready", "The game is open already. Please go on there.");
  if (!ClaimSaveFolder()) return Apologize(openAlready, {Words("Okay", "Okay"), quit});
  HasEnterGame = !CheckIfNewUser();
  if (!HasEnterGame) return OpenMainPage();
  GameManager::Instance()->Delay(0.5f, Weakly(this, [this] { OriginalSignIn(); }));
}

void NewGameViewModel::Open(Page page) {
  page_ = page;
  OnPropertyChanged<&NewGameViewModel::ShowMainPage>();
  OnPropertyChanged<&NewGameViewModel::ShowLoginMenu>();
}

bool NewGameViewModel::CheckIfNewUser() const { return StoredId().empty(); }

void NewGameViewModel::HandOver(const std::string& id) {
  UIViewController::Instance().CloseView(this, true);
  EnterGame::OpenStart(id);
}

void NewGameViewModel::OpenTerms() {
  Service<FirebaseRemoteConfigService>()->Init([](auto) { UIViewController::Instance().LoadView<PrivacyPopupView>(); });
}

// A returning player

void NewGameViewModel::OriginalSignIn() {
  const CredentialProvider provider = StoredProvider();
  LogInfo("QuickSignin provider: " + std::string(NameOf(provider)));
  if (provider == Anonymous) QuickSignInAnonymous();
  else QuickSignInProvider(provider);
}

void NewGameViewModel::QuickSignInAnonymous() {
  Service<FirebaseAuthService>()->SignInAnonymouslyAsync(Weakly(this, [this](NetworkStatus status, const auto&) {
    if (status == NetworkStatus::SUCCESS || IsStillSignedIn()) HandOver(StoredId());
    else OpenMainPage();
  }));
}

void NewGameViewModel::QuickSignInProvider(CredentialProvider provider) {
  const auto answered = [this](NetworkStatus status, const auto& user, const std::string& message) {
    if (status == NetworkStatus::SUCCESS && user) return HandOver(user->UserId);
    if (IsServerAway(message) && IsStillSignedIn()) return HandOver(StoredId());
    const auto login = Weakly(this, [this](auto&) { OpenMainPage(); });
    const std::string expired = Words("LoginExpired", "Your login has expired. Please login again to continue");
    Apologize(expired + ": " + WordsForTrouble(message), {Words("LoginAccount", "Login"), login});
  };
  Service<FirebaseAuthService>()->QuickSignInAccountAsync(provider, Weakly(this, answered));
}

// Somebody who has chosen

// Playing as a guest opens what a guest has left here, but no account whose login has expired.
void NewGameViewModel::SignInAnonymous() {
  if (!CheckIfNewUser() && StoredProvider() != Anonymous) return OfferToBeginAnew();
  ShowLoadingIcon();
  Service<FirebaseAuthService>()->SignInAnonymouslyAsync(Weakly(this, [this](NetworkStatus status, const auto& user) {
    CloseLoadingIcon();
    if (status != NetworkStatus::SUCCESS || !user)
      return Apologize(Words("GuestFailed", "Sign in as guest failed."), {Words("Okay", "OK")});
    if (!CheckIfNewUser()) return HandOver(StoredId());
    LogInfo("New user.UserId " + user->UserId);
    Preferences().SetString(UserPreferenceTag::UserId, user->UserId);
    HandOver(user->UserId);
  }));
}

// The account may be gone, and with it the only way in.
void NewGameViewModel::OfferToBeginAnew() {
  const PopupButtonInfo login{Words("LoginAccount", "Sign in"), Weakly(this, [this](auto&) { OpenLoginMenu(); })};
  const PopupButtonInfo begin{Words("BeginAnew", "Begin anew"), [](auto&) {
    Service<FirebaseAuthService>()->Forget();
    GameManager::Instance()->Restart();
  }};
  UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) {
    constexpr auto kept = "Somebody has played here with an account, and her wardrobe stays in it. "
                          "Would you like to begin anew, as somebody new?";
    popup.Init(Words("BeginAnew", "Begin anew"), Words("BeginAnewText", kept), begin, login);
  });
}

void NewGameViewModel::SignInProvider(CredentialProvider provider, const std::string& email, const std::string& password,
                                      const std::string& trouble) {
  const auto answered = [this, trouble](NetworkStatus status, const auto& user, const std::string& message) {
    CloseLoadingIcon();
    const std::string why = WordsForTrouble(trouble.empty() ? message : trouble);
    if (status != NetworkStatus::SUCCESS || !user)
      return Apologize(Words("LogInFailed", "Log in failed") + ": " + why, {Words("Okay", "OK")});
    Preferences().SetString(UserPreferenceTag::UserId, user->UserId);
    HandOver(user->UserId);
  };
  ShowLoadingIcon();
  Service<FirebaseAuthService>()->SignInExistingAccountAsync(provider, Weakly(this, answered), email, password);
}

// There is no post on one machine: the letter stays in the server's folder.
void NewGameViewModel::SendLetter(const std::string& email) {
  const auto answered = [this](NetworkStatus status, const std::string& message) {
    CloseLoadingIcon();
    if (status != NetworkStatus::SUCCESS) return Apologize(WordsForTrouble(message), {Words("Okay", "OK")});
    hasLetter_ = true, OnPropertyChanged<&NewGameViewModel::HasLetter>();
    constexpr auto sent = "If this address has an account, there is a letter for it now, in the folder {0}. "
                          "Please enter the code from it, and a new password.";
    const std::string text = Format(Words("LetterWithCode", sent), ProjectPath::SAVE_PATH() + "server/letters");
    UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) {
      popup.Init(Words("NewPassword", "New password"), text, PopupButtonInfo{Words("Okay", "OK")});
    });
  };
  ShowLoadingIcon();
  Service<FirebaseAuthService>()->ResetEmailPassword(email, Weakly(this, answered));
}

// The password may be the new one although only trouble is heard of it: then the answer was lost, and the code is used up.
void NewGameViewModel::TakeNewPassword(const std::string& email, const std::string& code, const std::string& password) {
  ShowLoadingIcon();
  Service<FirebaseAuthService>()->TakeNewPassword(email, code, password, Weakly(this, [=, this](NetworkStatus, const std::string& trouble) {
    CloseLoadingIcon();
    SignInProvider(EmailPassword, email, password, trouble);
  }));
}

// The view

void NewGameView::FinishInit() {
  StartMusic();
  Follow<&NewGameViewModel::ShowMainPage>(MainPage);
  Follow<&NewGameViewModel::ShowLoginMenu>(LoginMenu);
  Follow<&NewGameViewModel::HasLetter>([this](bool isSent) {
    Code->Owner().SetActive(isSent);
    if (!isSent) return;
    Password->SetValue("");  // the one that didn't open the account never becomes the new one
    Password->Placeholder->SetText(Words("NewPassword", "New password"));
  });
  BindButtons();
  ImageExtensions::Fill(*LoadingImage, 0);
  GameManager::Instance()->DelayFrame(2, Weakly(this, [this] {
    Follow<&NewGameViewModel::LoadingImagePath>(LoadingImage, [this] { LoadingPicture::Shown = LoadingImage->Texture; });
  }));
}

void NewGameView::BindButtons() {
  NewGameViewModel& model = ViewModel();
  OnTap<&NewGameView::BtnTerms>([&] { model.OpenTerms(); });
  OnTap<&NewGameView::BtnGoLogin>([&] { model.OpenLoginMenu(); });
  OnTap<&NewGameView::BtnReturnMain>([&] { model.OpenMainPage(); });
  OnTap<&NewGameView::BtnSignInAnonymous>([&] { model.SignInAnonymous(); });
  const auto signIn = [&, this] {
    if (Code->Value().empty()) model.SignInProvider(EmailPassword, Email->Value(), Password->Value());
    else model.TakeNewPassword(Email->Value(), Code->Value(), Password->Value());
  };
  OnTap<&NewGameView::BtnSignInEmail>(signIn);
  OnTap<&NewGameView::BtnForgotPassword>([&, this] { model.SendLetter(Email->Value()); });
  Password->Submitted.Connect(this, [signIn](const std::string&) {
    if (Engine::Instance().Input().IsDown(Key::Enter)) signIn();
  });
  OnTap<&NewGameView::BtnSignInGoogle>([&] { model.SignInProvider(Google); });
  OnTap<&NewGameView::BtnSignInFacebook>([&] { model.SignInProvider(Facebook); });
  OnTap<&NewGameView::BtnSignInApple>([&] { model.SignInProvider(Apple); });
  Or->SetActive(false);
  for (const auto& [button, provider] : {std::pair(BtnSignInGoogle, Google), {BtnSignInFacebook, Facebook}, {BtnSignInApple, Apple}}) {
    button->SetLabel(Format(Words("ContinueWithFormat", "Continue with {0}"), NameOf(provider)));
    button->Owner().SetActive(FirebaseAuthService::IsOffered(provider));
    if (button->Owner().ActiveSelf()) Or->SetActive(true);
  }
}
