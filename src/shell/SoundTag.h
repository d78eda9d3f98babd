#pragma once

#define SOUND_TAGS(sound) \
  sound(AfterVideo, "AfterVideo") sound(BgMusic, "BackgroundMusic") sound(BuyWithCash, "BuyWithCash") \
  sound(BuyWithGem, "BuyWithGem") sound(Cash, "Cash") sound(CheckedAllRequirements, "CheckedAllRequirements") \
  sound(CheckedOneRequirement, "CheckedOneRequirement") sound(Cross, "Cross") sound(CurrencyBar, "CurrencyBar") \
  sound(Gem, "Gem") sound(GoodChallenge, "GoodChallenge") sound(GreatChallenge, "GreatChallenge") \
  sound(IncrementCoin, "Increment_coin") sound(IncrementScore, "Increment_score") sound(Item, "Item") \
  sound(LevelUp, "LevelUp") sound(LevelUpReward, "LevelUpReward") sound(NameChanged, "NameChanged") \
  sound(NavigationButton, "NavigationButton") sound(NormalButton, "NormalButton") sound(PageButton, "PageButton") \
  sound(ParticipantChallenge, "ParticipantChallenge") sound(ReviewButton, "ReviewButton") \
  sound(SelectChallenge, "SelectChallenge") sound(SelectShopItem, "SelectShopItem") sound(SnapShotBtn, "SnapShotBtn") \
  sound(Tick, "Tick") sound(Ticket, "Ticket") sound(TutorialComplete, "TutorialComplete") sound(VoteCorrect, "VoteCorrect") \
  sound(VoteInCorrect, "VoteInCorrect") sound(WonChallenge, "WonChallenge")

// The sounds of the game, by the names that its sound table gives them.
namespace SoundTag {

#define SOUND(Name, tag) inline constexpr const char* Name = tag;
SOUND_TAGS(SOUND)
#undef SOUND
#define SOUND(Name, tag) Name,
inline constexpr const char* All[] = {SOUND_TAGS(SOUND)};
#undef SOUND

}  // namespace SoundTag

#undef SOUND_TAGS
