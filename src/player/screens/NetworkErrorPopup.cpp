#include "player/screens/NetworkErrorPopup.h"

#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/PopupTag.h"
#include "data/db/Popup.h"
#include "shell/ServiceManager.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

void NetworkErrorPopup::Show(std::function<void()> retry, std::function<void()> cancel) {
  const auto catalogue = Service<AppDataService>().Get();
  const auto row = catalogue ? catalogue->GetPopup(PopupTag::PopupNetworkError) : nullptr;
  if (!row) return;
  UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) {
    const auto choice = [](std::string text, std::function<void()> action) {
      return PopupButtonInfo{std::move(text), [action](auto&) { if (action) action(); }};
    };
    const auto no = retry ? std::optional(choice(GlobalNamingText::InUse()->Cancel(), cancel)) : std::nullopt;
    popup.Init(row->Title(), "\n" + row->Text() + "\n", choice(row->ButtonText(), retry), no);
  });
}
