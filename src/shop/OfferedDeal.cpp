#include "shop/OfferedDeal.h"

#include "data/AppDataService.h"
#include "data/db/DealTheme.h"
#include "dressup/ProductScreens.h"
#include "shell/ServiceManager.h"
#include "shop/DealThemeObject.h"

std::shared_ptr<Tovani::KIV::DB::DealTheme> OfferedDeal(int dealThemeId) {
  const auto theme = Service<AppDataService>()->GetDealTheme(dealThemeId);
  const auto state = theme ? theme->DealThemeObject() : nullptr;
  return state && !state->IsPurchased && ProductScreens::Deals ? theme : nullptr;
}
