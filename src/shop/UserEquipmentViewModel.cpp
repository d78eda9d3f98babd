#include <algorithm>

#include "avatar/CharacterManager.h"
#include "data/AppDataService.h"
#include "data/db/Career.h"
#include "data/db/Request.h"
#include "dressup/DressupViewModel.h"
#include "player/UserDataService.h"
#include "rewards/Charge.h"
#include "rewards/Money.h"
#include "shell/GameManager.h"
#include "shell/ServiceManager.h"
#include "shell/StatisticsService.h"
#include "shop/BoughtProduct.h"
#include "shop/DealService.h"
#include "shop/ProductPreviewView.h"
#include "shop/UserEquipmentView.h"
#include "ui/UIViewController.h"

using FirstStat = StatisticsService::FirstStat;
using Tovani::KIV::DB::Product;

namespace {

bool IsAmong(const UserEquipmentViewModel::Products& products, int id) {
  return std::ranges::any_of(products, [id](const auto& one) { return one->ProductId == id; });
}

}  // namespace

void UserEquipmentViewModel::Init(DressupViewModel& dressup) {
  Dressup = &dressup;
  const auto characters = CharacterManager::Instance();
  for (const int id : characters->GetEquippedItemIds()) {
    const auto product =
        IsAmong(characters->MainCharacter()->DefaultItems, id) ? nullptr : Service<AppDataService>()->GetProdcutByProdcutId(id);
    if (!product) continue;
    tiles_.push_back(std::make_shared<DressupElementViewModel>(product, [this](auto& tile) { OnWearingButtonClicked(tile); }));
    tiles_.back()->ParentViewModel = &dressup;
  }
  Follow<&DressupViewModel::LookChanged>(dressup, [this] { FindNotOwnedItems(); });
  Follow<&DressupViewModel::Hint>(dressup, [this](DressupHint hint) { ShowHint(hint); });
}

void UserEquipmentViewModel::ShowHint(DressupHint hint) {
  if (hint == DressupHint::TakeOff && !tiles_.empty()) tiles_.front()->SetShowBubble(true);
}

void UserEquipmentViewModel::FindNotOwnedItems() {
  unowned_ = Dressup->ItemsToBuy();
  OnPropertyChanged<&UserEquipmentViewModel::NotOwnedItem>();
}

int UserEquipmentViewModel::Total(CurrencyType currency) const { return TotalPrice(unowned_, currency); }

void UserEquipmentViewModel::OnWearingButtonClicked(DressupElementViewModel& tile) {
  const bool isTaught = Dressup->Hint() == DressupHint::TakeOff && tile.ShowBubble();
  if (isTaught && UserDataService()->LogFirstStat(ToText(FirstStat::Take_Off_Item_Clicked))) tile.SetShowBubble(false);
  Dressup->UpdateElement();
}

void UserEquipmentViewModel::OnBackClicked() {
  if (Dressup->Hint() == DressupHint::LeaveWornItems && UserDataService()->LogFirstStat(ToText(FirstStat::Finish_Equip_And_Undo)))
    Dressup->CheckAndEnableTutorial();
  UIViewController::Instance().CloseView(this);
}

// Buying. What is only sold in deals leads there, and nothing is bought here.

void UserEquipmentViewModel::OnBuyBtnClicked() {
  const auto deal = std::ranges::find_if(unowned_, [](const auto& product) { return product->IsUsageDealProduct(); });
  if (deal != unowned_.end()) DealService::Show(**deal);
  else if (unowned_.size() == 1) ProductPreviewViewModel::OpenBesideHer(unowned_.front(), nullptr);
  else if (!unowned_.empty()) BuyAll();
  UIViewController::Instance().CloseView(this);
}

void UserEquipmentViewModel::BuyAll() {
  const int coins = Total(CurrencyType::CURRENCY_COIN), gems = Total(CurrencyType::CURRENCY_GEM);
  if (!Charge(TransactionPlace::UserEquipment, Money(coins, gems, 0))) return;
  for (const auto& product : std::exchange(unowned_, {})) KeepBoughtProduct(*product, product->Amount);
}
