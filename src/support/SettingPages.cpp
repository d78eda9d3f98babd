#include "base/Format.h"
#include "base/Log.h"
#include "data/GlobalNamingText.h"
#include "data/LocalizationService.h"
#include "inbox/InBoxService.h"
#include "inbox/PolljoyService.h"
#include "platform/Address.h"
#include "player/UserDataService.h"
#include "player/UserPreferenceService.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseCrashlyticsService.h"
#include "shell/GameManager.h"
#include "shell/MobileNotificationService.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "support/CustomerService.h"
#include "support/SettingView.h"
#include "ui/UIViewController.h"

namespace {

void SwitchSound(bool isOn) {
  Service<UserPreferenceService>()->SetBool(UserPreferenceTag::SoundEnabled, isOn);
  SoundManager::Instance()->CanPlaySound = isOn;
  SoundManager::Instance()->PlayBackgroundMusic();
}

// What was planned before counts no more.
void SwitchReminders(bool) { Service<MobileNotificationService>()->ReScheduleAllNotification(); }

void OpenAnswers() {
  const std::string& language = LocalizationService::SelectedLanguage().Tag;
  OpenAddress(Format("{0}cloud/faq/{1}.html", BuildManager::Info().Endpoints.USER_CONTENT_PATH, language));
}

// The game begins anew, since every open screen has its words already.
void Speak(const Tovani::KIV::Localization::LanguageInfo& language) {
  GameManager::Instance()->SetLanguageDB(language, nullptr, [] {
    FirebaseCrashlyticsService::Log("SetLanguageDB debug 01");
    Safely("the inbox in another language",
           [] { FirebaseCrashlyticsService::Log(Format("SetLanguageDB debug 02:{0}", InBoxService::RenewTexts())); });
    FirebaseCrashlyticsService::Log("SetLanguageDB debug 03");
    GameManager::Instance()->Restart();
    FirebaseCrashlyticsService::Log("SetLanguageDB debug 04");
  });
}

}  // namespace

// Rows

SettingViewModel::Row SettingViewModel::CreateElement(std::string title, std::string icon, std::function<void()> onTap, bool opensPage) {
  const auto row = std::make_shared<SettingElementViewModel>();
  row->Title = std::move(title), row->TitleIcon = std::move(icon), row->ShowEnterIcon = opensPage;
  row->OnClicked = [onTap = std::move(onTap)](auto&) { onTap(); };
  return row;
}

SettingViewModel::Row SettingViewModel::CreateToggleElement(std::string title, std::string icon, const char* setting,
                                                            std::function<void(bool)> onChanged) {
  const auto row = CreateElement(std::move(title), std::move(icon), nullptr);
  row->ShowToggle = true;
  row->SetIsOn(Service<::UserDataService>()->GetSetting(setting));
  row->OnClicked = [setting, onChanged = std::move(onChanged)](SettingElementViewModel& toggle) {
    toggle.SetIsOn(!toggle.IsOn());
    Service<::UserDataService>()->SetSetting(setting, toggle.IsOn());
    onChanged(toggle.IsOn());
  };
  return row;
}

// Pages

void SettingViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  CreateMainPage();
}

std::string SettingViewModel::Title() const { return OnShowMoreSetting() ? GlobalNamingText()->Read("MoreSetting") : title_; }

void SettingViewModel::Show(std::string title, SettingRows::Items rows, std::function<void()> back) {
  title_ = std::move(title), rows_ = std::move(rows), OnBackBtnClickedAction = std::move(back);
  OnPropertyChanged<&SettingViewModel::Title>();
  OnPropertyChanged<&SettingViewModel::SettingElementVMList>();
  OnPropertyChanged<&SettingViewModel::LoggedInfo>();
}

void SettingViewModel::Open(Panel panel) {
  panel_ = panel;
  OnPropertyChanged<&SettingViewModel::Title>();
  OnPropertyChanged<&SettingViewModel::OnShowMoreSetting>();
  OnPropertyChanged<&SettingViewModel::OnShowLoginMenu>();
  OnPropertyChanged<&SettingViewModel::OnShowLogoutMenu>();
}

void SettingViewModel::CreateMainPage() {
  const auto texts = GlobalNamingText();
  const bool isGuest = Provider() == CredentialProvider::Anonymous;
  const auto language = CreateElement(texts->Language(), "setting_language", [this] { CreateLanguagePage(); }, true);
  language->Value = ::LocalizationService::SelectedLanguage().DisplayName;
  SettingRows::Items rows{
      CreateToggleElement(texts->Sound(), "setting_sound", SOUND_EFFECT, SwitchSound), language,
      CreateElement(texts->Notification(), "setting_notification", [this] { CreateNotificationPage(); }, true),
      CreateElement(texts->EmailUs(), "setting_mail", EmailUs), CreateElement(texts->FAQ(), "FAQ", OpenAnswers),
      CreateElement(texts->Read("MoreSetting"), "account_icons_more", [this] { Open(Panel::More); }, true)};
  if (isGuest) rows.push_back(CreateElement(texts->CreateAccount(), "account_icons_create_account", [this] { Open(Panel::Login); }));
  else rows.insert(rows.begin(), CreateElement(texts->SignOut(), "account_icons_log_out", [this] { Open(Panel::Logout); }));

  moreRows_ = {CreateElement(texts->Read("DeleteAccount"), "account_icons_delete_account", [this] { DeleteAccount(); })};
  if (isGuest)
    moreRows_.insert(moreRows_.begin(),
                     CreateElement(texts->Read("SignInExisting"), "account_icons_existing_account", [this] { SigninExisting(); }));
  OnPropertyChanged<&SettingViewModel::SettingElementVM2List>();
  Show(texts->Settings(), std::move(rows), [this] { UIViewController::Instance().CloseView(this, true); });
}

void SettingViewModel::CreateLanguagePage() {
  SettingRows::Items rows;
  for (const auto& language : ::LocalizationService::SupportLanguages())
    rows.push_back(CreateElement(language.DisplayName, "", [language] { Speak(language); }, true));
  Show(GlobalNamingText()->Language(), std::move(rows), [this] { CreateMainPage(); });
}

void SettingViewModel::CreateNotificationPage() {
  const auto texts = GlobalNamingText();
  Show(texts->Notification(),
       {CreateToggleElement(texts->NotificationNewChallengeSetting(), "", NOTIFICATION_START_CHALLENGE, SwitchReminders),
        CreateToggleElement(texts->NotificationVotingSetting(), "", NOTIFICATION_VOTE_CHALLENGE, SwitchReminders),
        CreateToggleElement(texts->NotificationResultSetting(), "", NOTIFICATION_RESULT_CHALLENGE, SwitchReminders)},
       [this] { CreateMainPage(); });
}

void SettingViewModel::EmailUs() {
  CustomerService::WithLogs([](const auto& logs) { Service<CustomerService>()->SendOtherSuggestionsEmail(logs); });
}

void SettingViewModel::OnSettingTitleBtnClicked() {
  LogInfo("did: " + PolljoyService::Tag());
  Service<InBoxService>()->GetInBoxList();
}
