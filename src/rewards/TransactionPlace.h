#pragma once

// Why the player got or gave something. The names stand in the transaction logs and in the statistics.
enum class TransactionPlace {
  NONE, ChallengeDressup, ChallengeFee, Convert, ProductPreview, CareerHint, Deal, POLL, IAP, Vote, LocalChallenge, LevelUp,
  ChallengeGoal, StylishStash, DailyLogin, WatchAds, ChallengeJoined, ChallengeResult, CareerResult, CareerDressup, DailyBonus,
  DailyReward, Newsletter, UserEquipment, EndlessTreasure, EndlessVideo, Collection, IAPSpin, VideoSpin, FreeSpin, RewardSpin,
  RequestResult, RequestDressup, ResetUsedProduct, GrowthFund, DynamicIAP, BookOfTreasure, IAPPack, StickerExchange, Sticker
};
