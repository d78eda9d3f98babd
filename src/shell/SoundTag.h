#pragma once

// The sounds of the game, by the names that its sound table gives them.
namespace SoundTag {

inline constexpr const char *AfterVideo = "AfterVideo", *BgMusic = "BackgroundMusic", *BuyWithCash = "BuyWithCash",
    *BuyWithGem = "BuyWithGem", *Cash = "Cash", *CheckedAllRequirements = "CheckedAllRequirements",
    *CheckedOneRequirement = "CheckedOneRequirement", *Cross = "Cross", *CurrencyBar = "CurrencyBar", *Gem = "Gem",
    *GoodChallenge = "GoodChallenge", *GreatChallenge = "GreatChallenge", *IncrementCoin = "Increment_coin",
    *IncrementScore = "Increment_score", *Item = "Item", *LevelUp = "LevelUp", *LevelUpReward = "LevelUpReward",
    *NameChanged = "NameChanged", *NavigationButton = "NavigationButton", *NormalButton = "NormalButton",
    *PageButton = "PageButton", *ParticipantChallenge = "ParticipantChallenge", *ReviewButton = "ReviewButton",
    *SelectChallenge = "SelectChallenge", *SelectShopItem = "SelectShopItem", *SnapShotBtn = "SnapShotBtn", *Tick = "Tick",
    *Ticket = "Ticket", *TutorialComplete = "TutorialComplete", *VoteCorrect = "VoteCorrect", *VoteInCorrect = "VoteInCorrect",
    *WonChallenge = "WonChallenge";

}  // namespace SoundTag
