#pragma once
#include "data/LocalizationService.h"
#include "shell/ServiceManager.h"

// What the player's language has for a row of the game:  Localized<&LocalizationService::GetBattleById>(BattleId)
// None, or an empty text, as long as no language is open.
template <auto Get>
auto Localized(int id) {
  const auto service = Service<LocalizationService>().Get();
  using Found = decltype((service.get()->*Get)(id));
  return service ? (service.get()->*Get)(id) : Found();
}

template <auto Text, class Row>
std::string TextOf(const std::shared_ptr<Row>& row) { return row ? (row.get()->*Text).value_or("") : ""; }
