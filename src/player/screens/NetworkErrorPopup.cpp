#include "player/screens/NetworkErrorPopup.h"

#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/db/Popup.h"
#include "shell/ServiceManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

void NetworkErrorPopup::Show(std::function<void()> retry) {
  const auto catalogue = Service<AppDataService>().Get();
  const auto row = catalogue ? catalogue->GetPopup(PopupTag::PopupNetworkError) : nullptr;
  if (!row) return;
  UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) {
    const auto cancel = retry ? std::optional(PopupButtonInfo{GlobalNamingText::InUse()->Cancel()}) : std::nullopt;
    const auto again = [retry](auto&) { if (retry) retry(); };
    popup.Init(row->Title(), "\n" + row->Text() + "\n", PopupButtonInfo{row->ButtonText(), again}, cancel);
  });
}
