/*
 * Holds tags of short texts as constants that can be passed wherever a tag is taken as data.
 * GlobalNamingText::Read(GlobalNamingTag::Brand), for instance, reads the same text as
 * GlobalNamingText::Brand(). The struct has no state and needs no object.
 */
#pragma once
#include <string_view>

// The first tags of the short texts, for tools. Screens read the texts through GlobalNamingText.
struct GlobalNamingTag {
  // Each constant has its own name as its value, and that value is what gets looked up, so a
  // changed spelling asks for another text; change name and value together. The views point at
  // string literals, which last as long as the program, so they can be kept freely. Being inside
  // the struct keeps short names such as Color, Level and Tag from clashing with types or
  // variables that are called the same elsewhere.
  static constexpr std::string_view Brand = "Brand", Category = "Category", Color = "Color", Feature = "Feature", Tag = "Tag",
      Type = "Type", Challenge = "Challenge", Reset = "Reset", Apply = "Apply", Enter = "Enter", Name = "Name", Id = "Id",
      Level = "Level", Daily = "Daily", Vote = "Vote", Fashion = "Fashion", Makeup = "Makeup",
      IncompleteLook = "IncompleteLook", IncompleteLookDescription = "IncompleteLookDescription", StyleLook = "StyleLook",
      Submit = "Submit", Review = "Review", WatchAdsDiscount = "WatchAdsDiscount", Buy = "Buy", Watch = "Watch", Ad = "Ad",
      Rank = "Rank", Profile = "Profile", Result = "Result", QuenvillardSince = "QuenvillardSince",
      BestRanking = "BestRanking", AverageChallengeScore = "AverageChallengeScore", TopScore = "TopScore",
      NumberOfFashionChallenges = "NumberOfFashionChallenges", NumberOfMakeupChallenges = "NumberOfMakeupChallenges",
      NumberOfDailyChallenges = "NumberOfDailyChallenges", Language = "Language", Settings = "Settings", By = "By",
      New = "New", Arrivals = "Arrivals", ReadyToSubmit = "ReadyToSubmit", NotYet = "NotYet", Successful = "Successful",
      TheVoteResultReleaseDate = "TheVoteResultReleaseDate", Prize = "Prize", Cost = "Cost",
      OutOfCurrencyTitle = "OutOfCurrencyTitle", OutOfCurrencyMessage = "OutOfCurrencyMessage", StyleBy = "StyleBy",
      TheSubmitResultReleaseDate = "TheSubmitResultReleaseDate", Resubmit = "Resubmit",
      BuyItemWhenSubmitTitle = "BuyItemWhenSubmitTitle", BuyItemWhenSubmitMsg = "BuyItemWhenSubmitMsg",
      Submitted = "Submitted", Yes = "Yes", No = "No", Already = "Already",
      NotificationNewChallenge = "NotificationNewChallenge", NotificationVoting = "NotificationVoting",
      NotificationResult = "NotificationResult", Notification = "Notification", On = "On", Off = "Off",
      NotificationNewChallengeSetting = "NotificationNewChallengeSetting",
      NotificationVotingSetting = "NotificationVotingSetting", NotificationResultSetting = "NotificationResultSetting",
      ChallengeCountLockAlartTitle = "ChallengeCountLockAlartTitle",
      ChallengeCountLockAlartMsg = "ChallengeCountLockAlartMsg";
};
