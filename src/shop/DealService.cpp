#include "shop/DealService.h"

#include <algorithm>

#include "data/AppDataService.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "shop/DealThemeObject.h"
#include "shop/IAPManager.h"

// Level 2 comes with the second challenge.
bool DealService::AreOffered() {
  return Player().UserLevel() > 1 || std::ranges::any_of(Player().DealThemeObjectList, [](const auto& state) { return state->IsPurchased; });
}

std::vector<std::shared_ptr<DealThemeObject>> DealService::ActiveDealThemeObjectList() {
  auto states = Player().DealThemeObjectList;
  const DateTime now = TimeManager::Instance()->CurrentTime();
  std::erase_if(states, [now](const auto& state) { return state->IsPurchased || !state->IsActive(now); });
  std::ranges::stable_sort(states, std::greater(), [](const auto& state) { return state->StartDate; });
  return states;
}

DealService::Themes DealService::ActiveDealThemeList() {
  Themes themes;
  for (const auto& state : ActiveDealThemeObjectList())
    if (const auto theme = Service<AppDataService>()->GetDealTheme(state->DealThemeId)) themes.push_back(theme);
  return themes;
}

DealService::Theme DealService::GetDealTheme(int id) {
  const auto theme = id > 0 ? Service<AppDataService>()->GetDealTheme(id) : nullptr;
  const auto state = theme ? theme->DealThemeObject() : nullptr;
  return state && state->IsPurchased ? nullptr : theme;
}

DealService::Theme DealService::NUXTheme() { return Service<AppDataService>()->GetDealTheme(1); }

namespace {

EventParameters ParametersOf(const DealService::Deal& deal) {
  return {{"dealName", deal.DealName()}, {"dealID", ToText(deal.DealId)}, {"dealPriceUSD", deal.Price.value_or("")}};
}

}  // namespace

EventParameters DealService::GetLatestDealParams(const Themes& themes) {
  const auto deals = themes.empty() ? std::vector<std::shared_ptr<Deal>>() : themes.front()->DealList();
  return deals.empty() ? EventParameters() : ParametersOf(*deals.front());
}

EventParameters DealService::GetLatestDealParams(int dealId) {
  const auto deal = dealId > 0 ? Service<AppDataService>()->GetDeal(dealId) : nullptr;
  const auto states = deal ? ActiveDealThemeObjectList() : decltype(ActiveDealThemeObjectList())();
  const bool isOnOffer = std::ranges::any_of(states, [&](const auto& state) { return state->DealThemeId == deal->DealThemeId; });
  return isOnOffer ? ParametersOf(*deal) : EventParameters();
}

std::string DealService::GetDealLocalizedPrice(const Deal& deal) {
  return IAPManager::PriceOf(deal.Sku.value_or(""), deal.Price.value_or(""));
}
