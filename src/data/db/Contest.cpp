/*
 * Turns a contest's raw columns into what the screens show: marked-up descriptions, picture paths,
 * prizes and the player's entry. Pictures go through ImageId(), so a rerun borrows those of the
 * earlier contest. Prizes go from a currency name to a RewardType, which picks a remote rate, and
 * AtTodaysRate() multiplies and rounds. The entry is looked up among the player's records first
 * and made from this contest if there is none.
 */
#include "data/db/Contest.h"

#include <cmath>

#include "base/Format.h"
#include "base/Parse.h"
#include "messages/ContestEntityInfo.h"
#include "core/extensions/StringExtensions.h"
#include "data/AppDataService.h"
#include "player/PlayerRecord.h"
#include "rewards/RewardManager.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"

namespace Tovani::KIV::DB {

void Contest::SetInt(std::string_view member, std::int32_t value) {
  // A server-only member is skipped without an error, so RewardAmount keeps its value when a table
  // row is read into this contest.
  if (!SQLite::mapping::Lists<ServerOnly>(member)) Assign(member, value);
}
void Contest::SetString(std::string_view member, std::optional<std::string> value) {
  if (!SQLite::mapping::Lists<ServerOnly>(member)) Assign(member, std::move(value));
}

std::string Contest::ConvertToRichText(const std::optional<std::string>& text) const {
  if (text) return StringExtensions::ReplaceAll(StringExtensions::ReplaceAll(*text, "/", "<b>"), "\\\\", "</b>");
  LogError("A contest has no description");
  GameManager::LogWarning(Format("{0} error.", ContestId));
  return {};
}

// A missing or unreadable id gives 0, which ImageId() takes to mean that the contest is no rerun.
int Contest::RerunIdInt() const { return ParseInt(rerunId.value_or("")).value_or(0); }
// For contest 120 with rerunId "45" this is Contest/moodboard/45.etc2.pvr; without a rerun id it
// is 120.etc2.pvr.
std::string Contest::MoodboardBg() const { return Format("Contest/moodboard/{0}.etc2.pvr", ImageId()); }
std::string Contest::FashionBg() const { return Format("Contest/fashion/{0}.etc2.pvr", ImageId()); }
std::string Contest::MoodboardIcon() const { return Format("Contest/moodboard/icon/{0}.etc2.pvr", ImageId()); }
std::string Contest::TipImage() const { return Format("Contest/tip/{0}.etc2.pvr", ImageId()); }
std::string Contest::MoodboardPath() const { return "Images/2x/" + MoodboardBg(); }
std::string Contest::FashionPath() const { return "Images/2x/" + FashionBg(); }
std::string Contest::MoodboardIconPath() const { return "Images/2x/" + MoodboardIcon(); }
std::string Contest::TipImagePath() const { return "Images/2x/" + TipImage(); }

// Uses ContestId and not ImageId(), so a rerun has a top ten apart from that of the contest it
// repeats.
std::string Contest::ContestTopTenKey() const { return Format("contest_{0}_top_ten", ContestId); }

RewardType Contest::ParticipantCurrencyType() const { return RewardManager::GetRewardType(ParticipantCurrency.value_or("")); }
RewardType Contest::GoodCurrencyType() const { return RewardManager::GetRewardType(GoodCurrency.value_or("")); }
RewardType Contest::RewardProductType() const {
  const auto named = RewardManager::GetRewardType(RewardProductTypeString.value_or(""));
  // A type that was named wins. Only when there is none does a product id of 1 or more make the
  // reward a product.
  return named == RewardType::None && RewardProductID >= 1 ? RewardType::Product : named;
}

namespace {

using Tag = FirebaseRemoteConfigService::Tag;

float Rate(Tag tag) {
  const auto rate = ParseFloat(Service<FirebaseRemoteConfigService>()->GetConfigStringValueByTag(tag));
  // A rate that is missing, unreadable, infinite or not a number counts as 1 and leaves the prize
  // as it is. A NaN must not get further, since the clamp in AtTodaysRate() wouldn't stop it.
  return rate && std::isfinite(*rate) ? *rate : 1;
}

}  // namespace

float Contest::ContestCoinMultiplier() const {
  return Rate(Premium ? Tag::PREMIUM_CONTEST_REWARD_COINS_MULTIPLE : Tag::CONTEST_REWARD_COINS_MULTIPLE);
}
float Contest::ContestGemMultiplier() const {
  return Rate(Premium ? Tag::PREMIUM_CONTEST_REWARD_GEMS_MULTIPLE : Tag::CONTEST_REWARD_GEMS_MULTIPLE);
}
float Contest::ContestTicketMultiplier() const {
  return Rate(Premium ? Tag::PREMIUM_CONTEST_REWARD_TICKETS_MULTIPLE : Tag::CONTEST_REWARD_TICKETS_MULTIPLE);
}

// To the nearest whole number, halves to the even one. The rate comes from outside, so the prize may not fit.
int Contest::AtTodaysRate(int amount, ::RewardType type) const {
  // Other types, products among them, keep their amount.
  const float rate = type == RewardType::Coin     ? ContestCoinMultiplier()
                     : type == RewardType::Gem    ? ContestGemMultiplier()
                     : type == RewardType::Ticket ? ContestTicketMultiplier()
                                                  : 1;
  // With a rate of 1.5, 25 gives 37.5 and becomes 38, while 15 gives 22.5 and becomes 22.
  const double prize = std::nearbyint(double(float(amount) * rate));
  // Converting a double outside the range of int is undefined, so the clamp has to come before the
  // cast. A double holds both limits exactly.
  return int(std::clamp<double>(prize, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
int Contest::ParticipantPrizeFinal() const { return AtTodaysRate(ParticipantPrize, ParticipantCurrencyType()); }
int Contest::GoodPrizeFinal() const { return AtTodaysRate(GoodPrize, GoodCurrencyType()); }
// An amount of 0 or less counts as one, so a reward without an amount is still a single piece.
int Contest::RewardProducrPrizeFinal() const { return AtTodaysRate(std::max(RewardAmount, 1), RewardProductType()); }

std::shared_ptr<Product> Contest::RewardProduct() const {
  return rewardProduct_.Or([this] { return Service<AppDataService>()->GetProdcutByProdcutId(RewardProductID); });
}

std::shared_ptr<::ContestEntityInfo> Contest::ContestEntityInfo() const {
  // An entry that exists is returned as it stands; the fields below are filled in for a new one
  // only.
  if (const auto known = PlayerRecord<&UserDataService::ContestEntityInfoDic>(ContestId)) return known;
  const auto service = Service<UserDataService>().operator->();
  // Must come before the user's id and name are read through this pointer.
  Require(service->UserData != nullptr, "the player is loaded");
  const auto entry = std::make_shared<::ContestEntityInfo>();
  entry->contest_id = ContestId;
  entry->contest_name = Title.value_or("");
  entry->ContestType = ContestType.value_or("");
  entry->user_id = service->UserData->UserId();
  entry->user_name = service->UserData->DisplayName();
  entry->base_percent = float(BasePercent);
  entry->vote_ends_date = ResultDate();
  entry->zoom_level = OptionalZoomLevel;
  entry->bg_path = FashionPath();
  // Handed over once it is filled in, so the service doesn't receive a half-made entry.
  service->UpdateContestEntityInfo(entry);
  return entry;
}

}  // namespace Tovani::KIV::DB
