#pragma once
#include <string_view>

// The popups whose texts are data, for AppDataService::GetPopup. In the player's record they also mark what was shown once.
struct PopupTag {
  static constexpr std::string_view PopupTutorial = "Popup_Tutorial", PopupCalculatingScore = "Popup_CalculatingScore",
      PopupContinueTutorial = "Popup_ContinueTutorial", PopupYourFirstChallenge = "Popup_YourFirstChallenge",
      PopupResults = "Popup_Results", PopupVoting = "Popup_Voting", PopupWinnersTab = "Popup_WinnersTab",
      PopupFinishedTutorial = "Popup_FinishedTutorial", PopupVoted = "Popup_Voted", PopupNetworkError = "Popup_NetworkError",
      PopupServerDown = "Popup_ServerDown", PopupChallengeComingSoon = "Popup_ChallengeComingSoon",
      PopupNoAssetDefined = "Popup_NoAssetDefined", PopupGameUpdate = "Popup_GameUpdate",
      PopupPurchaseFailed = "Popup_PurchaseFailed";
};
