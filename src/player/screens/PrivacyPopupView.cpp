#include "player/screens/PrivacyPopupView.h"

#include "base/Format.h"
#include "base/Json.h"
#include "data/LocalizationService.h"
#include "engine/loop/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutType.h"
#include "engine/ui/Ui.h"
#include "platform/Address.h"
#include "shell/BuildManager.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/ServiceManager.h"
#include "ui/UIViewController.h"

static const Registered<PrivacyPopupView> registered;

namespace {

// The setting has a text for each language, English for those that have none; or one plain text for everybody.
std::string InHerLanguage(std::string setting) {
  const JsonText texts(setting);
  texts.Root()["en"].Read(setting);
  texts.Root()[LocalizationService::SelectedLanguage().Tag].Read(setting);
  return setting;
}

}  // namespace

void PrivacyPopupViewModel::OnViewShowing() {
  BaseViewModel::OnViewShowing();
  using Setting = FirebaseRemoteConfigService::Tag;
  Text = InHerLanguage(Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(Setting::PRIVACY_TEXT));
}

void PrivacyPopupViewModel::OpenLink(const std::string& name) {
  const std::string* page = BuildManager::Info().PrivacyPages.Find(name);
  if (!page) return LogError("The privacy text links to " + name + ", which has no page.");
  LogInfo(Format("URL clicked: {0}   ==>   url={1}", name, *page));
  OpenAddress(*page);
}

void PrivacyPopupView::FinishInit() {
  const auto close = [this] { UIViewController::Instance().CloseView(&ViewModel()); };
  OnTap<&PrivacyPopupView::CloseBtn>(close);
  OnTap<&PrivacyPopupView::ConfirmBtn>(close);
  Follow<&PrivacyPopupViewModel::Text>(Text);
}

void PrivacyPopupView::OnPointerClick(const PointerEvent& event) {
  const auto at = ScreenToLocal(Text->Rect(), event.at);
  if (!at || Engine::Instance().Ui().GraphicAt(event.at) != Text) return;  // a line that has scrolled out opens nothing
  const Rect box = Text->Rect().Rect();
  const auto layout = Text->Layout();
  for (const auto& link : layout->Links())
    if (link.box.Contains(*at - Vec2{box.x, box.y})) return PrivacyPopupViewModel::OpenLink(link.name);
}
