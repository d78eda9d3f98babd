#pragma once
#include "engine/loop/Tween.h"
#include "engine/ui/LayoutElement.h"
#include "startup/BubbleText.h"
#include "startup/Entrance.h"
#include "startup/IndicatorView.h"
#include "ui/BaseView.h"
#include "ui/widgets/UILock.h"

// What the top bar shows of the player, and which tab a tutorial speaks of.
class HUDViewModel : public BaseViewModel {
 public:
  bool HighlightInbox() const { return highlightInbox_; }  // it lies behind the profile's tab
  bool HighlightContest() const { return highlightContest_; }
  void CheckInboxTutorial();  // after each step of the player that may begin it

  void OnToggle(MainToggleTag tag);  // opens what lies behind

 private:
  void SetHighlightInbox(bool on);
  void SetHighlightContest(bool on);
  bool highlightInbox_ = false, highlightContest_ = false;
};

// One of the tabs below. The open one is wider.
class MainTab : public Toggle {};

// The frame around the game: level and purse above, the tabs below. It stays as long as the game runs.
class HUDView : public UIView<HUDViewModel>, public IHUDView {
 public:
  Ref<::RectTransform> TopGroup, BottomGroup;
  Ref<Button> LevelBtn, CoinBtn, GemBtn, TicketBtn, AddBtn, DealBtn, SettingBtn, BackBtn;
  Ref<::Text> LevelText, Coin, Gem, Ticket;
  Ref<Slider> LevelBar;
  Ref<BubbleText> LevelBubble;  // comes with each gain, and goes by itself
  Ref<BubbleText> DailyRewardsBubble;  // at the purse, while the day's allowance waits; like the next one, it shows over the lobby only
  Ref<Object> CurrencyContainer;
  Ref<MainTab> ChallengeResultToggle, EnterChallengeToggle, ProfileToggle, ShopToggle, ClientRequestToggle;
  Ref<UILock> ClientRequestLock;
  Ref<BubbleText> InboxBubble;  // while the tutorial speaks of the letters
  Ref<IndicatorView> ChallengeResultIndicator, EnterChallengeIndicator, InBoxIndicator, DealIndicator;
  struct Fields : ViewFields<&HUDView::TopGroup, &HUDView::BottomGroup, &HUDView::LevelBtn, &HUDView::CoinBtn, &HUDView::GemBtn,
                             &HUDView::TicketBtn, &HUDView::AddBtn, &HUDView::DealBtn, &HUDView::SettingBtn, &HUDView::BackBtn,
                             &HUDView::LevelText, &HUDView::Coin, &HUDView::Gem, &HUDView::Ticket, &HUDView::LevelBar,
                             &HUDView::LevelBubble, &HUDView::CurrencyContainer, &HUDView::ChallengeResultToggle,
                             &HUDView::EnterChallengeToggle, &HUDView::ProfileToggle, &HUDView::ShopToggle, &HUDView::ClientRequestToggle,
                             &HUDView::ChallengeResultIndicator, &HUDView::EnterChallengeIndicator, &HUDView::InBoxIndicator,
                             &HUDView::DealIndicator, &HUDView::ClientRequestLock, &HUDView::InboxBubble,
                             &HUDView::DailyRewardsBubble> {};

  void UpdateEnterChallengeIndicatorUI(int newCount) { EnterChallengeIndicator->SetCount(newCount); }  // by the lobby

  void HideLevelBubble() { LevelBubble->SetActive(false, false); }
  void UILockAction();  // a tap on a door that is still closed
  struct Methods : MethodList<&HUDView::HideLevelBubble, &HUDView::UILockAction> {};

  void Init() override;
  void FinishInit() override;
  void OnFrame() override;
  void OnGameUpdate() override;

 private:
  // The tabs, and what the open screen makes of them
  template <auto Tab, MainToggleTag Tag> void ConnectTab();
  void OnMainToggleChanged(Toggle& toggle, MainToggleTag tag, bool isOn);
  void FollowScreens();
  void OnSubmittedChallenge();
  void UpdateChallengeResultIndicatorUI();
  void AdaptToStage();
  void ShowInboxBubble();
  bool IsInLobby() const { return !IStage::Top() && EnterChallengeToggle->IsOn(); }
  static bool IsWaiting();  // on one of the tabs, with nothing open over it
  void BeginNewDay();
  void OnBackBtnClicked();
  void UpdateInBox();

  // The top bar
  void FollowPlayer();
  void ConnectButtons();
  void ShowAllowance();
  void ShowLevel();
  void ShowXP(float xp);
  void OnXPChanged();
  void OpenLevelUps();
  void ShowDeals();
  void TellOfEndedDeals();
  void OfferFirstDeal();

  MainToggleTag lastToggle_ = MainToggleTag::ChallengeResultToggle;
  bool isStageNews_ = true;
  double lastTouch_ = 0, nextWayBack_ = 0;
  bool isTouched_ = false;  // since the game began
  bool isBusy_ = false;     // with something that she has opened
  DateTime isCountingUntil_;  // the contests that have ended
  Tween widening_;  // of the tab that was opened last
  Tween xpTween_;
  int shownLevel_ = 0, newLevels_ = 0;  // of those that are shown, so many are still to be celebrated
  float shownXP_ = 0;
  std::size_t dealsOnOffer_ = 0;
  bool hasOfferedDeal_ = false;
};
