#include <algorithm>
#include <stdexcept>

#include "base/Format.h"
#include "base/Log.h"
#include "core/extensions/Random.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Deal.h"
#include "data/db/DealTheme.h"
#include "data/db/Product.h"
#include "engine/loop/MainThread.h"
#include "player/UserDataService.h"
#include "rewards/Money.h"
#include "rewards/PayOut.h"
#include "rewards/Worth.h"
#include "shell/GameManager.h"
#include "shell/ResourcesManager.h"
#include "shell/ServiceManager.h"
#include "shop/DealInfoPopupView.h"
#include "shop/DealService.h"
#include "shop/DealThemeObject.h"
#include "shop/IAPService.h"
#include "startup/Entrance.h"
#include "ui/PopupView.h"
#include "ui/UIViewController.h"

using Tovani::KIV::DB::Deal;
using Tovani::KIV::DB::DealTheme;

static const At<GameMoment::GameBegins> gameBegins([] { DealService::Init(); });
static const At<GameMoment::FirstResult> firstResult([] { Safely("offering deals", [] { DealService::Init(); }); });

static const Delivery delivery("Deal", [](const Order& order) {
  const auto deal = Service<AppDataService>()->GetDeal(order.Id);
  if (!deal) throw std::invalid_argument(Format("There is no deal {0}.", order.Id));
  DealService::Give(*deal);
}, [](const std::string& sku) -> std::optional<Order> {
  for (const auto& theme : Service<AppDataService>()->GetDealThemeList())
    for (const auto& deal : theme->DealList())
      if (deal->Sku == sku) return Order("Deal", *deal->IAPObject(), deal->DealName());
  return std::nullopt;
});

namespace {

constexpr int UsualHours = 48, DaysOfYear = 365;
constexpr int FewestOfMoneyAlone = 2;
constexpr float SecondsUntilUnlocked = 0.5f;

DateTime Now() { return TimeManager::Instance()->CurrentTime(); }

void Store(const std::shared_ptr<DealThemeObject>& state) { Service<UserDataService>()->UpdateDealThemeObject(state); }

bool IsYearly(const DealTheme& theme) { return theme.StartDay > DateTime::Min(); }

// Fixed days come round each year. Whoever has missed them waits for the next ones, so that never several themes begin at once.
DateTime StartOf(const DealTheme& theme) {
  const DateTime first = Player().FirstLogInDate();
  if (!IsYearly(theme)) return first.AddHours(theme.HoursSinceInstall);
  const TimeSpan length = theme.EndDay > theme.StartDay ? theme.EndDay - theme.StartDay : TimeSpan::FromDays(DaysOfYear);
  const DateTime earliest = std::max(first, Now() - length);
  DateTime start = theme.StartDay;
  while (start < earliest) start = start.AddMonths(12);
  return start;
}

DateTime EndDayOf(const DealTheme& theme) {
  if (!IsYearly(theme) || theme.EndDay <= theme.StartDay) return theme.EndDay;
  return StartOf(theme) + (theme.EndDay - theme.StartDay);
}

DateTime EndFromNow(const DealTheme& theme) {
  if (theme.Duration > 0) return Now().AddHours(theme.Duration);
  const DateTime end = EndDayOf(theme);
  return end > DateTime::Min() && end <= Now() ? end : Now().AddHours(UsualHours);
}

// Of a theme whose beginning was known before.
DateTime ScheduledEnd(const DealTheme& theme) { return theme.Duration > 0 ? Now().AddHours(theme.Duration) : EndDayOf(theme); }

// A theme ends some hours after the first start of the game that found it begun. One that was given another day since begins anew, also
// when she has bought it if it comes round each year.
void Schedule(const DealTheme& theme) {
  const auto known = theme.DealThemeObject();
  const DateTime start = StartOf(theme);
  const bool hasBegun = Now() >= start;
  if (!known) return Store(std::make_shared<DealThemeObject>(theme.DealThemeId, start, hasBegun ? EndFromNow(theme) : DateTime::Min()));
  const bool isYearly = IsYearly(theme), isOfThisTime = isYearly ? known->StartDate >= start : known->StartDate == start;
  const bool isSettled = isOfThisTime && (!hasBegun || known->EndDate > DateTime::Min());
  if ((known->IsPurchased && !isYearly) || known->IsActive(Now()) || isSettled) return;
  const DateTime end = hasBegun ? ScheduledEnd(theme) : DateTime::Min();
  Store(std::make_shared<DealThemeObject>(theme.DealThemeId, start, end, false, known->HasRead && end > Now()));
}

int CountOfMoneyAlone(const DealService::Themes& themes) {
  return int(std::ranges::count_if(themes, [](const auto& theme) { return theme->ItemCount() == 0; }));
}

bool IsWaiting(const DealTheme& theme, bool onlyCurrency) {
  const auto state = theme.DealThemeObject();
  return state && !state->IsPurchased && !state->IsActive(Now()) && !IsYearly(theme) && (!onlyCurrency || theme.ItemCount() == 0);
}

DealService::Themes Waiting(bool onlyCurrency) {
  auto themes = Service<AppDataService>()->GetDealThemeList();
  std::erase_if(themes, [=](const auto& theme) { return !IsWaiting(*theme, onlyCurrency); });
  return themes;
}

void FetchPictures(const DealTheme& theme) {
  for (const auto& path : {theme.BannerImagePath(), theme.ImagePath()}) ResourcesManager::Instance()->Load(path, [](bool) {});
}

std::shared_ptr<DealThemeObject> BoughtState(const DealTheme& theme) {
  const auto known = theme.DealThemeObject();
  const auto state = known ? known : std::make_shared<DealThemeObject>(theme.DealThemeId, Now(), EndFromNow(theme));
  state->IsPurchased = true;
  return state;
}

void Tell(const DealTheme& theme) {
  const auto texts = GlobalNamingText::InUse();
  const std::string ofMoney = texts->Read("DealOfMoneySuccess", "\"{0}\" is yours.");
  const std::string news = Format(theme.ItemCount() > 0 ? texts->DealSuccess() : ofMoney, theme.Title());
  UIViewController::Instance().LoadView<PopupView>([=](auto&, auto& popup) {
    popup.Init(texts->Read("PurchaseComplete"), news, PopupButtonInfo{texts->Okay()});
  });
}

}  // namespace

// The schedule

void DealService::Init(std::function<void()> callBack) {
  if (!AreOffered()) return;
  for (const auto& theme : Service<AppDataService>()->GetDealThemeList()) Schedule(*theme);
  const auto active = ActiveDealThemeList();
  for (const auto& theme : active) FetchPictures(*theme);
  for (int count = CountOfMoneyAlone(active); count < FewestOfMoneyAlone; ++count) UnlockRandomDeal(true);
  if (callBack) MainThread::Post(std::move(callBack));
}

DealService::Theme DealService::AddNewDealTheme(int id) {
  const auto theme = Service<AppDataService>()->GetDealTheme(id);
  const auto state = theme ? theme->DealThemeObject() : nullptr;
  if (!theme || (state && (state->IsPurchased || state->IsActive(Now())))) return theme;
  Store(std::make_shared<DealThemeObject>(id, Now(), EndFromNow(*theme)));
  FetchPictures(*theme);
  return theme;
}

void DealService::UnlockRandomDeal(bool onlyCurrency) {
  if (Waiting(onlyCurrency).empty()) return;
  // One that is shown comes at once: it waits behind the popup in which the last one was bought, and behind the news of that.
  GameManager::Instance()->Delay(onlyCurrency ? SecondsUntilUnlocked : 0, [onlyCurrency] {
    if (onlyCurrency && CountOfMoneyAlone(ActiveDealThemeList()) >= FewestOfMoneyAlone) return;  // somebody was quicker
    const Themes themes = Waiting(onlyCurrency);
    if (themes.empty()) return;
    const Theme theme = AddNewDealTheme(themes[std::size_t(Random::Range(0, int(themes.size())))]->DealThemeId);
    if (!onlyCurrency) Show(theme);
  });
}

void DealService::UnlockAllDeals() {
  for (const auto& theme : Service<AppDataService>()->GetDealThemeList()) AddNewDealTheme(theme->DealThemeId);
}

void DealService::Give(const Deal& deal) {
  const Theme theme = deal.DealTheme();
  if (!theme) throw std::invalid_argument(Format("Deal {0} has no theme.", deal.DealId));
  const bool isFirst = !AreOffered();
  Store(BoughtState(*theme));
  std::vector<RewardData> money = GivePieces(deal.DealProductIds());
  std::ranges::copy(Money(theme->Cash, theme->Gem, theme->Ticket), std::back_inserter(money));
  Tell(*theme);
  PayOut(TransactionPlace::Deal, money);
  if (isFirst) Safely("offering deals", [] { Init(); });  // a beginner has them from her first one on
  Safely("the next deal", [] { UnlockRandomDeal(false); });
}

// The screen

void DealService::Show(const Themes& themes, std::function<void()> onClosed, int deal) {
  if (themes.empty() || !GetDealTheme(themes.front()->DealThemeId)) return;
  AddNewDealTheme(themes.front()->DealThemeId);
  UIViewController::Instance().LoadView<DealInfoPopupView>([=](auto&, auto& popup) { popup.Init(themes, 0, onClosed, deal); });
}

void DealService::Show(const Tovani::KIV::DB::Product& product) {
  const auto deal = product.Deal();
  const Theme theme = deal ? deal->DealTheme() : nullptr;
  if (!theme) return;
  const auto deals = theme->DealList();
  Show(Themes{theme}, {}, int(std::ranges::find(deals, deal->DealId, &Deal::DealId) - deals.begin()));
}

void DealService::ShowLink(Button& link, const Theme& theme) {
  link.Owner().SetActive(theme != nullptr);
  if (theme) link.SetLabel(Format(GlobalNamingText::InUse()->ViewDeal(), theme->Title()));
}
