#include "startup/HUDView.h"

#include <algorithm>

#include "base/Needed.h"
#include "challenges/CareerDressup.h"
#include "challenges/CareerService.h"
#include "contest/ContestResultView.h"
#include "core/extensions/ToggleExtensions.h"
#include "data/GlobalNamingText.h"
#include "data/db/Level.h"
#include "dressup/DressupView.h"
#include "engine/input/Input.h"
#include "engine/loop/Engine.h"
#include "engine/ui/LayoutType.h"
#include "inbox/InBoxService.h"
#include "inbox/PolljoyService.h"
#include "player/UserDataService.h"
#include "rewards/PayOut.h"
#include "shell/FirebaseRemoteConfigService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shop/ProductStoreView.h"
#include "startup/FinishedContests.h"
#include "startup/LevelService.h"
#include "startup/TutorialPopupView.h"
#include "ui/MainUIAtlas.h"
#include "ui/PopupView.h"
#include "ui/Sample.h"
#include "ui/UIEffectManager.h"
#include "ui/UIViewController.h"

static const Registered<MainTab> registeredTab;
static const Registered<HUDView> registered;
static const Sample<HUDView> sample([](auto& frame) {
  frame.CurrencyContainer->SetActive(true);
  frame.DealBtn->Owner().SetActive(true);
  frame.SettingBtn->Owner().SetActive(true);
  frame.DealIndicator->SetCount(1);
  frame.ChallengeResultIndicator->SetCount(2);
  for (const auto& tab :
       {frame.ChallengeResultToggle, frame.EnterChallengeToggle, frame.ProfileToggle, frame.ShopToggle, frame.ClientRequestToggle})
    tab->Owner().SetActive(true);
});

namespace {

constexpr float OpenTabWidth = 100;
constexpr int StagesBeforeClients = 2;

bool IsThere(const std::shared_ptr<InBoxObject>& message) { return message && !message->IsDeleted && !message->IsRead; }

// A new player is shown what the game is about, and begins with a figure to dress. False without that stage.
bool OpenFirstStage(HUDView& hud) {
  const auto stage = Service<CareerService>()->GetCareer(1);
  if (!stage) return false;
  const auto dress = [stage] {
    UIViewController::Instance().LoadView<DressupView>(
        [stage](auto&, auto& dressup) { dressup.Init(std::make_shared<CareerDressup>(stage)); });
  };
  const auto begin = Weakly(&hud, [dress] { UIEffectManager::Instance()->Transition(false, false, dress, true); });
  UIViewController::Instance().LoadView<TutorialPopupView>([begin](auto&, auto& tutorial) { tutorial.OnClosed += begin; });
  return true;
}

}  // namespace

// What the tabs open

void HUDViewModel::OnToggle(MainToggleTag tag) {
  ::UserDataService& player = Needed(UserDataService());
  switch (tag) {
    case MainToggleTag::ChallengeResultToggle:
      player.LogFirstStat("MENU_RESULT_EVENT");
      return Entrance<MainToggleTag::ChallengeResultToggle>::Open();
    case MainToggleTag::EnterChallengeToggle:
      player.LogFirstStat("MENU_CHALLENGE_EVENT");
      Entrance<MainToggleTag::EnterChallengeToggle>::Open();
      return SetHighlightContest(false);
    case MainToggleTag::ProfileToggle:
      SetHighlightInbox(false);
      player.LogFirstStat("MENU_INBOX_EVENT");
      player.LogFirstStat("MENU_PROFILE_EVENT");
      return Entrance<MainToggleTag::ProfileToggle>::Open();
    case MainToggleTag::ShopToggle:
      player.LogFirstStat("MENU_SHOP_EVENT");
      return Entrance<MainToggleTag::ShopToggle>::Open();
    case MainToggleTag::ClientRequestToggle: return Entrance<MainToggleTag::ClientRequestToggle>::Open();
    case MainToggleTag::InboxToggle: return;
  }
}

void HUDViewModel::CheckInboxTutorial() {
  const ::UserDataService& player = Needed(UserDataService());
  if (!player.ContainFirstStat("ASK_FOR_RESULT_NOTIFICATION")) return;
  const bool knowsInbox = player.ContainFirstStat("Finished_Inbox_Tutorial");
  if (!knowsInbox && player.SubmittedChallengeCount() >= 3) SetHighlightInbox(true);
  if (knowsInbox && !player.ContainFirstStat("MENU_CHALLENGE_EVENT")) SetHighlightContest(true);
}

void HUDViewModel::SetHighlightInbox(bool on) {
  highlightInbox_ = on;
  OnPropertyChanged<&HUDViewModel::HighlightInbox>();
}
void HUDViewModel::SetHighlightContest(bool on) {
  highlightContest_ = on;
  OnPropertyChanged<&HUDViewModel::HighlightContest>();
}

// The tabs

template <auto Tab, MainToggleTag Tag>
void HUDView::ConnectTab() {
  const Ref<MainTab> toggle = this->*Tab;
  toggle->Owner().SetActive(Entrance<Tag>::Exists());
  toggle->Changed.Connect(this, [this, toggle](bool isOn) { OnMainToggleChanged(*toggle, Tag, isOn); });
}

void HUDView::Init() {
  UIViewController& screens = UIViewController::Instance();
  screens.SetTopBottomOffSet(TopGroup->Rect().height, BottomGroup->Rect().height);
  screens.ViewsChanged.Connect(this, [this] { isStageNews_ = true; });
  lastTouch_ = Engine::Instance().Time.real;
  Engine::Instance().Input().FingersChanged.Connect(this, [this] { lastTouch_ = Engine::Instance().Time.real, isTouched_ = true; });
  ConnectTab<&HUDView::ChallengeResultToggle, MainToggleTag::ChallengeResultToggle>();
  ConnectTab<&HUDView::EnterChallengeToggle, MainToggleTag::EnterChallengeToggle>();
  ConnectTab<&HUDView::ProfileToggle, MainToggleTag::ProfileToggle>();
  ConnectTab<&HUDView::ShopToggle, MainToggleTag::ShopToggle>();
  ConnectTab<&HUDView::ClientRequestToggle, MainToggleTag::ClientRequestToggle>();
  if (!Service<FirebaseRemoteConfigService>()->GetConfigValueByTag(FirebaseRemoteConfigService::Tag::ENABLE_OFFLINE_REQUEST).BooleanValue())
    ClientRequestToggle->Owner().SetActive(false);
  OnTap<&HUDView::BackBtn>([this] { OnBackBtnClicked(); });
  ConnectButtons();
  FollowScreens();
  FollowPlayer();
}

void HUDView::FinishInit() {
  const ::UserDataService& player = Needed(ViewModel().UserDataService());
  if (!player.IsFirstSession() || !OpenFirstStage(*this)) ToggleExtensions::Set(*EnterChallengeToggle, true, true);
  isTouched_ = player.IsFirstSession();  // her first lesson wouldn't open again
  PayOutWhatIsOwed();  // first, or it would announce again what this run pays
  Service<LevelService>()->CheckLevelUp();
  OpenLevelUps();  // those of an earlier run pay for themselves
  UpdateChallengeResultIndicatorUI();
  Service<PolljoyService>()->Init();
  Service<InBoxService>()->Init();
  Follow<&::UserDataService::SubmittedChallengeCount>(*ViewModel().UserDataService(), [] { Service<InBoxService>()->GetInBoxList(); });
  if (!player.IsFirstSession() && player.SubmittedChallengeCount() >= 3) At<GameMoment::PlayerReturns>::Run();
  Follow<&HUDViewModel::HighlightInbox>([this](bool isOn) {
    UIEffectManager::Instance()->ShowHighlight(ProfileToggle->Owner().UiRect(), isOn);
    ShowInboxBubble();
  });
  Follow<&HUDViewModel::HighlightContest>([this](bool isOn) {
    UIEffectManager::Instance()->ShowHighlight(EnterChallengeToggle->Owner().UiRect(), isOn && !EnterChallengeToggle->IsOn());
  });
  SoundManager::Instance()->PlayBackgroundMusic();
}

void HUDView::FollowScreens() {
  UIViewController& screens = UIViewController::Instance();
  screens.RegisterOnViewOpenCloseAction<DressupView>(this, nullptr, [this](BaseView&) { UpdateChallengeResultIndicatorUI(); });
  screens.RegisterOnViewOpenCloseAction<ContestResultView>(this, nullptr, [this](BaseView&) { OfferFirstDeal(); });
  // Deals lead there, too.
  screens.RegisterOnViewOpenCloseAction<ProductStoreView>(this, [this](BaseView&) { ShopToggle->SetOn(true); }, nullptr);
}

void HUDView::OnMainToggleChanged(Toggle& toggle, MainToggleTag tag, bool isOn) {
  UIEffectManager::Instance()->DisableHighlight();
  const Ref<LayoutElement> element = toggle.Get<LayoutElement>();
  widening_.Complete();
  if (!isOn) element->PreferredWidth = 0;
  if (!isOn || std::exchange(lastToggle_, tag) == tag) return;
  SoundManager::Instance()->Play(SoundTag::NavigationButton);
  const auto widen = [element](float width) { element->PreferredWidth = width; };
  widening_ = Tween::To(this, [element] { return element->PreferredWidth; }, widen, OpenTabWidth, 0.3f).SetEase(Ease::InOutQuad);
  if (IStage* stage = IStage::Top(); stage && !stage->HidesTabs()) stage->GoBack();
  ViewModel().OnToggle(tag);
  if (tag == MainToggleTag::ChallengeResultToggle) ChallengeResultIndicator->SetCount(0);
}

void HUDView::OnSubmittedChallenge() {
  const int count = ViewModel().UserDataService()->SubmittedChallengeCount();
  const auto levels = Service<LevelService>().Get();
  if (count == 1 && !EnterChallengeToggle->IsOn()) ToggleExtensions::Set(*EnterChallengeToggle, true, true);
  if (count == 2 && levels->UserLevel() <= 1) levels->AddXP(levels->CurrentLevel()->RequireXp);
  CurrencyContainer->SetActive(count > 0);
  ClientRequestLock->SetLock(count < StagesBeforeClients, [this] { UILockAction(); });
  ShowDeals();
  ViewModel().CheckInboxTutorial();
}

void HUDView::UILockAction() {
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    popup.Init(texts->LockAlertTitle(), Format(texts->CareerCountLockAlertMsg(), StagesBeforeClients), std::string(MainUIAtlas::LockWhite),
               PopupButtonInfo{texts->Okay()}, {});
  });
}

// The contests that have ended since the player last heard of them. A second question before the answer would find nothing new.
void HUDView::UpdateChallengeResultIndicatorUI() {
  if (ViewModel().UserDataService()->SubmittedCareerCount() < CareerService::Beginnings) return ChallengeResultIndicator->SetCount(0);
  const DateTime now = TimeManager::Instance()->CurrentTime();
  if (now < isCountingUntil_) return;
  isCountingUntil_ = now.AddSeconds(GameManager::Instance()->NetworkTimeOut);
  Service<FinishedContests>()->CountNew(Weakly(this, [this](int count) {
    isCountingUntil_ = {};
    ChallengeResultIndicator->SetCount(count);
  }));
}

// The unread messages, once the player has been shown the inbox.
void HUDView::UpdateInBox() {
  const ::UserDataService& player = Needed(ViewModel().UserDataService());
  if (player.SubmittedChallengeCount() >= 3)
    InBoxIndicator->SetCount(int(std::ranges::count_if(player.UserData->InBoxObjectList, IsThere)));
}

// The screen that is open

void HUDView::OnFrame() {
  if (std::exchange(isStageNews_, false)) AdaptToStage();
}

void HUDView::AdaptToStage() {
  const IStage* stage = IStage::Top();
  ShowInboxBubble();
  BottomGroup->Owner().SetActive(!stage || !stage->HidesTabs());
  BackBtn->Owner().SetActive(stage && stage->HasBackButton());
  OpenLevelUps();
  ShowAllowance();
}

void HUDView::ShowInboxBubble() { InboxBubble->SetActive(ViewModel().HighlightInbox() && IsInLobby(), true); }

void HUDView::OnGameUpdate() {
  UIView::OnGameUpdate();
  ShowAllowance();
  TellOfEndedDeals();
  BeginNewDay();
}

bool HUDView::IsWaiting() {
  return std::ranges::none_of(UIViewController::Instance().GetViewList<BaseView>(), [](const auto& view) { return IsOverTabs(*view); });
}

// The calendar, events and offers of a day come with a start. Whoever has left the game open, or put its machine to sleep, finds them when
// she is back; nobody who plays is interrupted. What has opened by itself since she left opens again. The day is some minutes old by then:
// a server whose clock is behind would else take the start for one of the day before.
void HUDView::BeginNewDay() {
  constexpr double SecondsAway = 300;
  const bool isHere = Engine::Instance().Time.real - lastTouch_ <= SecondsAway, isWaiting = IsWaiting();
  if (isHere && isTouched_) isBusy_ = !isWaiting;
  const DateTime justNow = TimeManager::Instance()->CurrentTime().AddSeconds(-SecondsAway);
  const bool canBegin = !isHere && (isWaiting || !isBusy_);
  if (canBegin && Player().LastLogInDate().Date() < justNow.Date()) GameManager::Instance()->Restart();
}

// Once for a double tap: what lies behind this screen may have a way back, too.
void HUDView::OnBackBtnClicked() {
  const double now = Engine::Instance().Time.real;
  if (now < nextWayBack_) return;
  nextWayBack_ = now + Input::DoubleTapSeconds;
  SoundManager::Instance()->Play(SoundTag::NormalButton, true);
  if (IStage* stage = IStage::Top()) stage->GoBack();
}
