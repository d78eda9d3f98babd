#include <algorithm>

#include "base/Format.h"
#include "contest/ContestLists.h"
#include "contest/ContestView.h"
#include "data/db/Contest.h"
#include "data/db/DealTheme.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "shop/DealBannerView.h"
#include "shop/DealService.h"
#include "shop/DealThemeObject.h"
#include "ui/UIViewController.h"

namespace {

// Of those with money alone, the one that ends earliest in a month.
DealService::Theme ThemeOfMoney() {
  auto themes = DealService::ActiveDealThemeList();
  std::erase_if(themes, [](const auto& theme) { return theme->ItemCount() > 0; });
  const auto first = std::ranges::min_element(themes, {}, [](const auto& theme) { return theme->DealThemeObject()->EndDate.Day(); });
  return first == themes.end() ? nullptr : *first;
}

void ShowButton(ContestView& lobby, std::string& shown) {
  const DealService::Theme theme = ThemeOfMoney();
  const std::string uid = theme ? Format("deal:{0}", theme->DealThemeId) : "";
  if (uid == shown) return;
  if (!shown.empty()) lobby.RemoveDynamicButton(shown);
  shown = uid;
  if (!theme) return;
  const auto open = [theme] { DealService::Show(theme); };
  const TimeSpan left = theme->DealThemeObject()->EndDate - TimeManager::Instance()->CurrentTime();
  lobby.AddDynamicButton(uid, theme->IconImagePath(), open, left);
  LobbyButtons::ShowOnceADay(lobby, uid, open);
}

// Clothes for an open contest are on offer as long as it is.
void StartThemesOf(const ContestLists::List& contests) {
  if (contests)
    DealService::Init([contests = *contests] {
      for (const auto& contest : contests)
        if (contest->TargetDealThemeId > 0) DealService::AddNewDealTheme(contest->TargetDealThemeId);
    });
}

const LobbyButtons buttons([](ContestView& lobby) {
  UIViewController::Instance().LoadView<DealBannerView>(nullptr, &lobby, &*lobby.ContestListLayout);
  lobby.Follow<&UserData::DealThemeObjectList>(Player(),
                                               [&lobby, shown = std::make_shared<std::string>()] { ShowButton(lobby, *shown); });
  if (const auto contests = Service<ContestLists>().Get()) lobby.Follow<&ContestLists::Active>(*contests, StartThemesOf);
});

}  // namespace
