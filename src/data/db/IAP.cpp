#include "data/db/IAP.h"

#include "base/Format.h"
#include "core/extensions/StringExtensions.h"
#include "rewards/CurrencyTool.h"
#include "rewards/RewardManager.h"

namespace Tovani::KIV::DB {

::CurrencyType IAP::CurrencyType() const {
  const bool gems = StringExtensions::ToLower(Currency.value_or("")).find("gem") != std::string::npos;
  return gems ? ::CurrencyType::CURRENCY_GEM : ::CurrencyType::CURRENCY_COIN;
}
::RewardType IAP::RewardType() const { return RewardManager::GetRewardType(Currency.value_or("")); }
std::string_view IAP::CurrencyIcon() const { return CurrencyTool::GetCurrencyIcon(CurrencyType()); }
std::string_view IAP::CurrencyDetailIcon() const { return CurrencyTool::GetCurrencyIconDetail(CurrencyType()); }
std::string IAP::ImagePath() const { return Format("Images/2x/IAP/{0}.etc2.pvr", IAPId); }

}  // namespace Tovani::KIV::DB
