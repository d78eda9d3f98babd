#include <algorithm>

#include "base/Format.h"
#include "base/Needed.h"
#include "data/db/DealTheme.h"
#include "data/db/Level.h"
#include "player/UserDataService.h"
#include "rewards/AdMobService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/SoundManager.h"
#include "shell/StatisticsService.h"
#include "shop/DealService.h"
#include "shop/DealThemeObject.h"
#include "shop/IAPView.h"
#include "startup/HUDView.h"
#include "startup/LevelProductViews.h"
#include "startup/LevelService.h"
#include "startup/LevelUpView.h"
#include "ui/UIViewController.h"

namespace {

void OpenShop() {
  if (!Entrance<MainButton::Currency>::Exists()) return;
  SoundManager::Instance()->Play(SoundTag::CurrencyBar, true);
  Entrance<MainButton::Currency>::Open();
}

void OpenDeals() {
  const auto deals = DealService::ActiveDealThemeList();
  if (const auto parameters = DealService::GetLatestDealParams(deals); !parameters.IsEmpty())
    Service<StatisticsService>()->LogEvent(StatisticsService::DealFunnel::DealButtonClick, parameters);
  DealService::Show(deals);
}

bool IsNews(const DealService::Theme& theme) { return !theme->DealThemeObject()->HasRead; }

}  // namespace

void HUDView::ConnectButtons() {
  SettingBtn->Owner().SetActive(Entrance<MainButton::Setting>::Exists());
  AddBtn->Owner().SetActive(Entrance<MainButton::Currency>::Exists());
  OnTap<&HUDView::CoinBtn>(OpenShop);
  OnTap<&HUDView::GemBtn>(OpenShop);
  OnTap<&HUDView::TicketBtn>(OpenShop);
  OnTap<&HUDView::AddBtn>(OpenShop);
  OnTap<&HUDView::DealBtn>(OpenDeals);
  OnTap<&HUDView::SettingBtn>([] {
    SoundManager::Instance()->Play(SoundTag::NormalButton, true);
    Entrance<MainButton::Setting>::Open();
  });
  OnTap<&HUDView::LevelBtn>([] {
    UIViewController::Instance().LoadView<LevelInfoPopupView>(
        [](auto&, auto& popup) { popup.Init(Service<LevelService>()->CurrentLevel()); });
  });
}

void HUDView::FollowPlayer() {
  UserData& player = Player();
  Follow<&UserData::Coin>(player, Coin);
  Follow<&UserData::Gem>(player, Gem);
  Follow<&UserData::Ticket>(player, [this](int count) { Ticket->SetText(Format("{0}/{1}", count, GameManager::MaxTicket())); });
  Follow<&UserData::DealThemeObjectList>(player, [this] { ShowDeals(); });
  Follow<&UserData::InBoxObjectList>(player, [this] { UpdateInBox(); });
  Follow<&UserData::JoinedFashionChallengeCount>(player, [this] { OnSubmittedChallenge(); });
  Follow<&UserData::JoinedMakeupChallengeCount>(player, [this] { OnSubmittedChallenge(); });
  Follow<&UserData::JoinedDailyChallengeCount>(player, [this] { OnSubmittedChallenge(); });

  const auto statistics = Service<StatisticsService>().Get();
  if (GameManager::DebugMode)
    statistics->Bind<&StatisticsService::EventName>(
        this, [](const std::string& name) { GameManager::Instance()->AddToMessageList(Format("\"{0}\" sent", name)); });

  const auto levels = Service<LevelService>().Get();
  shownLevel_ = levels->UserLevel() - levels->NewLevels();
  ShowLevel();
  levels->Bind<&LevelService::UserXP>(this, [this] { OnXPChanged(); });
  levels->Bind<&LevelService::UserLevel>(this, [this] { if (!xpTween_.IsRunning()) OpenLevelUps(); });
}

// The treasury shows the allowance to whoever can take it; the bubble points there while nothing else is open.
void HUDView::ShowAllowance() {
  const ::UserDataService& player = Needed(ViewModel().UserDataService());
  const bool canTake = player.HasDailyBonus() && IsFilmThere();
  const bool isShown = canTake && IAPViewModel::HasAllowance() && IsInLobby() && IsWaiting();
  if (isShown != DailyRewardsBubble->IsActive()) DailyRewardsBubble->SetActive(isShown, true);
}

// Deals

void HUDView::ShowDeals() {
  const auto deals = DealService::ActiveDealThemeList();
  DealBtn->Owner().SetActive(!deals.empty() && ViewModel().UserDataService()->SubmittedChallengeCount() > 0);
  DealIndicator->SetCount(int(std::ranges::count_if(deals, IsNews)));
}

// Their time runs out without a change in the record that all of their buttons follow.
void HUDView::TellOfEndedDeals() {
  const std::size_t count = DealService::ActiveDealThemeObjectList().size();
  if (std::exchange(dealsOnOffer_, count) > count) Player().OnPropertyChanged<&UserData::DealThemeObjectList>();
}

// Once the player has seen a result. The days of the very first theme count from now on.
void HUDView::OfferFirstDeal() {
  const auto deals = DealService::ActiveDealThemeList();
  const auto news = std::ranges::find_if(deals, IsNews);
  if (hasOfferedDeal_ || news == deals.end() || ViewModel().UserDataService()->CompletedCareer() < 1) return;
  hasOfferedDeal_ = true;
  if (const auto& theme = **news; theme.DealThemeId == 1)
    theme.DealThemeObject()->EndDate = TimeManager::Instance()->CurrentTime().AddHours(theme.Duration);
  DealService::Show(*news);
}

// The level

void HUDView::ShowLevel() {
  const auto levels = Service<LevelService>().Get();
  LevelText->SetText(Format("Lv.{0}", levels->CurrentLevel()->LevelId));
  LevelBar->SetMaxValue(float(levels->CurrentLevel()->RequireXp));
  ShowXP(levels->IsLastLevel() ? LevelBar->MaxValue : float(levels->LevelXP()));
}

void HUDView::ShowXP(float xp) {
  shownXP_ = xp;
  LevelBar->SetValueSilently(xp);
  LevelBubble->SetText(Format("<b><color=#21A092FF>{0}</color></b> /{1}", int(xp), int(LevelBar->MaxValue)));
}

// Towards the end of the level that the player has been in. What comes after it follows when the bar has arrived.
void HUDView::OnXPChanged() {
  xpTween_.Kill();
  LevelBubble->SetActive(true, true);
  xpTween_ = Tween::To(this, [this] { return shownXP_; }, [this](float xp) { ShowXP(xp); }, float(Service<LevelService>()->LevelXP()), 1)
                 .OnComplete([this] {
                   xpTween_ = {};
                   OpenLevelUps();
                 });
}

// One for all levels that came together, and for those that came one after the other below a screen that must not be disturbed.
void HUDView::OpenLevelUps() {
  const auto levels = Service<LevelService>().Get();
  if (!levels || xpTween_.IsRunning()) return;
  if (const int before = std::exchange(shownLevel_, levels->UserLevel()); before < shownLevel_) {
    newLevels_ += shownLevel_ - before;
    ShowLevel();
  }
  for (const auto& stage : UIViewController::Instance().GetViewList<IStage>())
    if (stage->HoldsBackLevelUps()) return;  // even below a preview
  if (const int count = std::exchange(newLevels_, 0); count > 0)
    UIViewController::Instance().LoadView<LevelUpView>(
        [level = levels->GetLevel(shownLevel_), count](auto&, auto& screen) { screen.Init(level, count); });
}
