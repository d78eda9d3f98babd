#pragma once
#include "engine/ui/InputField.h"
#include "player/signin/CredentialProvider.h"
#include "startup/Entrance.h"
#include "support/SettingElementView.h"

class PopupViewModel;

class BuildInfo;
namespace Tovani::KIV::Localization { struct LanguageInfo; }

// What the player decides about the game: sound, language, reminders, and the account that keeps her wardrobe.
class SettingViewModel : public BaseViewModel {
 public:
  static constexpr const char *SOUND_EFFECT = "SOUND_EFFECT", *NOTIFICATION_START_CHALLENGE = "NOTIFICATION_START_CHALLENGE",
                              *NOTIFICATION_VOTE_CHALLENGE = "NOTIFICATION_VOTE_CHALLENGE",
                              *NOTIFICATION_RESULT_CHALLENGE = "NOTIFICATION_RESULT_CHALLENGE";

  // The page that is open
  std::string Title() const;
  const SettingRows::Items& SettingElementVMList() const { return rows_; }
  const SettingRows::Items& SettingElementVM2List() const { return moreRows_; }  // of the panel for what is done once
  void CreateMainPage();
  void CreateLanguagePage();
  void CreateNotificationPage();
  void OnBackBtnClicked() { OnBackBtnClickedAction(); }
  std::function<void()> OnBackBtnClickedAction = [] {};

  // What lies over it
  bool OnShowMoreSetting() const { return panel_ == Panel::More; }
  bool OnShowLoginMenu() const { return panel_ == Panel::Login; }
  bool OnShowLogoutMenu() const { return panel_ == Panel::Logout; }
  void ClosePanel() { Open(Panel::None); }

  // The account. An address is looked up first; once it was found free, the same button asks for the password.
  static CredentialProvider Provider();  // with which she is signed in
  std::string LoggedInfo() const;
  static std::string NameOfProvider(CredentialProvider provider);  // in the player's language
  bool HasEmailChecked() const { return hasEmailChecked_; }
  void ForgetEmail() { SetHasEmailChecked(false); }
  void CreateEmail(const std::string& email, const std::string& password);
  void CreateAccount(CredentialProvider provider, const std::string& email = "", const std::string& password = "");
  void LogOut();
  void DeleteAccount();
  void SigninExisting();  // leaves the guest behind

  static void EmailUs();  // with her logs and a copy of her record
  static void OnSettingTitleBtnClicked();  // for the support: names this device, and looks for messages

  void OnViewShowing() override;

 private:
  enum class Panel { None, More, Login, Logout };
  using Row = std::shared_ptr<SettingElementViewModel>;
  void Open(Panel panel);
  void Show(std::string title, SettingRows::Items rows, std::function<void()> back);
  static Row CreateElement(std::string title, std::string icon, std::function<void()> onTap, bool opensPage = false);
  static Row CreateToggleElement(std::string title, std::string icon, const char* setting, std::function<void(bool)> onChanged);
  void SetHasEmailChecked(bool isChecked);
  void TellSuccess();
  std::function<void(PopupViewModel&)> Leaving();  // the panel, when a popup has been read

  std::string title_;
  SettingRows::Items rows_, moreRows_;
  Panel panel_ = Panel::None;
  bool hasEmailChecked_ = false;
};

class SettingView : public UIView<SettingViewModel>, public IStage {
 public:
  static constexpr UILayer Layer = UILayer::Overlay;  // below the top bar, whose purse opens over it

  Ref<RawImage> Picture;
  Ref<::Text> Title, BuildVersion, dbVersion, CurrentlyLoggedText;
  Ref<Button> BackBtn, BackMainSettingBtn, SettingTitleButton;
  Ref<Object> MainSetting, MoreSetting;
  Ref<SettingRows> SettingList, Setting2List;

  Ref<Object> LinkAccount, LoginMenu, LoginEmail, PasswordRow, SignOut;
  Ref<InputField> Email, Password;
  Ref<::Text> CharLimitText, ContinueEmail, ContinueGoogle, ContinueFacebook, ContinueApple;
  Ref<Button> BtnGoEmail, BtnCreateGoogle, BtnCreateFacebook, BtnCreateApple, BtnReturnSetting, BtnCreateEmail, BtnReturnFromEmail,
      BtnSignOut, BtnReturnSetting2;
  struct Fields : ViewFields<&SettingView::Picture, &SettingView::Title, &SettingView::BuildVersion, &SettingView::dbVersion,
                             &SettingView::CurrentlyLoggedText, &SettingView::BackBtn, &SettingView::BackMainSettingBtn,
                             &SettingView::SettingTitleButton, &SettingView::MainSetting, &SettingView::MoreSetting,
                             &SettingView::SettingList, &SettingView::Setting2List, &SettingView::LinkAccount,
                             &SettingView::LoginMenu, &SettingView::LoginEmail, &SettingView::PasswordRow, &SettingView::SignOut,
                             &SettingView::Email, &SettingView::Password, &SettingView::CharLimitText, &SettingView::ContinueEmail,
                             &SettingView::ContinueGoogle, &SettingView::ContinueFacebook, &SettingView::ContinueApple,
                             &SettingView::BtnGoEmail, &SettingView::BtnCreateGoogle, &SettingView::BtnCreateFacebook,
                             &SettingView::BtnCreateApple, &SettingView::BtnReturnSetting, &SettingView::BtnCreateEmail,
                             &SettingView::BtnReturnFromEmail, &SettingView::BtnSignOut, &SettingView::BtnReturnSetting2> {};

  void FinishInit() override;
  static std::string GetFileName(const BuildInfo& details);  // "1.4.2_r_bc57"

 private:
  void ShowVersions();
  void BindAccount();
  void ShowEmailForm(bool isShown);
};
