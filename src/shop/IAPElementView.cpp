#include "shop/IAPElementView.h"

#include "core/extensions/StringExtensions.h"
#include "data/AppDataService.h"
#include "data/GlobalNamingText.h"
#include "data/db/Convertion.h"
#include "data/db/IAP.h"
#include "rewards/Charge.h"
#include "rewards/PayOut.h"
#include "rewards/RewardManager.h"
#include "shell/ServiceManager.h"
#include "shop/IAPManager.h"
#include "shop/IAPService.h"

static const Registered<IAPElementView> registered;
static const Registered<IAPElementListAdapter> registeredList;

namespace {

std::string Counted(RewardType type, int amount) { return Format("{0} {1}", amount, RewardManager::GetDisplayName(type, 0, amount != 1)); }

Order OrderOf(const Tovani::KIV::DB::IAP& item) {
  IAPObject sold;
  sold.Id = item.IAPId, sold.Sku = item.Sku.value_or(""), sold.Price = IAPObject::PriceIn(item.Cost.value_or(""));
  sold.IAPType = item.RewardType() == RewardType::Gem ? IAPType::GEM : IAPType::COIN;
  return {"Treasury", sold, Counted(item.RewardType(), item.Gain), 0, {{item.RewardType(), item.Gain}}};
}

std::optional<Order> FindOrder(const std::string& sku) {
  for (const auto& item : Service<AppDataService>()->GetIAPList())
    if (item->Sku == sku) return OrderOf(*item);
  return std::nullopt;
}

const Delivery delivery("Treasury", [](const Order& order) { PayOut(TransactionPlace::IAP, order.Goods); }, FindOrder);

}  // namespace

std::string IAPElementViewModel::Name() const {
  return IAP ? Counted(IAP->RewardType(), IAP->Gain) : Counted(Convertion->TargetRewardTypeEnum(), Convertion->TargetAmount);
}
std::string IAPElementViewModel::ImagePath() const { return IAP ? IAP->ImagePath() : Convertion->ImagePath(); }

std::string IAPElementViewModel::Hightlight() const {
  const std::string mark = IAP ? StringExtensions::ToLower(IAP->Highlight.value_or("")) : "";
  if (mark.find("great") != mark.npos) return GlobalNamingText::InUse()->GreatValue();
  return mark.find("pop") != mark.npos ? GlobalNamingText::InUse()->Popular() : "";
}

std::string IAPElementViewModel::Description() const {
  const std::string more = IAP ? IAP->Description.value_or("") : "";
  return more.empty() ? "" : Format("{0} {1}", more, GlobalNamingText::InUse()->Extra());
}

std::string IAPElementViewModel::Price() const {
  return IAP ? IAPManager::PriceOf(IAP->Sku.value_or(""), IAP->Cost.value_or("")) : ToText(Convertion->SourceAmount);
}

bool IAPElementViewModel::IsLargest() const { return IAP && IAP->Sku.value_or("").find("99.99") != std::string::npos; }

void IAPElementViewModel::OnBtnClicked() { IAP ? Buy() : Exchange(); }

void IAPElementViewModel::Exchange() const {
  const RewardData target{Convertion->TargetRewardTypeEnum(), Convertion->TargetAmount};
  if (!Charge(TransactionPlace::Convert, {{Convertion->SourceRewardTypeEnum(), Convertion->SourceAmount}})) return;
  PayOut(target.IsPack() ? TransactionPlace::IAP : TransactionPlace::Convert, {target});
}

void IAPElementViewModel::Buy() {
  if (IAPService::IsPurchasing()) return;
  ShowLoadingIcon();
  const std::function<void()> close = Weakly(this, [this] { CloseLoadingIcon(); });
  IAPService::Purchase(OrderOf(*IAP), close, close);
}

void IAPElementView::ShowItem() {
  const IAPElementViewModel& model = ViewModel();
  Name->SetText(model.Name());
  Description->SetText(model.Description());
  Btn->SetStyle(model.IAP ? "small money" : "small secondary");
  Btn->SetLabel(model.Price());
  BtnIcon->Owner().SetActive(!model.IAP);
  if (!model.IAP) RewardManager::SetRewardImage({model.Convertion->SourceRewardTypeEnum(), 0}, BtnIcon, {});
  const bool isSprite = model.ImagePath().find('/') == std::string::npos;  // cards are drawn in the atlas
  RawIcon->Owner().SetActive(!isSprite), Icon->Owner().SetActive(isSprite);
  if (model.IsLargest()) RawIcon->Owner().SetLocalScale({1.1f, 1.1f, 1});
  if (isSprite) Follow<&IAPElementViewModel::ImagePath>(Icon);
  else Follow<&IAPElementViewModel::ImagePath>(RawIcon);
  HightlightContainer->SetActive(!model.Hightlight().empty());
  HightlightText->SetText(model.Hightlight());
  const bool isGreat = model.Hightlight() == GlobalNamingText::InUse()->GreatValue();
  HightlightContainer->Get<Image>()->SetStyle(isGreat ? "green flag" : "violet flag");
  OnTap<&IAPElementView::Btn>([this] { ViewModel().OnBtnClicked(); });
}
