#include "shop/HouseStoreView.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Parse.h"
#include "data/GlobalNamingText.h"
#include "engine/ui/LayoutType.h"
#include "player/UserDataService.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<HouseStoreView> registered;
static const Sample<HouseStoreView> sample([](auto& view) {
  const DateTime now = TimeManager::Instance()->CurrentTime();
  Player().OrderList = {Order("", {.Sku = "gems_4.99"}, "550 Gems")};
  view.ViewModel().Init({{"gems_4.99", "$4.99", "USD", 4.99}, 10, now.AddDays(4)}, [](bool) {});
});
static const bool isWindow = HouseStore::AsksIn([](const HouseStore::Sale& sale, HouseStore::Answer answer) {
  UIViewController::Instance().LoadView<HouseStoreView>([=](auto&, auto& window) { window.Init(sale, answer); });
}, [] { return TimeManager::Instance()->CurrentTime(); }, [] {
  const auto player = Service<UserDataService>().Get();
  return player ? player->UserData->UserId() : std::string();
});

namespace {
constexpr float SecondsOfPaying = 0.8f;
}

void HouseStoreViewModel::Init(const HouseStore::Sale& sale, HouseStore::Answer answer) {
  sale_ = sale;
  answer_ = std::move(answer);
}

std::string HouseStoreViewModel::Title() const {
  const auto player = UserDataService();
  const auto& orders = player ? player->UserData->OrderList : decltype(UserData::OrderList)();
  const auto order = std::ranges::find(orders, sale_.What.Sku, &Order::Sku);
  return order == orders.end() ? "" : order->Title;
}

std::string HouseStoreViewModel::Purse() const {
  const TimeSpan left = sale_.NextFilling - TimeManager::Instance()->CurrentTime();
  const std::string time = UIViewController::Instance().GetTimeDisplay(left);
  return Format(GlobalNamingText()->PlayMoneyPurse(), "$" + WithDecimals(sale_.Purse, 2), Trimmed(time));
}

// A store takes its time. Whoever ends the game meanwhile has paid nothing.
void HouseStoreViewModel::OnBuyBtnClicked() {
  if (!CanBuy()) return;
  isPaying_ = true;
  OnPropertyChanged<&HouseStoreViewModel::CanBuy>();
  GameManager::Instance()->Delay(SecondsOfPaying, Weakly(this, [this] {
    if (const auto answer = std::exchange(answer_, nullptr)) answer(true);
    UIViewController::Instance().CloseView(this);
  }));
}

void HouseStoreViewModel::OnCancelBtnClicked() {
  if (!isPaying_) UIViewController::Instance().CloseView(this);
}

void HouseStoreViewModel::Close() {
  if (const auto answer = std::exchange(answer_, nullptr)) answer(false);
  BaseViewModel::Close();
}

void HouseStoreView::FinishInit() {
  HouseStoreViewModel& model = ViewModel();
  Title->SetText(model.Title());
  Title->Owner().SetActive(!model.Title().empty());
  Price->SetText(model.Price());
  Follow<&HouseStoreViewModel::Purse>(Purse);
  Follow<&HouseStoreViewModel::CanBuy>(InteractableOf(BuyBtn));
  OnTap<&HouseStoreView::BuyBtn>([&model] { model.OnBuyBtnClicked(); });
  OnTap<&HouseStoreView::CancelBtn>([&model] { model.OnCancelBtnClicked(); });
}
