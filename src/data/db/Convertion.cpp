/*
 * Reads the two currency names of an offer as enums and finds their icons. Each name can be read
 * in two ways, as a RewardType or as a CurrencyType, and the icons go by the second.
 */
#include "data/db/Convertion.h"

#include "base/Format.h"
#include "rewards/CurrencyTool.h"
#include "rewards/RewardManager.h"

namespace Tovani::KIV::DB {

// A missing name is passed on as empty text, here and in the three methods below.
RewardType Convertion::SourceRewardTypeEnum() const { return RewardManager::GetRewardType(SourceType.value_or("")); }
RewardType Convertion::TargetRewardTypeEnum() const { return RewardManager::GetRewardType(TargetType.value_or("")); }
CurrencyType Convertion::SourceTypeEnum() const { return CurrencyTool::GetCurrencyType(SourceType.value_or("")); }
CurrencyType Convertion::TargetTypeEnum() const { return CurrencyTool::GetCurrencyType(TargetType.value_or("")); }

std::string_view Convertion::SourceTypeEnumCurrencyIcon() const { return CurrencyTool::GetCurrencyIcon(SourceTypeEnum()); }
std::string_view Convertion::SourceTypeEnumCurrencyIconDetail() const {
  return CurrencyTool::GetCurrencyIconDetail(SourceTypeEnum());
}
std::string_view Convertion::TargetCurrencyIcon() const { return CurrencyTool::GetCurrencyIcon(TargetTypeEnum()); }
std::string_view Convertion::TargetCurrencyIconDetail() const { return CurrencyTool::GetCurrencyIconDetail(TargetTypeEnum()); }

std::string Convertion::ImagePath() const {
  // A path that was set wins; otherwise offer 3 shows Images/2x/Convertion/3.etc2.pvr.
  return imagePath_.empty() ? Format("Images/2x/Convertion/{0}.etc2.pvr", ConvertionId) : imagePath_;
}

}  // namespace Tovani::KIV::DB
