#include "support/SettingView.h"

#include "base/Format.h"
#include "core/extensions/ImageExtensions.h"
#include "data/AppDataService.h"
#include "data/GeneralConfigTag.h"
#include "data/GlobalNamingText.h"
#include "data/db/GeneralConfig.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "player/UserPreferenceService.h"
#include "player/signin/FirebaseAuthService.h"
#include "shell/BuildManager.h"
#include "shell/GameManager.h"
#include "shell/LoadingPicture.h"
#include "shell/ProjectPath.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "ui/Sample.h"

static const Registered<SettingView> registered;
static const Sample<SettingView> sample([](auto&) {});
static const Entrance<MainButton::Setting> entrance(IStage::Show<SettingView>);

void SettingView::FinishInit() {
  CustomBinding<RawImage>::OnValueChanged(*Picture, LoadingPicture::Name, [this] {
    Picture->Owner().SetActive(Picture->Texture != nullptr);
    ImageExtensions::Fill(*Picture, 0);
  });
  ShowVersions();
  Follow<&SettingViewModel::Title>(Title);
  Follow<&SettingViewModel::SettingElementVMList>(SettingList);
  Follow<&SettingViewModel::SettingElementVM2List>(Setting2List);
  Follow<&SettingViewModel::OnShowMoreSetting>(MoreSetting);
  Follow<&SettingViewModel::OnShowMoreSetting>([this](bool isMore) { MainSetting->SetActive(!isMore); });
  OnTap<&SettingView::BackBtn>([this] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    ViewModel().OnBackBtnClicked();
  });
  OnTap<&SettingView::BackMainSettingBtn>([this] { ViewModel().ClosePanel(); });
  OnTap<&SettingView::SettingTitleButton>(&SettingViewModel::OnSettingTitleBtnClicked);
  BindAccount();
}

std::string SettingView::GetFileName(const BuildInfo& details) {
  const bool isTest = ProjectPath::IsTestLocation(details.LoadLocation) || ProjectPath::IsTestLocation(details.ContestServerLocation);
  return Format("{0}_{1}{2}_bc{3}", details.ApplicationVersion, isTest || GameManager::DebugMode ? "d" : "r",
                GameManager::CheatMode ? "c" : "", details.BundleVersionCode);
}

void SettingView::ShowVersions() {
  const auto hash = Service<AppDataService>()->GetGeneralConfig(GeneralConfigTag::AppDbHash);
  BuildVersion->SetText("bv: " + GetFileName(BuildManager::Info()));
  dbVersion->SetText(Format("db: {0}_{1}", Service<UserPreferenceService>()->GetString(UserPreferenceTag::DatabaseVersion),
                            hash ? hash->Value.value_or("") : "0"));
}

// Each time it begins with the address.
void SettingView::ShowEmailForm(bool isShown) {
  ViewModel().ForgetEmail();
  Password->SetValue("");
  LoginMenu->SetActive(!isShown);
  LoginEmail->SetActive(isShown);
}

void SettingView::BindAccount() {
  SettingViewModel& model = ViewModel();
  using enum CredentialProvider;
  const struct { Ref<Button> button; Ref<::Text> label; CredentialProvider provider; } ways[] = {
      {BtnGoEmail, ContinueEmail, EmailPassword}, {BtnCreateGoogle, ContinueGoogle, Google},
      {BtnCreateFacebook, ContinueFacebook, Facebook}, {BtnCreateApple, ContinueApple, Apple}};
  for (const auto& [button, label, provider] : ways) {
    label->SetText(Format(model.GlobalNamingText()->ContinueWithFormat(), model.NameOfProvider(provider)));
    button->Owner().SetActive(FirebaseAuthService::IsOffered(provider));
  }
  Follow<&SettingViewModel::LoggedInfo>(CurrentlyLoggedText);
  Follow<&SettingViewModel::OnShowLoginMenu>([this](bool isShown) {
    LinkAccount->SetActive(isShown);
    ShowEmailForm(false);
  });
  Follow<&SettingViewModel::OnShowLogoutMenu>(SignOut);
  Follow<&SettingViewModel::HasEmailChecked>(PasswordRow);
  Follow<&SettingViewModel::HasEmailChecked>(ActiveOf(CharLimitText));
  Follow<&SettingViewModel::HasEmailChecked>([this](bool isChecked) { Email->Owner().SetActive(!isChecked); });

  OnTap<&SettingView::BtnGoEmail>([this] { ShowEmailForm(true); });
  OnTap<&SettingView::BtnReturnFromEmail>([this] { ShowEmailForm(false); });
  const auto create = [&, this] { model.CreateEmail(Email->Value(), Password->Value()); };
  OnTap<&SettingView::BtnCreateEmail>(create);
  for (const auto& field : {Email, Password})
    field->Submitted.Connect(this, [create](const std::string&) {
      if (Engine::Instance().Input().IsDown(Key::Enter)) create();
    });
  OnTap<&SettingView::BtnCreateGoogle>([&] { model.CreateAccount(Google); });
  OnTap<&SettingView::BtnCreateFacebook>([&] { model.CreateAccount(Facebook); });
  OnTap<&SettingView::BtnCreateApple>([&] { model.CreateAccount(Apple); });
  OnTap<&SettingView::BtnReturnSetting>([&] { model.ClosePanel(); });
  OnTap<&SettingView::BtnSignOut>([&] { model.LogOut(); });
  OnTap<&SettingView::BtnReturnSetting2>([&] { model.ClosePanel(); });
}
