#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <string>

#include "base/Ref.h"
#include "base/SharedPlace.h"
#include "platform/RemoteConfig.h"

// Names and keys.
#define REMOTE_SETTINGS(setting) \
  setting(REQUIRED_APP_DB_VERSION, "required_appdb_version") \
  setting(PRERELEASE_APP_DB_VERSION, "release_development_appdb_version") \
  setting(DEVELOPMENT_APP_DB_VERSION, "development_appdb_version") \
  setting(MINIMUM_APP_VERSION_CODE, "minimum_app_version_code") \
  setting(SELECTED_LANGUAGE, "selected_language") \
  setting(IS_MAINTENANCE, "is_maintenance") \
  setting(INITIAL_COINS, "initial_coins") \
  setting(INITIAL_GEMS, "initial_gems") \
  setting(INITIAL_TICKETS, "initial_tickets") \
  setting(LEVELUP_COINS_MULTIPLE, "levelup_coins_multiple") \
  setting(LEVELUP_GEMS_MULTIPLE, "levelup_gems_multiple") \
  setting(LEVELUP_TICKETS_MULTIPLE, "levelup_tickets_multiple") \
  setting(DAILY_BONUS_COINS, "daily_bonus_coins") \
  setting(DAILY_BONUS_GEMS, "daily_bonus_gems") \
  setting(DAILY_BONUS_TICKETS, "daily_bonus_tickets") \
  setting(PREMIUM_CONTEST_REWARD_COINS_MULTIPLE, "premium_contest_reward_coins_multiple") \
  setting(PREMIUM_CONTEST_REWARD_GEMS_MULTIPLE, "premium_contest_reward_gems_multiple") \
  setting(PREMIUM_CONTEST_REWARD_TICKETS_MULTIPLE, "premium_contest_reward_tickets_multiple") \
  setting(CONTEST_REWARD_COINS_MULTIPLE, "contest_reward_coins_multiple") \
  setting(CONTEST_REWARD_GEMS_MULTIPLE, "contest_reward_gems_multiple") \
  setting(CONTEST_REWARD_TICKETS_MULTIPLE, "contest_reward_tickets_multiple") \
  setting(CAREER_REWARD_COINS_MULTIPLE, "career_reward_coins_multiple") \
  setting(CAREER_REWARD_GEMS_MULTIPLE, "career_reward_gems_multiple") \
  setting(CAREER_REWARD_TICKETS_MULTIPLE, "career_reward_tickets_multiple") \
  setting(CONTEST_VOTE_REWARD_COINS_MULTUIPLE, "contest_vote_reward_coins_multiple") \
  setting(CONTEST_VOTE_REWARD_GEMS_MULTUIPLE, "contest_vote_reward_gems_multiple") \
  setting(CONTEST_VOTE_REWARD_TICKETS_MULTUIPLE, "contest_vote_reward_tickets_multiple") \
  setting(ENABLE_CONTEST_PARTICIPATE_REWARDS, "enable_contest_participate_rewards") \
  setting(CONTEST_PARTICIPATE_REWARD_COINS, "contest_participate_reward_coins") \
  setting(CONTEST_PARTICIPATE_REWARD_GEMS, "contest_participate_reward_gems") \
  setting(CONTEST_PARTICIPATE_REWARD_TICKETS, "contest_participate_reward_tickets") \
  setting(ADS_GEMS, "ads_gems") \
  setting(ADS_GEMS_WAITING_SECONDS, "ads_gems_waiting_seconds") \
  setting(ENABLE_STYLISH_STASH, "enable_gem_stash") \
  setting(STYLISH_STASH_VERSION, "gem_stash_version") \
  setting(STYLISH_STASH_DEVELOPMENT_VERSION, "gem_stash_development_version") \
  setting(ENABLE_GROWTH_FUND, "enable_growth_fund") \
  setting(GROWTH_FUND_VERSION, "growth_fund_version") \
  setting(GROWTH_FUND_DEVELOPMENT_VERSION, "growth_fund_development_version") \
  setting(ENABLE_DAILY_LOGIN, "enable_daily_login") \
  setting(DAILY_LOGIN_VERSION, "daily_login_version") \
  setting(DAILY_LOGIN_DEVELOPMENT_VERSION, "daily_login_development_version") \
  setting(EndlessTreasure_VERSION, "EndlessTreasure_VERSION") \
  setting(EndlessTreasure_DEBUG_VERSION, "EndlessTreasure_DEBUG_VERSION") \
  setting(MAX_TICKET, "max_ticket") \
  setting(SHOW_DEAL_ITEMS, "show_deal_items") \
  setting(VIDEO_REWARD_MULTIPLIER, "VideoRewardMultiplier") \
  setting(ENABLE_VIDEO_REWARD, "EnableVideoReward") \
  setting(EndlessVideo_DEBUG_VERSION, "EndlessVideo_DEBUG_VERSION") \
  setting(EndlessVideo_VERSION, "EndlessVideo_VERSION") \
  setting(CONTESTGOAL_COINS_MULTIPLIER, "contestgoal_coins_multiplier") \
  setting(CONTESTGOAL_GEMS_MULTIPLIER, "contestgoal_gems_multiplier") \
  setting(CONTESTGOAL_TICKETS_MULTIPLIER, "contestgoal_tickets_multiplier") \
  setting(INBOX_MSG_COINS_MULTIPLIER, "inbox_msg_coins_multiplier") \
  setting(INBOX_MSG_GEMS_MULTIPLIER, "inbox_msg_gems_multiplier") \
  setting(INBOX_MSG_TICKETS_MULTIPLIER, "inbox_msg_tickets_multiplier") \
  setting(ENABLE_BIDSTACK, "enable_bidstack") \
  setting(Collections_DEBUG_VERSION, "Collections_DEBUG_VERSION") \
  setting(Collections_VERSION, "Collections_VERSION") \
  setting(ENABLE_COLLECTIONS, "enable_collection") \
  setting(SPIN_WHEEL_DEBUG_VERSION, "SPIN_WHEEL_DEBUG_VERSION") \
  setting(SPIN_WHEEL_VERSION, "SPIN_WHEEL_VERSION") \
  setting(ENABLE_SPIN_WHEEL, "enable_spin_wheel") \
  setting(PRIVACY_TEXT, "privacy_text") \
  setting(ENABLE_PRIVACY, "enable_privacy") \
  setting(ENABLE_OFFLINE_REQUEST, "enable_offline_request") \
  setting(USED_PRODUCT_REFRESH_DAY, "used_product_refresh_day") \
  setting(BookOfTreasure_VERSION, "BookOfTreasure_VERSION") \
  setting(BookOfTreasure_DEBUG_VERSION, "BookOfTreasure_DEBUG_VERSION") \
  setting(ENABLE_IAPPack, "enable_iappack") \
  setting(Sticker_VERSION, "Sticker_VERSION") \
  setting(Sticker_DEBUG_VERSION, "Sticker_DEBUG_VERSION") \
  setting(AdsFree_IAP_SKU, "AdsFree_IAP_SKU") \
  setting(Iap_Ads_Watch_Max, "Iap_Ads_Watch_Max")

// A remote setting as it came; one that is missing is empty, 0 and false.
struct ConfigValue {
  std::string StringValue;
  std::int64_t LongValue() const;
  bool BooleanValue() const;
};

// The settings that the makers tune while the game is out in the world: prices, multipliers, switches and versions of
// events. Any thread may read them.
class FirebaseRemoteConfigService : public Mortal {
 public:
#define TAG(name, key) name,
  enum class Tag { REMOTE_SETTINGS(TAG) };
#undef TAG
  enum class LastFetchStatus { Success, Failure, Pending };

  // Brings the newest values; after a failure the last ones stay. Answers on the main thread.
  void Init(std::function<void(LastFetchStatus)> callBack);

  ConfigValue GetConfigValueByTag(Tag tag) const { return {GetConfigStringValueByTag(tag)}; }
  std::string GetConfigStringValueByTag(Tag tag) const;
  int GetConfigNumberByTag(Tag tag) const;  // 0, with a line in the log, for what is none
  // The key. Two of them name local preferences too.
  static std::string GetMapperValueByTag(Tag tag) { return Mapper[std::size_t(tag)]; }
  static std::span<const char* const> Keys() { return Mapper; }

  void GetInstanceIdToken() const;  // into the log, for debugging

 private:
#define KEY(name, key) key,
  static constexpr const char* Mapper[] = {REMOTE_SETTINGS(KEY)};
#undef KEY

  void Activate(const RemoteConfig::Fetched& fetched, const std::function<void(LastFetchStatus)>& callBack);

  SharedPlace<const RemoteConfig::Values> activated_;
};

#undef REMOTE_SETTINGS
