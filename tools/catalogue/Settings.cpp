#include <algorithm>

#include "Rules.h"
#include "base/Json.h"
#include "base/Parse.h"
#include "data/GeneralConfigTag.h"
#include "data/db/AllRows.h"

using namespace Tovani::KIV::DB;

namespace {

constexpr std::string_view File = "remote_config.json";

// These prizes are multiplied whatever the number is: at 0 the winner gets nothing.
void CheckPrizeRates(const RemoteConfig::Values& values, Findings& findings) {
  for (const auto& [key, value] : values) {
    const bool isRate = (key.find("contest_reward_") != key.npos && key.ends_with("_multiple")) ||
                        key.starts_with("contestgoal_") || key.starts_with("inbox_msg_");
    if (isRate && ParseFloat(value).value_or(0) <= 0) findings.Add(File, key, "pays nothing");
  }
}

constexpr std::string_view Amounts[] = {"initial_", "daily_bonus_", "contest_participate_reward_", "ads_gems", "_VERSION",
                                        "_version", "max_ticket", "Iap_Ads_Watch_Max", "refresh_day"};

// Read digit by digit: any other sign ends the number, and a word is 0.
void CheckAmounts(const RemoteConfig::Values& values, Findings& findings) {
  for (const auto& [key, value] : values) {
    const bool isAmount = std::ranges::any_of(Amounts, [&](std::string_view part) { return key.find(part) != key.npos; });
    if (isAmount && (value.empty() || value.find_first_not_of("0123456789") != value.npos))
      findings.Add(File, key, "has to be a whole number, not {0}", value);
  }
}

// Read as a number or compared with "1", so that a word is no answer.
void CheckSwitches(const RemoteConfig::Values& values, Findings& findings) {
  for (const char* key : {"enable_contest_participate_rewards", "enable_collection", "enable_spin_wheel", "enable_gem_stash",
                          "enable_growth_fund", "is_maintenance"})
    if (const std::string* value = values.Find(key); value && *value != "0" && *value != "1")
      findings.Add(File, key, "has to be 0 or 1, not {0}", *value);
}

// {"1.5": 40, "2": 80, "3": 100}: a number drawn from 1 to 100 finds the first entry that reaches it.
void CheckFilmRewards(const RemoteConfig::Values& values, Findings& findings) {
  constexpr std::string_view key = "VideoRewardMultiplier";
  const std::string* text = values.Find(std::string(key));
  const JsonText json(text ? *text : "");
  int last = 0;
  for (const auto& [rate, chance] : json.Root().Members()) {
    int upTo = 0;
    if (!chance.Read(upTo) || upTo <= last) findings.Add(File, key, "{0} can never be drawn", rate);
    last = upTo;
  }
  if (last != 100) findings.Add(File, key, "leaves some films without a reward");
}

void CheckVoting(const Catalogue& catalogue, Findings& findings) {
  for (const auto& setting : catalogue.All<GeneralConfig>()) {
    const int value = ParseInt(setting->Value.value_or("")).value_or(0);
    if (setting->Key == GeneralConfigTag::VoteRoundForReward && value != 5)
      findings.Add("GeneralConfig", *setting->Key, "is {0}, but a session always has 5 votes", value);
    if (setting->Key == GeneralConfigTag::ChallengeToUnlockVote && value > 5)
      findings.Add("GeneralConfig", *setting->Key, "is {0}, but the invitation to vote comes after 5 challenges", value);
    if (setting->Key->starts_with("XPper") && ParseFloat(setting->Value.value_or("")).value_or(0) <= 0)
      findings.Add("GeneralConfig", *setting->Key, "is no number above 0, so nobody would ever reach level 2");
  }
}

}  // namespace

void CheckSettings(const Catalogue& catalogue, Findings& findings) {
  CheckPrizeRates(catalogue.Settings, findings);
  CheckAmounts(catalogue.Settings, findings);
  CheckSwitches(catalogue.Settings, findings);
  CheckFilmRewards(catalogue.Settings, findings);
  CheckVoting(catalogue, findings);
}
