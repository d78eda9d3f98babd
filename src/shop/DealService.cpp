#include "shop/DealService.h"

#include <algorithm>

#include "data/AppDataService.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/Product.h"
#include "player/UserDataService.h"
#include "shell/ServiceManager.h"
#include "shell/TimeManager.h"
#include "shop/DealThemeObject.h"

using Tovani::KIV::DB::DealTheme;

namespace {

constexpr int UsualHours = 48;

DateTime Now() { return TimeManager::Instance()->CurrentTime(); }

DateTime EndFromNow(const DealTheme& theme) {
  if (theme.Duration > 0) return Now().AddHours(theme.Duration);
  const bool isOver = theme.EndDay > DateTime::Min() && theme.EndDay <= Now();
  return isOver ? theme.EndDay : Now().AddHours(UsualHours);
}

void Read(const DealTheme& theme) {
  auto state = theme.DealThemeObject();
  if (!state || !state->IsActive(Now())) state = std::make_shared<DealThemeObject>(theme.DealThemeId, Now(), EndFromNow(theme));
  state->HasRead = true;
  Service<UserDataService>()->UpdateDealThemeObject(state);
}

}  // namespace

DealService::Themes DealService::ActiveDealThemeList() {
  auto states = Popup ? Service<UserDataService>()->UserData->DealThemeObjectList : decltype(UserData::DealThemeObjectList)();
  std::erase_if(states, [now = Now()](const auto& state) { return state->IsPurchased || !state->IsActive(now); });
  std::ranges::stable_sort(states, std::greater(), [](const auto& state) { return state->StartDate; });
  Themes themes;
  for (const auto& state : states)
    if (const auto theme = Service<AppDataService>()->GetDealTheme(state->DealThemeId)) themes.push_back(theme);
  return themes;
}

DealService::Theme DealService::GetDealTheme(int id) {
  const auto theme = Popup && id > 0 ? Service<AppDataService>()->GetDealTheme(id) : nullptr;
  const auto state = theme ? theme->DealThemeObject() : nullptr;
  return state && state->IsPurchased ? nullptr : theme;
}

EventParameters DealService::GetLatestDealParams(const Themes& themes) {
  const auto deals = themes.empty() ? std::vector<std::shared_ptr<Tovani::KIV::DB::Deal>>() : themes.front()->DealList();
  if (deals.empty()) return {};
  return {{"dealName", deals.front()->DealName()},
          {"dealID", ToText(deals.front()->DealId)},
          {"dealPriceUSD", deals.front()->Price.value_or("")}};
}

void DealService::Show(const Themes& themes, Visit visit) {
  if (themes.empty() || !GetDealTheme(themes.front()->DealThemeId)) return;
  Read(*themes.front());
  Popup(themes, std::move(visit));
}

void DealService::Show(const Tovani::KIV::DB::Product& product, Visit visit) {
  if (const auto deal = product.Deal()) Show(deal->DealTheme(), std::move(visit));
}
