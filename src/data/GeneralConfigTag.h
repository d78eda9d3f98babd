/*
 * Gives the setting keys names that the compiler can check, where a mistyped text would only come
 * back as a null setting at run time.
 */
#pragma once
#include <string_view>

// The keys of the general settings, for AppDataService::GetGeneralConfig.
struct GeneralConfigTag {
  // The text on the right is what is compared with the Key column, so it must match the stored
  // key. It mostly repeats the constant's name, but AppDbHash stands for "app_db_hash": always
  // pass the constant, never its name as text.
  static constexpr std::string_view AppDbHash = "app_db_hash", GemToCashRate = "GemToCashRate", BeautyToGem = "BeautyToGem",
      USDToGem = "USDToGem", PresetItems = "PresetItems", DefaultItems = "DefaultItems", InitialGem = "InitialGem",
      InitialCash = "InitialCash", InitialTicket = "InitialTicket", TicketLimit = "TicketLimit",
      WatchVideoGemAmount = "WatchVideoGemAmount", WatchVideoCashAmount = "WatchVideoCashAmount",
      WatchVideoTicketAmount = "WatchVideoTicketAmount", VoteRoundForReward = "VoteRoundForReward",
      WatchVideoExtraChallengeReward = "WatchVideoExtraChallengeReward",
      WatchVideoDiscountChallengeAward = "WatchVideoDiscountChallengeAward", AwardGemFactor = "AwardGemFactor",
      BaseCostFactor = "BaseCostFactor", PracticeToUnlockChallenge = "PracticeToUnlockChallenge",
      PracticeToUnlockHUD = "PracticeToUnlockHUD", ChallengeToUnlockVote = "ChallengeToUnlockVote",
      XPperCashSpent = "XPperCashSpent", XPperGemSpent = "XPperGemSpent", DailyBonusGem = "DailyBonusGem",
      DailyBonusCash = "DailyBonusCash", DailyBonusTicket = "DailyBonusTicket";
};
