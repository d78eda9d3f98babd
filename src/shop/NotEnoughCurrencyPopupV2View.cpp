#include "shop/NotEnoughCurrencyPopupV2View.h"

#include "base/Needed.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/IAP.h"
#include "engine/ui/LayoutType.h"
#include "rewards/Charge.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"
#include "ui/PopupView.h"
#include "ui/Sample.h"
#include "ui/UIViewController.h"

static const Registered<NotEnoughCurrencyPopupV2View> registered;
static const Sample<NotEnoughCurrencyPopupV2View> sample([](auto& popup) {
  const auto item = std::make_shared<Tovani::KIV::DB::IAP>();
  item->Cost = "$0.99";
  popup.ViewModel().Init({item, {{RewardType::Coin, 1300}, {RewardType::Ticket, 20}, {RewardType::Gem, 90}}});
});
static const Delivery delivery("DynamicIAP", [](const Order& order) { PayOut(TransactionPlace::DynamicIAP, order.Goods); });

namespace {

// Gems first, then coins and tickets. Whoever lacks what no gems buy can't be helped here.
std::vector<RewardData> Missing(const std::vector<RewardData>& price) {
  std::vector<RewardData> missing;
  for (const RewardType type : {RewardType::Gem, RewardType::Coin, RewardType::Ticket})
    for (const RewardData& part : price) {
      const int short_ = part.Amount - RewardManager::Balance(type, 0);
      if (part.RewardType == type && short_ > 0) missing.push_back({type, short_});
    }
  return missing;
}

bool IsMoney(const RewardData& part) {
  return part.RewardType == RewardType::Gem || part.RewardType == RewardType::Coin || part.RewardType == RewardType::Ticket;
}

void SayIt() {
  UIViewController::Instance().LoadView<PopupView>([](auto&, auto& popup) {
    const auto texts = GlobalNamingText::InUse();
    popup.Init(texts->OutOfCurrencyTitle(), texts->OutOfCurrencyMessage(), PopupButtonInfo{texts->Okay()});
  });
}

}  // namespace

void ShowNotEnough(const std::vector<RewardData>& price) {
  const std::vector<RewardData> missing = Missing(price);
  if (missing.empty() || !std::ranges::all_of(price, IsMoney)) return;
  MoneyOffer offer;
  if (const auto catalogue = Service<AppDataService>().Get())
    Safely("finding an offer", [&] { offer = MoneyOffer::For(missing, catalogue->GetIAPList(), catalogue->GetConvertionList()); });
  if (!offer.Item) return SayIt();
  UIViewController::Instance().LoadView<NotEnoughCurrencyPopupV2View>([offer](auto&, auto& popup) { popup.Init(offer); });
}

void NotEnoughCurrencyPopupV2ViewModel::Init(MoneyOffer offer) {
  offer_ = std::move(offer);
  for (const RewardData& part : offer_.Goods) cells_.push_back(std::make_shared<RewardElementViewModel>(part));
  OnPropertyChanged<&NotEnoughCurrencyPopupV2ViewModel::IAP>();
}

std::string NotEnoughCurrencyPopupV2ViewModel::Price() const {
  return IAPManager::PriceOf(Needed(offer_.Item).Sku.value_or(""), Needed(offer_.Item).Cost.value_or(""));
}

std::string NotEnoughCurrencyPopupV2ViewModel::Picture() const {
  return offer_.Goods.size() > 1 ? "Images/2x/Others/DailyReward.etc2.pvr" : Needed(offer_.Item).ImagePath();
}

std::string NotEnoughCurrencyPopupV2ViewModel::DebugText() const {
  return Format("{0}:=gem {1}, {2}", Needed(offer_.Item).Cost.value_or(""), Needed(offer_.Item).Gain, offer_.DebugText);
}

void NotEnoughCurrencyPopupV2ViewModel::OnBuyClicked() {
  if (IAPService::IsPurchasing()) return;
  const Tovani::KIV::DB::IAP& item = *offer_.Item;
  IAPObject sold;
  sold.Id = item.IAPId, sold.IAPType = IAPType::DynamicIAP;
  sold.Sku = item.Sku.value_or(""), sold.Price = IAPObject::PriceIn(item.Cost.value_or(""));
  ShowLoadingIcon();
  IAPService::Purchase({"DynamicIAP", sold, GlobalNamingText()->OutOfCurrencyTitle(), 0, offer_.Goods},
                       Weakly(this, [this] { CloseLoadingIcon(), OnCloseBtnClicked(); }), Weakly(this, [this] { CloseLoadingIcon(); }));
}

void NotEnoughCurrencyPopupV2ViewModel::OnCloseBtnClicked() { UIViewController::Instance().CloseView(this); }

void NotEnoughCurrencyPopupV2View::FinishInit() {
  Title->SetText(GlobalNamingText()->OutOfCurrencyTitle());
  DebugText->Owner().SetActive(GameManager::DebugMode);
  if (GameManager::DebugMode) DebugText->SetText(ViewModel().DebugText());
  Follow<&NotEnoughCurrencyPopupV2ViewModel::NotEnoughCurrencyPopupV2ElementViewModelList>(NotEnoughCurrencyPopupV2ElementListAdapter);
  Follow<&NotEnoughCurrencyPopupV2ViewModel::Picture>(Image);
  Follow<&NotEnoughCurrencyPopupV2ViewModel::IAP>([this] { BuyBtn->SetLabel(ViewModel().Price()); });
  OnTap<&NotEnoughCurrencyPopupV2View::BuyBtn>([this] { ViewModel().OnBuyClicked(); });
  OnTap<&NotEnoughCurrencyPopupV2View::Btn>([this] { ViewModel().OnCloseBtnClicked(); });
}
