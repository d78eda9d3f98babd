/*
 * Turns one list of names into a method for each short text and a table of the same tags, so the
 * two can't drift apart. A method passes its own name as a tag to Read, which asks the
 * localization service, or returns the tag when the object has none. Users get the object from
 * InUse. Nothing is cached here: each call reads the text again and returns a string of its own.
 */
#pragma once
#include <memory>
#include <string>
#include <string_view>

// Declared only, since a pointer and a reference are all this header needs. The service holds a
// GlobalNamingText as a member and so needs this class in full; including its header here would
// make a circle. Code that calls the service belongs in the .cpp file.
class LocalizationService;

// The list takes a macro and applies it to every name; to add a text, add one entry here. An entry
// must be a valid C++ identifier and appear once, as it becomes a method without parameters. Its
// spelling and case are the tag that is looked up, so tidying a name asks for another text. Every
// line but the last needs its backslash, and a comment starting with two slashes must not go
// inside: lines are joined before comments are removed, so it would swallow the entries after it.
#define GLOBAL_NAMING_TEXTS(text)                                                                                          \
  text(Brand) text(Category) text(Color) text(Feature) text(Tag) text(Type) text(Challenge) text(Reset) text(Apply)        \
  text(Enter) text(Name) text(Id) text(Level) text(Daily) text(Vote) text(Fashion) text(Makeup) text(IncompleteLook)       \
  text(IncompleteLookDescription) text(StyleLook) text(Submit) text(Review) text(WatchAdsDiscount) text(Buy) text(Watch)   \
  text(Borrow) text(PriceReduced)                                                                                          \
  text(Ad) text(Rank) text(Profile) text(Result) text(QuenvillardSince) text(BestRanking) text(AverageChallengeScore)      \
  text(TopScore) text(NumberOfFashionChallenges) text(NumberOfMakeupChallenges) text(NumberOfDailyChallenges)              \
  text(Language) text(Settings) text(By) text(New) text(Arrivals) text(ReadyToSubmit) text(NotYet) text(Successful)        \
  text(TheVoteResultReleaseDate) text(Prize) text(Cost) text(OutOfCurrencyTitle) text(OutOfCurrencyMessage) text(StyleBy)  \
  text(TheSubmitResultReleaseDate) text(Resubmit) text(BuyItemWhenSubmitTitle) text(BuyItemWhenSubmitMsg) text(Submitted)  \
  text(Yes) text(No) text(Already) text(NotificationNewChallenge) text(NotificationVoting) text(NotificationResult)        \
  text(Notification) text(On) text(Off) text(NotificationNewChallengeSetting) text(NotificationVotingSetting)              \
  text(NotificationResultSetting) text(LockAlertTitle) text(ChallengeCountLockAlertMsg) text(BuyMultiItemWhenSubmitMsg)    \
  text(Coins) text(Gem) text(Career) text(Hint) text(Attend) text(Job) text(Locked) text(Current) text(Completed)          \
  text(CareerLockAlertTitle) text(CareerLockAlertMessage) text(Okay) text(Requirement) text(CareerExtraScore)              \
  text(CareerDoubleReward) text(Or) text(Free) text(CareerCountLockAlertMsg) text(FirstDressupPopupMsg)                    \
  text(FirstLookPopupMsg) text(Collect) text(ContestResultMsg) text(CareerResultMsg) text(Unlock) text(YourResultIsOut)    \
  text(YourScore) text(Inbox) text(Results) text(Tutorialv01) text(Tutorialv02) text(Tutorialv03) text(DealPickOne)        \
  text(Deal) text(DealRelease) text(NewPack) text(SeeMore) text(Deals) text(Package) text(Item) text(Items)                \
  text(DealSuccess) text(Purchase) text(Success) text(Fail) text(Succeed) text(Failed) text(Snapshot) text(CareerGoodMsg)  \
  text(CareerWelldoneMsg) text(CareerExcellentMsg) text(CareerFabulousMsg) text(Tutorial) text(NotRated) text(View)        \
  text(RedoPractice) text(Cancel) text(CollectItemTitle) text(OwnedFilterTitle) text(Owned) text(Shop) text(EndsIn)        \
  text(Best) text(Total) text(LimitedTimeDeal) text(GreatValue) text(Popular) text(Extra) text(Outof) text(Ticket)         \
  text(EarnFrom) text(BuyWith) text(BuyFrom) text(PremiumStore) text(Join) text(Retry) text(Gems) text(Tickets)            \
  text(Sound) text(Score) text(ContestGoodMsg) text(ContestWelldoneMsg) text(ContestExcellentMsg) text(ContestFabulousMsg) \
  text(ResultComingSoon) text(ViewItems) text(Requirements) text(Entry) text(WearingItems) text(BuyAll)                    \
  text(NotEnoughTitle) text(YouNeed) text(more) text(Challenges) text(Continue) text(ExpiringSoon) text(DayShort)          \
  text(HourShort) text(MinuteShort) text(SecondShort) text(ResultNotificationPopupTitle) text(ResultNotificationPopupMsg)  \
  text(JoinNewChallengeBubble) text(CheckRequirementBubble) text(CheckEquippedItemsBubble) text(TakeOffItemBubble)         \
  text(UndoBubble) text(ContinueOtherRequirementBubble) text(ZoomBubble1) text(ZoomBubble2) text(ZoomBubble3)              \
  text(RotationBubble) text(LevelUnlockTitle) text(LevelInfoPopupTitle) text(CurrentLevel) text(LevelExplaination)         \
  text(NextLevelUnlock) text(ProfileSnapshotBubble) text(ProfileEditNameBubble) text(TapToCollect) text(TapToCheckWinner)  \
  text(DailyReward) text(DailyRewardTime) text(DailyRewardDescription) text(CollectDailyReward)                            \
  text(BestFashionChallengeRanking) text(BestMakeupChallengeRanking) text(NoFashionChallengeEntries)                       \
  text(NoMakeupChallengeEntries) text(NoChallengeEntries) text(Accessories) text(Beauty) text(EntrySubmitted)              \
  text(RewardsOnEntry) text(Collected) text(ViewSpecificDeal) text(ViewDeal) text(NoDealItem) text(StyleALook)             \
  text(WatchAdsEarnGem) text(AdRewardTime) text(EmailUs) text(YouHaveEarned) text(YourRank) text(Ready) text(AllCapBuy)    \
  text(SetProfilePicture) text(VotingRewards) text(ResultsIn) text(CapFinal) text(TopTen) text(ViewProfile) text(ItemList) \
  text(ItemInLook) text(CapAll) text(NewArrivals) text(Filter) text(Tags) text(ChallengeResult) text(StylishStashTitle)    \
  text(StylishStashUpto) text(StylishStashOff) text(StylishStashFree) text(StylishStashDescription)                        \
  text(StylishStashPercentageOff) text(StylishStashInfoTitle) text(TapToContinue) text(StylishStashInfoStep1)              \
  text(StylishStashInfoStep2) text(StylishStashInfoStep3) text(StylishStashInfoFIrstPurchase)                              \
  text(StylishStashNotEnoughStashGem) text(StylishStashItemDescription) text(ViewAllDeals) text(DailyLoginTitle)           \
  text(DayNumber) text(Claim) text(DailyLoginTotalDayRewardsDetail) text(Congratulations)                                  \
  text(DailyLoginTotalDayRewardsPopupDetail) text(FetchingVideo) text(EndlessClaimAlert) text(PurchaseMsg)                 \
  text(PlayMoney) text(PlayMoneyPurse)                                                                                     \
  text(EndlessTreasureAllClear) text(EndlessTreasureViewDeals) text(RewardTitle) text(Get) text(RewardMsg)                 \
  text(RewardCollect) text(ExtraRewardMsg) text(FAQ) text(StylishStashTitle1) text(StylishStashTitle2)                     \
  text(StylishStashTitle3) text(StylishStashTitle4) text(HourShortForm) text(MinuteShortForm) text(DayShortForm)           \
  text(SecondShortForm) text(GrowthFundSilver) text(GrowthFundGold) text(GrowthFundTitle) text(GrowthFundPlayMoreLevels)   \
  text(GrowthFundBuySilverToUnlock) text(GrowthFundBuyGoldToUnlock) text(GrowthFundNewTierUnlock)                          \
  text(SeasonPassInfoTitle) text(SeasonPassInfoStep1) text(SeasonPassInfoStep2) text(SeasonPassInfoStep3)                  \
  text(Calculating) text(GrowthFundTitleDesc) text(UnusedFilterTitle) text(Used) text(Unused) text(UnusedCaps)             \
  text(ConfirmCaps) text(Bonus) text(Restriction) text(Welcome) text(PlayAsGuestDesc) text(PlayAsGuest) text(GoLogin)      \
  text(LoginAccDesc) text(CreateAccDesc) text(ContinueWithFormat) text(RemainGuest) text(LoginAccount) text(CreateAccount) \
  text(EmailPlaceholder) text(PasswordPlaceholder) text(SignInEmail) text(SignOutCap) text(SignOutDesc)                    \
  text(FreeSpin) text(FreeSpins) text(Spin) text(Spins) text(SpinFor) text(PrizesAndChances)                               \
  text(NoMoreFilms)                                                                                                        \
  text(SetOf) text(ClaimReward) text(ByNewest) text(ByCompletion) text(PlayBingoGame) text(PickCards)                      \
  text(CollectionComplete) text(TheCollections) text(RemnantsCounter) text(ExchangePoints) text(PiecesFound)               \
  text(FullLinePays) text(CardBoughtBack) text(ChangeCard) text(CollectAll) text(SkipOpening) text(OpenPack)               \
  text(PlayCards) text(NoCardsNeeded)                                                                                      \
  text(CurrentLoggedInFormat) text(SignOut) text(Dismiss) text(Rented) text(Clients)

// The short texts of the screens, each under the name of its tag: texts->Brand().
class GlobalNamingText {
 public:
  // In the language that is open now. Before one is, every text is its own tag.
  static std::shared_ptr<const GlobalNamingText> InUse();

  // Takes a reference, so an object made this way always has a service. It only stores the address
  // and calls nothing, so the service can build this member while it is itself still being
  // constructed.
  explicit GlobalNamingText(LocalizationService& localizationService) : localizationService_(&localizationService) {}
  // A copy would carry the bare pointer away from the service that owns the original and could
  // outlive it. This rules out moving too.
  GlobalNamingText(const GlobalNamingText&) = delete;

// The # turns the name into a string literal: the entry Brand becomes std::string Brand() const {
// return Read("Brand"); }. TEXT and TAG are undefined right after use so that files including this
// header don't inherit such short macro names.
#define TEXT(Tag) \
  std::string Tag() const { return Read(#Tag); }
  // No semicolon is needed, as each method ends with its own body.
  GLOBAL_NAMING_TEXTS(TEXT)
#undef TEXT
#define TAG(Tag) #Tag,
  static constexpr std::string_view AllTags[] = {GLOBAL_NAMING_TEXTS(TAG) "and"};
#undef TAG
  // It can't be in the list, where it would have to become a method called and. For the same
  // reason AllTags gets "and" added by hand, after the comma that the last entry leaves behind.
  std::string and_() const { return Read("and"); }  // the word itself is taken by C++
  // Returns the tag unchanged when there is no service, so a caller gets something to show even
  // then.
  std::string Read(std::string_view tag) const;     // for tags that are data
  // Built on the other Read: the given words replace a text that equals its tag. Read("Gem",
  // "Jewels") gives "Jewels" without a service, as the tag "Gem" comes back.
  std::string Read(std::string_view tag, std::string_view words) const;  // these, where the language has none

 private:
  // Private, so that an object without a service can only be made by the class itself, as InUse
  // does for its static one.
  GlobalNamingText() = default;

  // Not to be deleted here. It is null only in the object made by the private constructor. It
  // stays valid for users of InUse because the pointer they hold keeps the service alive; a
  // reference taken from that pointer must not be kept longer than the pointer.
  LocalizationService* localizationService_ = nullptr;  // it owns this object
};

#undef GLOBAL_NAMING_TEXTS
