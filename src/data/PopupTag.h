#pragma once
#include <string_view>

#define POPUP_TAGS(popup) \
  popup(PopupTutorial, "Popup_Tutorial") popup(PopupCalculatingScore, "Popup_CalculatingScore") \
  popup(PopupContinueTutorial, "Popup_ContinueTutorial") popup(PopupYourFirstChallenge, "Popup_YourFirstChallenge") \
  popup(PopupResults, "Popup_Results") popup(PopupVoting, "Popup_Voting") popup(PopupWinnersTab, "Popup_WinnersTab") \
  popup(PopupFinishedTutorial, "Popup_FinishedTutorial") popup(PopupVoted, "Popup_Voted") \
  popup(PopupNetworkError, "Popup_NetworkError") popup(PopupServerDown, "Popup_ServerDown") \
  popup(PopupChallengeComingSoon, "Popup_ChallengeComingSoon") popup(PopupNoAssetDefined, "Popup_NoAssetDefined") \
  popup(PopupGameUpdate, "Popup_GameUpdate") popup(PopupPurchaseFailed, "Popup_PurchaseFailed") \
  popup(PopupChallengeOver, "Popup_ChallengeOver") popup(PopupWrongDate, "Popup_WrongDate") \
  popup(PopupPurchaseLate, "Popup_PurchaseLate")

// The popups whose texts are data, for AppDataService::GetPopup. In the player's record they also mark what was shown once.
struct PopupTag {
#define POPUP(Name, tag) static constexpr std::string_view Name = tag;
  POPUP_TAGS(POPUP)
#undef POPUP
#define POPUP(Name, tag) Name,
  static constexpr std::string_view All[] = {POPUP_TAGS(POPUP)};
#undef POPUP
};

#undef POPUP_TAGS
